#include "app/broadcaster.h"
#include "platform/grab/gnomegrabber.h"
#include "platform/grab/kwingrabber.h"
#include "platform/grab/portalgrabber.h"

#include <QApplication>
#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusUnixFileDescriptor>
#include <QDBusVariant>
#include <QElapsedTimer>
#include <QFile>
#include <QScreen>
#include <QTemporaryDir>
#include <QThread>
#include <QUrl>
#include <QtTest>

#include <csignal>
#include <thread>
#include <unistd.h>

namespace {

// The colour of a pixel follows from its position, so a shifted or wrongly cut picture differs
// from the expected one. The pixel at (300, 40), for example, is (44, 40, 7).
QImage picture(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    for (int y = 0; y < size.height(); ++y) {
        for (int x = 0; x < size.width(); ++x)
            image.setPixel(x, y, qRgb(x % 256, y % 256, 7));
    }
    return image;
}

QRect desktop() { return QGuiApplication::primaryScreen()->virtualGeometry(); }

} // namespace

// The services below have a thread of their own, as they are other programs: the grabbers may wait for them.

class FakeKWin : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.kde.KWin.ScreenShot2")
    Q_PROPERTY(uint Version MEMBER version)

public:
    // CutShort announces the full size but writes half of the bytes. OtherType and NoFormat spoil
    // the description and leave the pixels alone. RefusedAtFirst turns into Picture after one
    // call.
    enum Answer { Picture, CutShort, OtherType, NoFormat, RefusedAtFirst };

    uint version = 4;
    Answer answer = Picture;
    // Lets kwin() check which of the two methods the grabber has chosen for the version.
    QString lastMethod;

public slots:
    QVariantMap CaptureWorkspace(const QVariantMap &, const QDBusUnixFileDescriptor &pipe, const QDBusMessage &call)
    {
        return capture(desktop(), pipe, call);
    }
    QVariantMap CaptureArea(int x, int y, uint width, uint height, const QVariantMap &,
                            const QDBusUnixFileDescriptor &pipe, const QDBusMessage &call)
    {
        return capture(QRect(x, y, int(width), int(height)), pipe, call);
    }

private:
    // The answer takes two ways: the pixels go through the pipe, while the returned map tells the
    // caller how to read them.
    QVariantMap capture(const QRect &rect, const QDBusUnixFileDescriptor &pipe, const QDBusMessage &call)
    {
        lastMethod = call.member();
        if (answer == RefusedAtFirst) {
            // The next call succeeds, so the test gets its picture only if the grabber asks a
            // second time.
            answer = Picture;
            QDBusConnection(QStringLiteral("services"))
                .send(call.createErrorReply("org.kde.KWin.ScreenShot2.Error.NoAuthorized", "Not yet"));
            // The error is the reply already. Without this Qt would send the empty map as another
            // one.
            call.setDelayedReply(true);
            return {};
        }
        const QImage image = picture(desktop().size()).copy(rect);
        const qsizetype size = answer == CutShort ? image.sizeInBytes() / 2 : image.sizeInBytes();
        // The thread needs a descriptor of its own, because the one in the argument is closed with
        // its QDBusUnixFileDescriptor. Writing happens aside since a pipe holds only a limited
        // amount: a write in this method could block before the caller has the reply. The QFile
        // closes the copy at the end, which tells the reader that no more will come.
        m_writer = std::thread([image, size, descriptor = dup(pipe.fileDescriptor())] {
            QFile file;
            if (file.open(descriptor, QFile::WriteOnly, QFile::AutoCloseHandle))
                file.write(reinterpret_cast<const char *>(image.constBits()), size);
        });
        // The member gets a new thread with the next call, and assigning to a std::thread that is
        // still joinable would end the program.
        m_writer.detach();
        QVariantMap values{{"type", answer == OtherType ? "png" : "raw"},
                           {"width", uint(image.width())},
                           {"height", uint(image.height())}};
        if (answer != NoFormat)
            values.insert("format", uint(image.format()));
        return values;
    }

    std::thread m_writer;
};

class FakePortal : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.portal.Screenshot")

public:
    // AtOnce sends the response even before the call returns; Later, OnOwnPath, Cancelled, Refused
    // and WithoutFile send it 100 ms afterwards. Lost keeps it back until answerLost(), and with
    // Never the service leaves the bus instead.
    enum Answer { AtOnce, Later, OnOwnPath, Cancelled, Refused, WithoutFile, Never, Lost };

    Answer answer = AtOnce;
    QString file;
    // Collected over all tests, so that a token used twice is noticed.
    QStringList tokens;
    QString lost; // the question that wasn't answered

