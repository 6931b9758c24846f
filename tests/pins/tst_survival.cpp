/*
 * Starts this program a second time as a worker, kills it after a random time and compares what
 * the history then holds with what the worker had written down. main() picks the role: with --work
 * a timer drives a Worker, which prints a journal line for its actions, otherwise the test runs.
 * In each round work() collects the journal over one or more kills, then look() loads the groups
 * and hands its finds to compareDrawings() and compare(). These weigh an entry by its age at the
 * kill, since a young one may not have reached the disk. What was found becomes the expectation of
 * the next round.
 */
#include "annotate/paintscene.h"
#include "controller/corvella.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "pins/pinstore.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"

#include <QApplication>
#include <QDateTime>
#include <QDir>
#include <QProcess>
#include <QRandomGenerator>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

#include <algorithm>
#include <cstdio>
#include <limits>
#include <optional>
#include <unistd.h>

// Kills the program at random moments of random work with pins and groups, and looks each time at what comes back.
// The work runs in a process of its own, which writes down everything before and after it does it.
// CORVELLA_SURVIVAL_SECONDS=3600 tests/run-in-desktop build/debug/tst_survival goes on for an hour.
// With CORVELLA_SURVIVAL_DRIVE=tests/support/unreliable-drive the history has a drive of its own, which goes away,
// fills up and stops answering, or stays full over several starts. Pins and what is drawn on them are safe all the
// same.

namespace {

// An entry proves something only if it was older than its window when the program was killed.
// Younger ones may or may not have been saved, and both outcomes are accepted.
constexpr qint64 saveWindow = 32000; // ms in which a changed state reaches the disk
constexpr qint64 pictureTime = 3000; // the same for a new or closed pin, whose picture must be encoded
constexpr qint64 drawingTime = 2000; // and for an annotation

// Wall clock time, because the worker stamps its entries in one process and their age is worked
// out in another.
qint64 now() { return QDateTime::currentMSecsSinceEpoch(); }

// Every pin has a colour of its own, by which it is known.
QRgb colorOf(const Paster *window) { return window->image().pixel(0, 0); }

// While the drive is away, new pins are safe, but what is on it can't be changed.
enum Event : int { Pinned, Closed, Moved, Replaced, Drawn, Troubled, Away, Calm };

// One line of the journal. The colour ties it to a pin, and the age is filled in on reading, from
// the kill that ended the process which wrote it.
struct Entry
{
    qint64 time = 0;
    int event = 0;
    // 0 stands for no pin. A real one never has it, as newImage() sets the alpha of every pixel to
    // 255.
    QRgb color = 0;
    QPoint pos;
    int drawings = 0;
    qint64 age = 0; // when the program was killed
};

// Empty if no drive is to be used. Many checks below ask for that, since a drive of its own allows
// for other losses.
QString driveScript() { return qEnvironmentVariable("CORVELLA_SURVIVAL_DRIVE"); }

// Waits until the script has ended, so the drive has been told its new state before the next step.
// Does nothing without a script.
void changeDrive(const QString &folder, const char *state)
{
    if (!driveScript().isEmpty())
        QProcess::execute(driveScript(), {state, folder + "/drive"});
}

// The program goes on meanwhile.
void beginToChangeDrive(const QString &folder, const char *state)
{
    // Needs a script: its callers are reached only if driveScript() isn't empty.
    QProcess::startDetached(driveScript(), {state, folder + "/drive"});
}

QString historyFolder() { return QFileInfo(historyFilePath()).path(); }
// Lies beside the history folder, so one rename takes the history away and another brings it back.
QString awayFolder() { return historyFolder() + "-away"; }

// The journal goes to the watching process: "journal time event color x y drawings" in each line.
void note(Event event, const Paster *window = nullptr)
{
    // Without a window the entry carries the position 0, 0, the colour 0 and no drawings.
    const QPoint pos = window ? window->pos() : QPoint();
    const int drawings = window ? int(window->paintScene()->paintItems().size()) : 0;
    // A pin moved to 10, 20 without drawings gives "journal 1700000000000 2 4278255360 10 20 0" if
    // its first pixel is pure green, 0xff00ff00.
    std::printf("journal %lld %d %u %d %d %d\n", now(), event, window ? colorOf(window) : 0, pos.x(), pos.y(),
                drawings);
    // Output to a pipe is buffered, and a killed process never writes its buffer out. Without this
    // the last entries would be lost.
    std::fflush(stdout);
}

// Takes the lines that have the seven words of note() and skips other output. An entry of 10000
// with a kill at 13500 gets the age 3500, which is beyond pictureTime but not beyond saveWindow.
QList<Entry> readJournal(const QByteArray &journal, qint64 killTime)
{
    QList<Entry> entries;
    for (const QByteArray &line : journal.split('\n')) {
        const QList<QByteArray> words = line.split(' ');
        if (words.size() == 7 && words[0] == "journal")
            entries.append({words[1].toLongLong(),
                            words[2].toInt(),
                            words[3].toUInt(),
                            {words[4].toInt(), words[5].toInt()},
                            words[6].toInt(),
                            killTime - words[1].toLongLong()});
    }
    return entries;
}

// Works with the program until it is killed.
class Worker : public QObject
{
public:
    // Beside a full drive the worker counts as in trouble from the start. Nothing resets that, so
    // such a process never makes trouble of its own.
    Worker(const QString &folder, bool isDriveFull) : m_folder(folder), m_isInTrouble(isDriveFull)
    {
        m_pins = m_controller.findChild<PinnedWindows *>();
        m_groups = m_controller.findChild<ImageGroups *>();
        m_pins->setProperty("flash_on_pasted", false);
        m_pins->setProperty("flash_after_switch", false);
        connect(&m_timer, &QTimer::timeout, this, &Worker::step);
        // That is at most about 66 steps a second, and at least 17 of 100 values of kind do
        // nothing.
        m_timer.start(15);
    }

private:
    static int random(int bound) { return int(QRandomGenerator::global()->bounded(bound)); }

