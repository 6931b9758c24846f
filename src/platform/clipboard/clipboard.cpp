/*
 * Picks one way to reach the clipboard at the first call of instance() and keeps it for the whole
 * run. The other methods work on top of that choice: they set and read text and images, or let an
 * image be announced with expectImage() and handed in later with deliver().
 */
#include "platform/clipboard/clipboard.h"

#include "platform/clipboard/linuxclipboard.h"
#include "platform/clipboard/waylandclipboard.h"
#include "utils/async/futurechain.h"
#include "utils/system/session.h"

#include <QCoreApplication>
#include <QFile>
#include <QMimeData>

Clipboard::Clipboard(QObject *parent) : QObject(parent) {}

// The one place that chooses how the clipboard is reached in this session.
static Clipboard *createClipboard(QObject *parent)
{
    // GNOME shares its clipboard with programs like this one.
    if (isWaylandSession() && !isGnomeDesktop() && QFile::exists(WaylandClipboard::helperPath()))
        return new WaylandClipboard(parent);
    return new LinuxClipboard(parent);
}

Clipboard *Clipboard::instance()
{
    static Clipboard *const clipboard = createClipboard(QCoreApplication::instance());
    return clipboard;
}

std::shared_ptr<ExpectedImage> Clipboard::expectImage()
{
    m_expected = makeRoomForImage();
    // The last one who holds it may be on another thread.
    const auto release = [](ExpectedImage *expected) { expected->deleteLater(); };
    // Null if no room was made; deliver() then sets the data directly. deleteLater() leaves the
    // deletion to the thread the object lives in.
    return m_expected ? std::shared_ptr<ExpectedImage>(m_expected.get(), release) : nullptr;
}

void Clipboard::deliver(std::unique_ptr<QMimeData> data, const std::shared_ptr<ExpectedImage> &expected)
{
    // Either way the ownership of the data is passed on.
    if (expected)
        expected->deliver(std::move(data));
    else
        setMimeData(data.release());
}

// With no expected image there is nothing to wait for, so the future is already finished.
QFuture<void> Clipboard::whenSettled() const { return m_expected ? m_expected->settled() : makeFinishedFuture(); }

void Clipboard::setText(const QString &text)
{
    auto *data = new QMimeData;
    data->setText(text);
    setMimeData(data);
}

QImage Clipboard::image()
{
    const QMimeData *data = mimeData();
    // Without data the result is a null image, as it is when the data holds no image.
    return data ? data->imageData().value<QImage>() : QImage();
}

QString Clipboard::text()
{
    const QMimeData *data = mimeData();
    return data ? data->text() : QString();
}