public slots:
    // The path is taken out before the response goes, so lost is empty once this returns.
    void answerLost() { respond(std::exchange(lost, {})); }
    QDBusObjectPath Screenshot(const QString &, const QVariantMap &options, const QDBusMessage &call)
    {
        tokens << options.value("handle_token").toString();
        // The path of a request follows from the caller's bus name and its token: ":1.42" becomes
        // "1_42". A caller can thus listen for the response before it asks.
        const QString sender = call.service().mid(1).replace('.', '_');
        QString path = "/org/freedesktop/portal/desktop/request/" + sender + '/' + tokens.constLast();
        // Here the path can't be foretold, and the caller has to take it from the reply.
        if (answer == OnOwnPath)
            path = "/request/own";
        if (answer == Lost) {
            lost = path;
        } else if (answer == Never) {
            // The call itself still gets its reply. The name vanishes afterwards, while the caller
            // is waiting for the response.
            QTimer::singleShot(50, this, [] {
                QDBusConnection(QStringLiteral("services")).unregisterService("org.freedesktop.portal.Desktop");
            });
        } else if (answer == AtOnce) {
            respond(path);
        } else {
            picture(desktop().size()).save(file); // long before the answer
            QTimer::singleShot(100, this, [this, path] { respond(path); });
        }
        return QDBusObjectPath(path);
    }

private:
    // The file is written before the signal goes out, so whoever gets the response can read it at
    // once. Code 0 stands for success, 1 for cancelled by the user and 2 for any other end.
    void respond(const QString &path)
    {
        QDBusMessage response = QDBusMessage::createSignal(path, "org.freedesktop.portal.Request", "Response");
        picture(desktop().size()).save(file);
        QVariantMap values{{"uri", QUrl::fromLocalFile(file).toString()}};
        if (answer == WithoutFile)
            values.clear();
        const uint code = answer == Cancelled ? 1 : answer == Refused ? 2 : 0;
        response << code << values;
        QDBusConnection(QStringLiteral("services")).send(response);
    }
};

// What the desktop remembers of the user's decision
class FakePermissions : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.impl.portal.PermissionStore")

signals:
    void deleted(const QString &program);

public slots:
    void Lookup(const QString &, const QString &, const QDBusMessage &call)
    {
        // The reply is sent by hand below, because its map of string lists is built piece by
        // piece. Qt must not add an empty one.
        call.setDelayedReply(true);
        QDBusArgument programs;
        programs.beginMap(QMetaType::fromType<QString>(), QMetaType::fromType<QStringList>());
        // The entries differ in program and answer, and refusalCanBeTakenBack() expects exactly
        // one of them to be deleted.
        for (const auto &[program, answer] :
             {std::pair("", "no"), std::pair("other", "no"), std::pair("corvella", "yes")}) {
            programs.beginMapEntry();
            programs << QString(program) << QStringList(answer);
            programs.endMapEntry();
        }
        programs.endMap();
        QDBusConnection(QStringLiteral("services"))
            .send(call.createReply(QVariantList{QVariant::fromValue(programs), QVariant::fromValue(QDBusVariant(0))}));
    }
    void DeletePermission(const QString &, const QString &, const QString &program) { emit deleted(program); }
};

class FakeShell : public QObject
{
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.gnome.Shell.Screenshot")

public:
    bool succeeds = true;
    QString file;

public slots:
    // The picture goes to another file than the wanted one, and its name comes back as the second
    // result. A grabber that ignored this would find nothing. On failure no file is written at
    // all.
    bool Screenshot(bool, bool, const QString &wanted, QString &written)
    {
        file = written = wanted + ".other.png";
        return succeeds && picture(desktop().size()).save(written);
    }
};