    // After a switch they appear one after the other.
    Paster *anyVisibleWindow() const
    {
        // Asks for the count first, as there is nothing to pick from an empty list.
        Paster *window = m_pins->pasterCount() ? m_pins->windows().at(random(m_pins->pasterCount())) : nullptr;
        return window && window->isVisible() ? window : nullptr;
    }

    // The limits add up: under 25 pins, 25 to 49 moves, 50 to 59 draws and so on. A branch whose
    // other condition fails passes its share to the next that fits, because only upper limits are
    // tested. With 25 pins a 10 moves the window, and without a visible window it switches the
    // group.
    void step()
    {
        constexpr int mostPins = 25;
        Paster *window = anyVisibleWindow();
        const int kind = random(100);
        if (kind < 25 && m_pins->pasterCount() < mostPins)
            pin();
        else if (kind < 50 && window)
            move(window);
        else if (kind < 60 && window && m_groups->whenSwitched().isFinished()) // else it is saved once all are there
            annotate(window);
        else if (kind < 67 && window)
            close(window);
        else if (kind < 70 && window)
            replace(window);
        else if (kind < 75 && window)
            window->moveToGroupBulk(random(m_groups->list().size()));
        else if (kind < 80)
            m_groups->switchToGroup(random(m_groups->list().size()));
        else if (kind < 81 && m_groups->list().size() < 4)
            m_groups->createGroup(QStringLiteral("Group %1").arg(random(1000)));
        else if (kind < 82)
            removeEmptyGroup();
        else if (kind < 83 && !m_isInTrouble)
            makeTrouble();
    }

    // Gives noise of 50 to 449 by 50 to 349 pixels. The first pixel is the key of the pin in the
    // journal, with 24 random bits, so two pins hardly ever share one. Noise also compresses
    // badly, which keeps the encoder busy.
    static QImage newImage()
    {
        QImage image(50 + random(400), 50 + random(300), QImage::Format_RGB32);
        for (int y = 0; y < image.height(); ++y) {
            for (int x = 0; x < image.width(); ++x)
                image.setPixel(x, y, QRandomGenerator::global()->generate() | 0xff000000);
        }
        return image;
    }

