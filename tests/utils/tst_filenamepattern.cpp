/*
 * Checks how a file name pattern becomes a file name, with a table of rows and a test body for
 * each of three tasks. Two of them call expandFileNamePattern directly, with a fixed time or a
 * recorded window title, and the third goes through the settings and an image. initTestCase sets
 * the environment variables and the settings that the bodies rely on. The window title and the
 * configured pattern are shared state, so each body sets what it needs before its call.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "utils/files/defaultfilename.h"
#include "utils/files/filenamepattern.h"

#include <QImage>
#include <QTest>

class TestFileNamePattern : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void expand_data();
    void expand();
    void title_data();
    void title();
    void defaultName_data();
    void defaultName();

private:
    QTemporaryDir m_dir;
};

// The bits become the bool arguments of expandFileNamePattern. Name is 2 | 4 | 8 = 14, all but the
// path, and All adds 1 for 15.
enum Option { AllowPath = 1, Time = 2, Variables = 4, Suffix = 8, Name = Time | Variables | Suffix, All = 15 };

void TestFileNamePattern::initTestCase()
{
    qputenv("SHOTS", "/srv/shots");
    qputenv("MYTITLE", "mine");
    initTestSettings(m_dir.path());
}

void TestFileNamePattern::expand_data()
{
    QTest::addColumn<QString>("pattern");
    QTest::addColumn<int>("options");
    QTest::addColumn<QString>("expected");
    // Passing the pattern as an argument of addRow keeps its percent signs from being read as
    // format codes. The options in the row name tell apart rows with the same pattern.
    const auto row = [](const char *pattern, int options, const QString &expected) {
        QTest::addRow("%s %d", pattern, options) << pattern << options << expected;
    };

    // An empty expected text means that the pattern is refused.
    row("Shot_$yyyy-MM-dd_HH-mm-ss$.png", Name, "Shot_2025-03-02_14-05-09.png");
    row("$MMM$.png", Name, "Mar.png");
    // A doubled dollar sign gives one, even where no time is allowed. A single one without a
    // partner is refused.
    row("a$$b.png", Name, "a$b.png");
    row("a$$b.png", Suffix, "a$b.png");
    row("a$b.png", Name, "");
    row("$yyyy$.png", Suffix, "");
    row("100%%.png", Name, "100%.png");
    row("50%.png", Name, "");
    // Unlike the dollar sign, a doubled percent sign is refused where variables aren't allowed.
    row("%%.png", Time | Suffix, "");
    row("%SHOTS%/a.png", All, "/srv/shots/a.png");
    // The same variable is fine with a path allowed, but its value has slashes, so it can't be
    // part of a mere name.
    row("%SHOTS%/a.png", Name, "");
    row("%MYTITLE%.png", Name, "mine.png");
    row("x%NOT_SET_ANYWHERE%y.png", Name, "xy.png");
    row("a:b.png", All, "");
    // A colon is accepted only after the drive letter, not further on in the name.
    row("D:/x/a.png", All, "D:/x/a.png");
    row("D:/x/a:b.png", All, "");
    row(".hidden.png", Name, "");
    row(".hidden.png", All, "");
    row("./a.png", All, "./a.png");
    row(".png", All, "");
    row("/srv/.png", All, "/srv/Corvella.png");
    // An unset variable expands to nothing. Here that leaves no name before the suffix, so the
    // program's name steps in.
    row("%NOT_SET_ANYWHERE%.png", Name, "Corvella.png");
    row("~/a.png", All, QDir::homePath() + "/a.png");
    row("shot.gif", Name, "");
    row("shot", Name, "");
    // Blanks around the name are cut off. The suffix is recognised in capitals too and stays as it
    // was written.
    row("  shot.PNG ", Name, "shot.PNG");
    row("what?.png", Name, "");
    row("sounds/shutter.wav", AllowPath | Variables, "sounds/shutter.wav");
}

void TestFileNamePattern::expand()
{
    QFETCH(QString, pattern);
    QFETCH(int, options);
    const QDateTime time(QDate(2025, 3, 2), QTime(14, 5, 9));
    QTEST(expandFileNamePattern(pattern, options & AllowPath, options & Time, options & Variables, options & Suffix,
                                time),
          "expected");
}

void TestFileNamePattern::title_data()
{
    QTest::addColumn<QString>("title");
    QTest::addColumn<QString>("pattern");
    QTest::addColumn<QString>("expected");

    // Without a title the bracketed texts vanish with it, and so does the separator that would be
    // left over at the start.
    QTest::newRow("none") << ""
                          << "%[before]title[after]%_x.png"
                          << "x.png";
    QTest::newRow("none at the end") << ""
                                     << "a b - %title%.png"
                                     << "a b.png";
    QTest::newRow("none between") << ""
                                  << "a_%title:9%_b.png"
                                  << "a_b.png";
    QTest::newRow("none but it") << ""
                                 << "%title% .png"
                                 << "Corvella.png";
    QTest::newRow("hidden") << "..bashrc "
                            << "%title%.png"
                            << "bashrc.png";
    // The limit is 150 bytes of UTF-8, not a number of characters: "ä" takes two, so 75 remain.
    QTest::newRow("long") << QString(QStringLiteral("ä")).repeated(200) << "%title%.png"
                          << QString(QStringLiteral("ä")).repeated(75) + ".png";
    QTest::newRow("plain") << "a/b: 100%?"
                           << "%title%.png"
                           << "ab 100.png";
    QTest::newRow("short") << "abcdef"
                           << "%TITLE:4%.png"
                           << "abcd.png";
    // A limit in the pattern counts characters as a reader sees them, so neither the joined emoji
    // nor the letter with its accent is split.
    QTest::newRow("whole characters") << "👩🏽‍💻e\u0301x"
                                      << "%title:2%.png"
                                      << "👩🏽‍💻e\u0301.png";
    // One such emoji takes 15 bytes: 1 + 9 * 15 = 136 fits into 150, a tenth would make 151.
    QTest::newRow("long and whole") << QString("a") + QString("👩🏽‍💻").repeated(20) << "%title%.png"
                                    << QString("a") + QString("👩🏽‍💻").repeated(9) + ".png";
    // The opening text counts towards the limit: "at " and "ab" make 5. The closing text comes on
    // top.
    QTest::newRow("surrounded") << "abcdef"
                                << "%[at ]title:5[ now]%.png"
                                << "at ab now.png";
    QTest::newRow("own window") << "Paster - Corvella"
                                << "%title%.png"
                                << "Corvella.png";
}

void TestFileNamePattern::title()
{
    QFETCH(QString, title);
    QFETCH(QString, pattern);
    setRecordedWindowTitle(title);
    QTEST(expandFileNamePattern(pattern, false, true, true, true), "expected");
    setRecordedWindowTitle({});
}

void TestFileNamePattern::defaultName_data()
{
    QTest::addColumn<QString>("pattern");
    QTest::addColumn<double>("ratio");
    QTest::addColumn<bool>("translucent");
    QTest::addColumn<QString>("suffix");
    QTest::addColumn<QString>("expected");

    QTest::newRow("as configured") << "s.jpg" << 1.0 << false << ""
                                   << "s.jpg";
    QTest::newRow("translucent") << "s.jpg" << 1.0 << true << ""
                                 << "s.png";
    // Only the last suffix is replaced, so the dot in "s.v1" does no harm.
    QTest::newRow("given suffix") << "s.v1.png" << 1.0 << false << "jpg"
                                  << "s.v1.jpg";
    QTest::newRow("same suffix") << "s.PNG" << 1.0 << true << ".png"
                                 << "s.PNG";
    QTest::newRow("high resolution") << "s.png" << 2.0 << false << ""
                                     << "s@2x.png";
}

void TestFileNamePattern::defaultName()
{
    QFETCH(QString, pattern);
    QFETCH(double, ratio);
    QFETCH(bool, translucent);
    QFETCH(QString, suffix);
    // The format has an alpha channel in every row, so the switch from jpg to png must depend on
    // the pixels.
    QImage image(4, 4, QImage::Format_ARGB32);
    image.fill(translucent ? Qt::transparent : Qt::red);
    image.setDevicePixelRatio(ratio);
    Settings::instance()->setValue(keys::outputFileNamePattern, pattern);
    QTEST(defaultOutputFileName(image, suffix), "expected");

    // A pattern with folders is no valid name here, so the built-in one is used. Only its start is
    // compared.
    Settings::instance()->setValue(keys::outputFileNamePattern, "not/a/name.png");
    QVERIFY(defaultOutputFileName(image, {}).startsWith("Corvella_20"));
}

QTEST_MAIN(TestFileNamePattern)
#include "tst_filenamepattern.moc"