class TestScreenshotServices : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        // Without this, a write to a pipe whose reader has gone would end the whole test program.
        std::signal(SIGPIPE, SIG_IGN); // nobody reads a picture of another type
        m_thread.start();
        QDBusConnection bus = QDBusConnection::connectToBus(QDBusConnection::SessionBus, "services");
        // The object is moved from here because moveToThread() can only push an object out of the
        // thread it lives in. The bus name comes last: whoever finds the service finds its object
        // as well.
        const auto add = [&](QObject *object, const QString &name, const QString &path) {
            QVERIFY(bus.registerObject(path, object,
                                       QDBusConnection::ExportAllSlots | QDBusConnection::ExportAllProperties));
            object->moveToThread(&m_thread);
            // The framework may have started the machine's own portal.
            QVERIFY(bus.interface()->registerService(name, QDBusConnectionInterface::ReplaceExistingService) ==
                    QDBusConnectionInterface::ServiceRegistered);
        };
        add(&m_kwin, "org.kde.KWin.ScreenShot2", "/org/kde/KWin/ScreenShot2");
        add(&m_portal, "org.freedesktop.portal.Desktop", "/org/freedesktop/portal/desktop");
        add(&m_permissions, "org.freedesktop.impl.portal.PermissionStore",
            "/org/freedesktop/impl/portal/PermissionStore");
        add(&m_shell, "org.gnome.Shell.Screenshot", "/org/gnome/Shell/Screenshot");
        // The space and the umlaut test the way from the file name to a URI and back.
        m_portal.file = m_folder.filePath("shot ä.png");
    }
    void cleanupTestCase()
    {
        // A QThread must not be destroyed while it runs, so the end of its event loop is awaited.
        m_thread.quit();
        m_thread.wait();
    }

    void kwin_data()
    {
        QTest::addColumn<uint>("version");
        QTest::addColumn<FakeKWin::Answer>("answer");
        QTest::addColumn<QString>("warning");
        QTest::newRow("picture") << 4U << FakeKWin::Picture << "";
        QTest::newRow("older version") << 2U << FakeKWin::Picture << "";
        // This row expects both the warning of the first attempt and the picture of the second.
        QTest::newRow("desktop entry not noticed yet")
            << 4U << FakeKWin::RefusedAtFirst << "DBus call to screenshot failed: Not yet";
        QTest::newRow("cut short") << 4U << FakeKWin::CutShort << "DBus call to screenshot failed: null result";
        QTest::newRow("no format") << 4U << FakeKWin::NoFormat << "DBus call to screenshot failed: null result";
        QTest::newRow("other type") << 4U << FakeKWin::OtherType << "Unsupported image type: \"png\"";
    }
    void kwin()
    {
        QFETCH(uint, version);
        QFETCH(FakeKWin::Answer, answer);
        QFETCH(QString, warning);
        m_kwin.version = version;
        m_kwin.answer = answer;
        // The test also fails if the announced warning doesn't come.
        if (!warning.isEmpty())
            QTest::ignoreMessage(QtWarningMsg, warning.toUtf8());
        ScreenGrabber_kwin grabber(nullptr);
        const QRect part(30, 40, 200, 100);
        const QImage result = grabber.grab(part).toImage();
        if (answer == FakeKWin::Picture || answer == FakeKWin::RefusedAtFirst)
            QCOMPARE(result, picture(desktop().size()).copy(part));
        else
            QVERIFY(result.isNull());
        // Above version 2 the grabber fetches the whole workspace and has to cut out the part
        // itself; with version 2 the service does it. The picture must be the same either way.
        QCOMPARE(m_kwin.lastMethod, version > 2 ? "CaptureWorkspace" : "CaptureArea");
    }

    void portal_data()
    {
        QTest::addColumn<FakePortal::Answer>("answer");
        QTest::addColumn<bool>("succeeds");
        QTest::newRow("before the call returns") << FakePortal::AtOnce << true;
        QTest::newRow("when the user has agreed") << FakePortal::Later << true;
        QTest::newRow("on a path of its own") << FakePortal::OnOwnPath << true;
        QTest::newRow("cancelled") << FakePortal::Cancelled << false;
        QTest::newRow("no file") << FakePortal::WithoutFile << false;
    }
    void portal()
    {
        QFETCH(FakePortal::Answer, answer);
        QFETCH(bool, succeeds);
        m_portal.answer = answer;
        const QImage result = m_portalGrabber.grab(desktop()).toImage();
        QCOMPARE(result, succeeds ? picture(desktop().size()) : QImage());
        // After a success the grabber has to have removed the portal's file.
        QVERIFY(!succeeds || !QFile::exists(m_portal.file));
    }

    // The other programs may change then, long before the picture is there.
    void portalHasReadTheScreenWhenItWrites()
    {
        m_portal.answer = FakePortal::Later;
        QVERIFY(!m_portalGrabber.grab(desktop()).isNull()); // from now on its folder is known
        int timesRead = 0;
        QElapsedTimer sinceRead;
        // The service writes the file at once and responds 100 ms later. If the signal comes with
        // the file, well over 50 ms pass until grab() returns; if it came with the response,
        // hardly any would.
        connect(&m_portalGrabber, &ScreenGrabber::screenRead, this, [&] {
            ++timesRead;
            sinceRead.start();
        });
        QVERIFY(!m_portalGrabber.grab(desktop()).isNull());
        QCOMPARE(timesRead, 1);
        QVERIFY(sinceRead.elapsed() > 50);
        // The lambda refers to local variables, and the grabber outlives them.
        m_portalGrabber.disconnect(this);
    }

    // Both pictures go to the same file.
    void portalTakesOnePictureAfterTheOther()
    {
        m_portal.answer = FakePortal::Later;
        QImage second;
        // The timer fires while the first grab is waiting for its response, so the second one
        // starts inside it. It also has to return before the first can, which is why both pictures
        // are there afterwards.
        QTimer::singleShot(20, this, [&] { second = m_portalGrabber.grab(QRect(1, 2, 30, 40)).toImage(); });
        const QImage first = m_portalGrabber.grab(desktop()).toImage();
        QCOMPARE(first, picture(desktop().size()));
        QCOMPARE(second, picture(desktop().size()).copy(1, 2, 30, 40));
        QCOMPARE(QSet<QString>(m_portal.tokens.begin(), m_portal.tokens.end()).size(), m_portal.tokens.size());
    }

    // As when the user has allowed it too late: the next wish for a picture is to succeed.
    void portalIsAskedAgainAfterALostQuestion()
    {
        m_portal.answer = FakePortal::Lost;
        // This runs inside the waiting grab below. The service must have received the first
        // question before its answer is switched, or that question would not be lost. After
        // remind() the same grab still has to return a picture.
        QTimer::singleShot(20, this, [&] {
            QTRY_VERIFY(!m_portal.lost.isEmpty());
            m_portal.answer = FakePortal::Later;
            m_portalGrabber.remind();
        });
        QCOMPARE(m_portalGrabber.grab(desktop()).toImage(), picture(desktop().size()));

        // Runs in the service's thread and returns when the late response has been sent. The file
        // has been written again by then, so its disappearance below is the grabber's work.
        QMetaObject::invokeMethod(&m_portal, &FakePortal::answerLost, Qt::BlockingQueuedConnection);
        QVERIFY(m_portal.lost.isEmpty());
        QTRY_VERIFY(!QFile::exists(m_portal.file)); // nobody takes this picture
    }

    // The desktop never asks again by itself.
    void refusalCanBeTakenBack()
    {
        Broadcaster::instance()->takePendingBubbles();
        QList<Bubble> bubbles;
        // The connections end with this object, so nothing reaches the local lists after the test.
        const QObject listener;
        connect(Broadcaster::instance(), &Broadcaster::requestBubble, &listener,
                [&](const Bubble &b) { bubbles << b; });
        QStringList deleted;
        connect(&m_permissions, &FakePermissions::deleted, &listener, // which lives in this thread
                [&](const QString &program) { deleted << program; });
        m_portal.answer = FakePortal::Refused;
        QVERIFY(m_portalGrabber.grab(desktop()).isNull());
        QTRY_COMPARE(bubbles.size(), 1);
        // The grabber offers the way back in a bubble, and the click makes it look up and delete
        // the stored decision. This runs through the other thread, hence the wait below.
        bubbles.constFirst().onClicked();
        QTRY_COMPARE(deleted, QStringList(""));
    }

    // The portal's name stays off the bus after this. Qt Test runs the slots in their order here,
    // so tests that need the portal have to stand above.
    void vanishedPortalIsNotWaitedFor()
    {
        m_portal.answer = FakePortal::Never;
        QVERIFY(m_portalGrabber.grab(desktop()).isNull());
    }

    void gnomeShell()
    {
        ScreenGrabber_gnomewayland grabber(nullptr);
        const QRect part(30, 40, 200, 100);
        QCOMPARE(grabber.grab(part).toImage(), picture(desktop().size()).copy(part));
        QVERIFY(!QFile::exists(m_shell.file));
        m_shell.succeeds = false;
        QTest::ignoreMessage(QtWarningMsg, "Screenshot operation failed");
        QVERIFY(grabber.grab(part).isNull());
    }

private:
    QTemporaryDir m_folder;
    QThread m_thread;
    FakeKWin m_kwin;
    FakePortal m_portal;
    FakePermissions m_permissions;
    FakeShell m_shell;
    // Shared by the portal tests, so what it has learnt in one, such as the folder, is still known
    // in the next.
    ScreenGrabber_wayland m_portalGrabber{nullptr};
};

QTEST_MAIN(TestScreenshotServices)
#include "tst_screenshotservices.moc"