    void pin()
    {
        // Noted after it is done, since the colour is read from the new window. A kill in between
        // leaves a pin without an entry, which compare() accepts: it asks only for pins that are
        // missing.
        if (m_pins->pasteImage(newImage(), {.pos = {random(1000), random(600)}}))
            note(Pinned, m_pins->windows().constLast());
    }

    // The entry of the former one is followed by that of the new one.
    void replace(Paster *window)
    {
        // Must come first, as the colour of the former picture can't be read from the window
        // later. compare() relies on the two entries following each other.
        note(Replaced, window);
        window->replaceByImage(newImage());
        note(Pinned, m_pins->windows().constLast());
    }

    void move(Paster *window)
    {
        window->move(random(1000), random(600));
        window->clicked();
        // Comes after the move, because note() reads the position from the window.
        note(Moved, window);
    }

    void annotate(Paster *window)
    {
        window->paintBar()->setShape(Shape::RectEllipse);
        window->paintScene()->addQuickRectItem(QRect(10, 10, 20, 15), PaintScene::quickRectRequest);
        // Counts the new rectangle too, so the entry tells how many drawings must at least come
        // back.
        note(Drawn, window);
    }

    void removeEmptyGroup()
    {
        for (int i = 0; i < m_groups->list().size(); ++i) {
            if (i != m_groups->list().current() && m_groups->list().groups().at(i).pasterCount == 0) {
                // One group in each call, for the indexes behind it shift. The current group is
                // never taken.
                m_groups->removeGroup(i, false);
                return;
            }
        }
    }

    void close(Paster *window)
    {
        // Written before the window goes. In the other order a kill in between would leave a
        // missing pin that nobody had noted as closed, and compare() would report it.
        note(Closed, window);
        window->hide();
    }

    // For a while nothing can be written: the disk is full, the folders belong to somebody else, or the drive is away.
    void makeTrouble()
    {
        if (!driveScript().isEmpty()) {
            makeTroubleWithDrive();
            return;
        }
        constexpr int shortestCalm = 1000;
        const bool isAway = random(2) == 0;
        const uid_t user = geteuid();
        m_isInTrouble = true;
        // Written before the trouble begins, so that a kill right after it finds the entry in the
        // journal.
        note(isAway ? Away : Troubled);
        if (isAway)
            QDir().rename(historyFolder(), awayFolder());
        else
            m_disk.emplace(random(3000));
        // Only root can act as another user, so otherwise this is left out. The rights are given
        // back below with the user kept above.
        if (!isAway && user == 0 && random(2) == 0)
            std::ignore = seteuid(nobody);
        // After 100 to 1099 ms all three kinds are undone, whichever was chosen: resetting an
        // empty disk, setting the same user and renaming a folder that isn't there change nothing.
        QTimer::singleShot(100 + random(1000), this, [this, user] {
            m_disk.reset();
            std::ignore = seteuid(user);
            QDir().rename(awayFolder(), historyFolder());
            note(Calm);
            // The next trouble has to wait for another second, so that there is time for saving in
            // between.
            QTimer::singleShot(shortestCalm, this, [this] { m_isInTrouble = false; });
        });
    }

    void makeTroubleWithDrive()
    {
        constexpr const char *states[] = {"away", "full", "hang"};
        m_isInTrouble = true;
        // All three states are noted as Away, never as Troubled. isSure({Troubled}) therefore
        // stays true, and new pins and drawings are still demanded with such a drive.
        note(Away);
        beginToChangeDrive(m_folder, states[random(3)]);
        // Lasts 500 to 6499 ms, so a kill can fall into it. work() and look() then calm the drive
        // themselves.
        QTimer::singleShot(500 + random(6000), this, [this] {
            beginToChangeDrive(m_folder, "calm");
            note(Calm);
            QTimer::singleShot(random(2000), this, [this] { m_isInTrouble = false; });
        });
    }

    const QString m_folder;
    Corvella m_controller;
    // Both belong to the controller, which is declared before them and therefore outlives their
    // use here.
    PinnedWindows *m_pins;
    ImageGroups *m_groups;
    std::optional<FullDisk> m_disk;
    bool m_isInTrouble;
    static constexpr uid_t nobody = 65534;
    QTimer m_timer;
};

} // namespace

