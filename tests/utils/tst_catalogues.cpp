/*
 * Checks that each translation catalogue covers the texts now in the source. For each catalogue,
 * lupdate brings a temporary copy up to date, then the copy is read as XML and its messages are
 * examined one by one. The build has to define CORVELLA_SOURCES and CORVELLA_LUPDATE as string
 * literals.
 */
#include <QDir>
#include <QDomDocument>
#include <QFile>
#include <QProcess>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>

namespace {

const QString sourceFolder = QStringLiteral(CORVELLA_SOURCES);

QStringList placeholders(const QString &text)
{
    static const QRegularExpression pattern("%L?[0-9]+|%n");
    QStringList found;
    for (auto match = pattern.globalMatch(text); match.hasNext();)
        found << match.next().captured();
    // Sorted and without repeats, so a translation may change the order of the placeholders or use
    // one twice.
    found.sort();
    found.removeDuplicates();
    return found;
}

bool hasMnemonic(const QString &text)
{
    // An ampersand before a blank or another ampersand doesn't count, so "Save && quit" has no
    // mnemonic.
    static const QRegularExpression pattern("&[^& ]");
    return text.contains(pattern);
}

// Nothing when the translation can stand for the text
QString problemOf(const QString &source, const QDomElement &translation)
{
    // lupdate marks a text it has newly added as unfinished, so a missing translation shows up
    // here.
    if (!translation.attribute("type").isEmpty())
        return "isn't finished";
    QStringList texts;
    for (QDomElement form = translation.firstChildElement("numerusform"); !form.isNull();
         form = form.nextSiblingElement("numerusform"))
        texts << form.text();
    // Without plural forms the text is in the element itself. A message with no translation
    // element ends here too: a null element gives an empty text, which is reported as empty.
    if (texts.isEmpty())
        texts << translation.text();
    for (const QString &text : std::as_const(texts)) {
        if (text.isEmpty())
            return "is empty";
        if (placeholders(text) != placeholders(source))
            return "has other placeholders";
        if (hasMnemonic(text) != hasMnemonic(source))
            return "has a mnemonic where the text has none, or the other way round";
    }
    return {};
}

} // namespace

// The catalogues of the program against its texts as they are now.
class TestCatalogues : public QObject
{
    Q_OBJECT

private slots:
    void translatesEveryText_data()
    {
        QTest::addColumn<QString>("name");
        const QStringList names = QDir(sourceFolder + "/resources/translations").entryList({"*.ts"});
        // A wrong folder would give no rows and so test nothing.
        QVERIFY(names.size() >= 5);
        for (const QString &name : names)
            QTest::newRow(qPrintable(name)) << name;
    }
    void translatesEveryText()
    {
        QFETCH(const QString, name);
        const QString catalogue = m_folder.filePath(name);
        QVERIFY(QFile::copy(sourceFolder + "/resources/translations/" + name, catalogue));
        // QFile::copy takes over the permissions, and lupdate couldn't update a copy of a
        // read-only source.
        QVERIFY(QFile::setPermissions(catalogue, QFile::ReadOwner | QFile::WriteOwner));
        QProcess update;
        // Texts that are gone from the source are dropped, so old entries can't be reported as
        // problems.
        update.start(CORVELLA_LUPDATE, {sourceFolder + "/src", "-locations", "none", "-no-obsolete", "-ts", catalogue});
        QVERIFY(update.waitForFinished(60000));
        QCOMPARE(update.exitCode(), 0);
        const QByteArray complaints = update.readAllStandardError();
        QVERIFY2(!complaints.contains("without context"), complaints); // such a text is in no catalogue

        QFile file(catalogue);
        QVERIFY(file.open(QFile::ReadOnly));
        QDomDocument document;
        QVERIFY(document.setContent(&file));
        const QDomNodeList messages = document.elementsByTagName("message");
        // Guards against a run in which lupdate found hardly any texts, since the loop below would
        // then pass without checking much.
        QVERIFY(messages.size() > 500);
        QStringList problems;
        for (int i = 0; i < messages.size(); ++i) {
            const QDomElement message = messages.at(i).toElement();
            const QString source = message.firstChildElement("source").text();
            const QString problem = problemOf(source, message.firstChildElement("translation"));
            // Collected instead of failing at once, so that one run names the problems of the
            // whole catalogue.
            if (!problem.isEmpty())
                problems << source + ": " + problem;
        }
        QVERIFY2(problems.isEmpty(), qPrintable(problems.join('\n').left(3000)));
    }

private:
    QTemporaryDir m_folder;
};

QTEST_GUILESS_MAIN(TestCatalogues)
#include "tst_catalogues.moc"
