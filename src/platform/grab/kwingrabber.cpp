/*
 * Has KWin write a screenshot into a pipe and reads it back as an image. grab() repeats capture()
 * while KWin refuses; capture() makes the pipe, sends the write end with the D-Bus call, and on
 * success lets a background thread read the pixels, with the size and format that the answer
 * names. Responsibility for closing the read end passes to that thread. The service version
 * decides whether the wanted area or the whole workspace is asked for.
 */
#include "platform/grab/kwingrabber.h"

#include "utils/async/pools.h"

#include <QCoreApplication>
#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusReply>
#include <QDBusUnixFileDescriptor>
#include <QDBusVariant>
#include <QEventLoop>
#include <QFutureWatcher>
#include <QScopeGuard>
#include <QTimer>

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

namespace {

const QString serviceName = QStringLiteral("org.kde.KWin.ScreenShot2");
const QString objectPath = QStringLiteral("/org/kde/KWin/ScreenShot2");

uint askVersion()
{
    QDBusMessage call = QDBusMessage::createMethodCall(
        serviceName, objectPath, QStringLiteral("org.freedesktop.DBus.Properties"), QStringLiteral("Get"));
    call << serviceName << QStringLiteral("Version");
    const QDBusReply<QDBusVariant> reply = QDBusConnection::sessionBus().call(call);
    // A failed question counts as version 1, which leads to CaptureArea.
    return reply.isValid() ? reply.value().variant().toUInt() : 1;
}

bool readAll(int pipeEnd, uchar *data, qsizetype size)
{
    constexpr int longestPauseMs = 10000;
    // read() may deliver less than asked: 1920x1080 pixels of four bytes are 8294400 bytes, at
    // least eight turns with a pipe of 1 MiB. The time limit holds for each pause, not for the
    // whole picture.
    while (size > 0) {
        pollfd event{pipeEnd, POLLIN, 0};
        const int ready = poll(&event, 1, longestPauseMs);
        // 0 stands for a timeout as well as for a writer that closed early; both fail.
        const ssize_t count = ready > 0 ? read(pipeEnd, data, size_t(size)) : ready;
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0)
            return false;
        data += count;
        size -= count;
    }
    return true;
}

// Null when the picture isn't complete. Closes the pipe.
QImage readPipeImage(int pipeEnd, const QVariantMap &metadata)
{
    const auto closing = qScopeGuard([pipeEnd] { close(pipeEnd); });
    const auto number = [&metadata](const char *key) { return metadata.value(QLatin1String(key)).toInt(); };
    // Missing metadata reads as 0 and gives a null image, so nothing is read then.
    QImage image(number("width"), number("height"), QImage::Format(number("format")));
    if (image.isNull() || !readAll(pipeEnd, image.bits(), image.sizeInBytes()))
        return {};
    return image;
}

// Events are delivered while another thread reads.
QImage readInBackground(int pipeEnd, const QVariantMap &metadata)
{
    QFutureWatcher<QImage> reading;
    QEventLoop loop;
    QObject::connect(&reading, &QFutureWatcher<QImage>::finished, &loop, &QEventLoop::quit);
    reading.setFuture(runInBackground(WaitsFor::Others, readPipeImage, pipeEnd, metadata));
    loop.exec();
    // The loop can also end because the program quits; result() would then block until the reading
    // is done.
    return reading.isFinished() ? reading.result() : QImage();
}

} // namespace

ScreenGrabber_kwin::ScreenGrabber_kwin(QObject *parent) : ScreenGrabber(parent), m_version(askVersion())
{
    m_sinceStart.start();
}

ScreenGrabber_kwin *ScreenGrabber_kwin::instance()
{
    qInfo("Screenshot source: org.kde.KWin.ScreenShot2");
    static auto *const grabber = new ScreenGrabber_kwin(QCoreApplication::instance());
    return grabber;
}

// KWin takes a while to notice the desktop entry that gives the program the right to ask.
QPixmap ScreenGrabber_kwin::grab(const QRect &rect)
{
    constexpr int noticeTimeMs = 4000;
    constexpr int pauseMs = 200;
    for (;;) {
        // capture() may return before it sets this, so each turn starts with false.
        bool isRefused = false;
        const QPixmap picture = capture(rect, &isRefused);
        // Once four seconds have passed since the grabber was made, a refusal is final and later
        // calls ask just once.
        if (!isRefused || m_sinceStart.elapsed() > noticeTimeMs)
            return picture;
        QEventLoop pause;
        QTimer::singleShot(pauseMs, &pause, &QEventLoop::quit);
        pause.exec();
    }
}

QPixmap ScreenGrabber_kwin::capture(const QRect &rect, bool *isRefused)
{
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) {
        qWarning() << "pipe2() error:" << std::strerror(errno);
        return {};
    }
    auto closing = qScopeGuard([end = ends[0]] { close(end); });
    constexpr int largestPipe = 1024 * 1024;
    fcntl(ends[0], F_SETPIPE_SZ, largestPipe); // fewer turns between the two programs

    const QDBusMessage answer = ask(captureCall(rect, ends[1]));
    *isRefused = answer.errorName().endsWith(QLatin1String(".NoAuthorized"));
    if (answer.type() != QDBusMessage::ReplyMessage)
        return {};
    const auto metadata = qdbus_cast<QVariantMap>(answer.arguments().value(0));
    const QString type = metadata.value(QStringLiteral("type")).toString();
    if (type != QLatin1String("raw")) {
        qWarning() << "Unsupported image type:" << type;
        return {};
    }
    // From here readPipeImage() closes the read end. Closing it twice could hit a descriptor that
    // another thread has just opened.
    closing.dismiss();
    const QImage image = readInBackground(ends[0], metadata);
    if (image.isNull()) {
        qWarning("DBus call to screenshot failed: null result");
        return {};
    }
    const QPixmap picture = QPixmap::fromImage(image);
    return takesWholeWorkspace() ? fitToRect(picture, rect) : picture;
}

// Closes this end: the message carries one of its own.
QDBusMessage ScreenGrabber_kwin::captureCall(const QRect &rect, int pipeEnd) const
{
    const QString method = takesWholeWorkspace() ? QStringLiteral("CaptureWorkspace") : QStringLiteral("CaptureArea");
    QDBusMessage call = QDBusMessage::createMethodCall(serviceName, objectPath, serviceName, method);
    if (!takesWholeWorkspace())
        call << rect.left() << rect.top() << uint(rect.width()) << uint(rect.height());
    QDBusUnixFileDescriptor descriptor;
    // Takes ownership without duplicating, so pipeEnd is closed when the last copy of the
    // descriptor goes. If this process kept the write end open, the reader would run into the
    // timeout instead of seeing an early end.
    descriptor.giveFileDescriptor(pipeEnd);
    call << QVariantMap{{QStringLiteral("include-cursor"), false}, {QStringLiteral("native-resolution"), true}}
         << QVariant::fromValue(descriptor);
    return call;
}

bool ScreenGrabber_kwin::takesWholeWorkspace() const { return m_version > 2; }