// The journal covers one round, while m_known goes from round to round. The folder is shared with
// the workers through their arguments.
class TestSurvival : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        if (!driveScript().isEmpty())
            Settings::instance()->setValue(keys::internalHistoryDir, m_folder.filePath("drive/history"));
    }
    void cleanupTestCase() { changeDrive(m_folder.path(), "end"); }

    void survivesKills()
    {
        // Without the variable this is the present moment, and the loop below ends after its four
        // rounds.
        const qint64 end = now() + 1000 * qEnvironmentVariableIntValue("CORVELLA_SURVIVAL_SECONDS");
        int round = 0;
        do {
            // Rounds 9, 19 and so on last 35 s if more than 64 s are left. Others stay under 10 s,
            // so only in these can an entry be older than saveWindow and a move be demanded
            // strictly.
            const bool isLong = round % 10 == 9 && end - now() > 2 * saveWindow;
            const int longest = driveScript().isEmpty() ? 2500 : 9000;
            // Rounds 2, 5, 8 and so on. The worker is then started and killed four times before
            // anything is looked at, and the journal grows over all four.
            const bool staysFull = !driveScript().isEmpty() && round % 3 == 2;
            constexpr int startsBesideFullDrive = 4;
            // What it said is contained in m_known by now. Old entries would be applied a second
            // time.
            m_journal.clear();
            changeDrive(m_folder.path(), staysFull ? "full" : "calm");
            for (int start = 0; start < (staysFull ? startsBesideFullDrive : 1); ++start, ++m_killCount)
                work(isLong ? int(saveWindow) + 3000 : 300 + int(QRandomGenerator::global()->bounded(longest)),
                     staysFull);
            look();
            // A failed check leaves only the method it stands in, so the loop has to ask.
            if (QTest::currentTestFailed())
                return;
        } while (++round < 4 || now() < end);
        qInfo("%d kills, %d pins at the end", m_killCount, int(m_known.size()));
    }

private:
    void work(int duration, bool staysFull)
    {
        QProcess process;
        // Errors go straight to the terminal, which leaves standard output to the journal.
        process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        process.start(QCoreApplication::applicationFilePath(),
                      {"--work", m_folder.path(), staysFull ? "full" : "calm"});
        QVERIFY(process.waitForStarted());
        // Serves as the pause before the kill and is expected to run out. A worker that has ended
        // by itself has crashed or quit, which the next line reports.
        process.waitForFinished(duration);
        QCOMPARE(process.state(), QProcess::Running);
        process.kill();
        m_killTime = now();
        if (!staysFull)
            changeDrive(m_folder.path(), "calm"); // else the process may hang in it
        QVERIFY(process.waitForFinished());
        // Appended with the time of its own kill, so ages stay right when several starts share one
        // journal.
        m_journal += readJournal(process.readAllStandardOutput(), m_killTime);
    }

    // Loads every group in turn.
    void look()
    {
        changeDrive(m_folder.path(), "calm");
        // Brings the history back if the kill came while it was away. If it wasn't, there is
        // nothing to rename. A rename doesn't replace an existing folder, so one made meanwhile in
        // its place is found by the next check.
        QDir().rename(awayFolder(), historyFolder());
        QVERIFY2(!QFileInfo::exists(awayFolder()), "something took the place of the drive");
        Paster::pastersShown = true;
        QHash<QRgb, QPoint> found;
        QHash<QRgb, int> drawings;
        // Acts as the next start of the program, in this process, on the folder the killed one
        // left.
        Corvella controller;
        const auto *pins = controller.findChild<PinnedWindows *>();
        auto *groups = controller.findChild<ImageGroups *>();
        const auto *store = controller.findChild<PinStore *>();
        QTRY_VERIFY(groups->whenSwitched().isFinished());
        for (int i = 0; i < groups->list().size(); ++i) {
            QTRY_VERIFY(isCurrent(*groups, i));
            QTRY_VERIFY(store->mayReplaceRecord()); // a copy of the former one may be kept first
            QSet<QString> named;
            for (const Paster *window : pins->windows()) {
                found.insert(colorOf(window), window->pos());
                int &count = drawings[colorOf(window)];
                // A pin may lie in two groups. The copy with more drawings counts.
                count = std::max(count, int(window->paintScene()->paintItems().size()));
                named << window->backupFileName();
            }
            tidy(QDir(pins->folder()), named);
        }
        compareDrawings(drawings);
        compare(found);
        controller.saveData();
    }

    // The former group stays when its disk takes too long.
    static bool isCurrent(ImageGroups &groups, int index)
    {
        // Called over and over by QTRY_VERIFY: a running switch is waited for, and one that didn't
        // lead to the group is tried again.
        if (!groups.whenSwitched().isFinished())
            return false;
        if (groups.list().current() != index)
            groups.switchToGroup(index);
        return groups.list().current() == index;
    }

    // Pictures of the last moment may lie there without a record. The program leaves them to the user, who is told.
    void tidy(QDir folder, const QSet<QString> &named)
    {
        // Reads the folder anew each time, since files may vanish while the check below waits.
        const auto unnamed = [&] {
            const QStringList names = folder.entryList({"pin-*"}, QDir::Files);
            return QSet<QString>(names.begin(), names.end()) - named;
        };
        const auto isAnyClosed = [&] {
            const QSet<QString> names = unnamed();
            return std::any_of(names.begin(), names.end(), [&](const QString &name) {
                return wasClosed(QImage(folder.filePath(name)).pixel(0, 0));
            });
        };
        QTRY_VERIFY2(!isAnyClosed(), "the picture of a closed pin is still there");
        const QStringList copies = folder.entryList({"group.dat.*.*"});
        // A copy of the record is accepted only beside a picture without a record.
        QVERIFY2(copies.isEmpty() || !unnamed().isEmpty(), "a record was damaged");
        // Cleared away, or the leftovers would count against the next round, whose journal knows
        // nothing of them.
        for (const QString &name : copies + unnamed().values())
            folder.remove(name);
    }

    bool wasClosed(QRgb color) const
    {
        return driveScript().isEmpty() && isSure({Troubled, Away}) &&
               std::any_of(m_journal.begin(), m_journal.end(), [&](const Entry &entry) {
                   return entry.event == Closed && entry.color == color && entry.age > pictureTime;
               });
    }

    // What happened before the end of such a trouble may not have been saved yet.
    bool isSure(const QList<int> &troubles) const
    {
        // 0 means no such trouble, the kill time one that was still going on, and otherwise it is
        // the moment when the last one ended. With a kill at 100000 a calm since 60000 is sure, as
        // it lies before 68000, but one since 90000 isn't.
        qint64 lastTrouble = 0;
        for (const Entry &entry : m_journal) {
            if (troubles.contains(entry.event))
                lastTrouble = m_killTime;
            else if (entry.event == Calm && lastTrouble > 0)
                lastTrouble = entry.time;
        }
        return lastTrouble == 0 || lastTrouble < m_killTime - saveWindow;
    }

    void compareDrawings(const QHash<QRgb, int> &found) const
    {
        if (!isSure({Troubled}))
            return;
        QSet<QRgb> closed; // they may come back as they were
        for (const Entry &entry : m_journal) {
            if (entry.event == Closed || entry.event == Replaced)
                closed << entry.color;
        }
        // More drawings than noted are fine, as later ones may have been saved. With 1, 2 and 3
        // drawings at the ages 5000, 2500 and 800 at least 2 must be there. A pin that is missing
        // altogether is left to compare().
        for (const Entry &entry : m_journal) {
            if (entry.event == Drawn && !closed.contains(entry.color) && entry.age > drawingTime &&
                found.contains(entry.color))
                QVERIFY2(found.value(entry.color) >= entry.drawings, "a drawing is missing");
        }
    }

    QString describeMissing(QRgb color) const
    {
        QStringList history;
        for (const Entry &entry : m_journal) {
            if (entry.color == color)
                history << QStringLiteral("event %1 %2 ms before its kill").arg(entry.event).arg(entry.age);
        }
        const QTime time = QDateTime::fromMSecsSinceEpoch(m_killTime).time();
        return QStringLiteral("the pin %1 is missing: %2; the last kill was at %3")
            .arg(QColor(color).name(), history.join(QLatin1String(", ")),
                 time.toString(QStringLiteral("hh:mm:ss.zzz")));
    }

    void compare(const QHash<QRgb, QPoint> &found)
    {
        // An image that was on its way to another group when the drive stopped answering may be in both.
        const bool isSavingSure = driveScript().isEmpty() && isSure({Troubled, Away});
        const bool isPinningSure = isSure({Troubled});
        // Starts with the pins of the last look and replays the journal on them.
        QHash<QRgb, QPoint> expected = m_known;
        // Places of moves that may have been too late to be saved.
        QHash<QRgb, QList<QPoint>> alsoPossible;
        // From the colour of a replaced picture to that of the new one. Either may come back,
        // depending on when the kill came.
        QHash<QRgb, QRgb> successors;
        QRgb replaced = 0;
        for (const Entry &entry : std::as_const(m_journal)) {
            const qint64 age = entry.age;
            if (entry.event == Closed || entry.event == Replaced) {
                if (age > pictureTime && isSavingSure)
                    QVERIFY2(!found.contains(entry.color), "a closed pin came back");
            }
            if (entry.event == Closed) {
                // Closing a pin also ends the wait for the pictures it replaced. If A became B and
                // B became C, closing C removes C, B and A.
                for (QRgb color = entry.color; color != 0; color = successors.key(color, 0))
                    expected.remove(color);
            } else if (entry.event == Replaced) {
                replaced = entry.color;
            } else if (entry.event == Pinned) {
                if (replaced != 0)
                    successors.insert(std::exchange(replaced, 0), entry.color);
                // A younger pin may be found but isn't demanded, and its moves are then passed
                // over as well.
                if (age > pictureTime && isPinningSure)
                    expected.insert(entry.color, entry.pos);
            } else if (entry.event == Moved && expected.contains(entry.color)) {
                // An old move settles the place and rules out earlier ones. After moves to 20, 20
                // at the age 33000 and to 30, 30 at the age 500, both places are right but no
                // third one.
                if (age > saveWindow && isSavingSure) {
                    expected.insert(entry.color, entry.pos);
                    alsoPossible.remove(entry.color);
                } else {
                    alsoPossible[entry.color] << entry.pos;
                }
            }
        }
        for (auto pin = expected.begin(); pin != expected.end(); ++pin) {
            QRgb color = pin.key();
            // Follows the replacements until one is found, so that any picture of the chain will
            // do.
            while (!found.contains(color) && successors.contains(color))
                color = successors.value(color);
            QVERIFY2(found.contains(color), qPrintable(describeMissing(pin.key())));
            const QPoint pos = found.value(color);
            // The place is compared only if the same picture came back and saving was sure.
            QVERIFY2(color != pin.key() || pos == pin.value() || alsoPossible.value(color).contains(pos) ||
                         !isSavingSure,
                     "a pin stands elsewhere");
        }
        // Must stay last: the checks above need the former state. Pins that nobody expected are
        // taken over too and are demanded from now on.
        m_known = found;
    }

    QTemporaryDir m_folder;
    QHash<QRgb, QPoint> m_known;
    QList<Entry> m_journal;
    qint64 m_killTime = 0;
    int m_killCount = 0;
};

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.value(1) == QLatin1String("--work")) {
        // The settings must point to the test folder before Worker creates its controller, which
        // works with them from then on.
        initTestSettings(arguments.value(2));
        if (!driveScript().isEmpty())
            Settings::instance()->setValue(keys::historyDir, arguments.value(2) + "/drive/history");
        inTest(updateInternalDirs);
        const Worker worker(arguments.value(2), arguments.value(3) == QLatin1String("full"));
        // Runs until the watching process kills it.
        return QApplication::exec();
    }
    // Qt Test ends a function after five minutes by default, which would cut off a long run. It
    // has to be set before qExec().
    qputenv("QTEST_FUNCTION_TIMEOUT", QByteArray::number(std::numeric_limits<int>::max()));
    TestSurvival test;
    return QTest::qExec(&test, argc, argv);
}

#include "tst_survival.moc"
