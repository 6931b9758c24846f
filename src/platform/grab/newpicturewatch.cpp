/*
 * Watches folders through inotify and emits appeared() once for each read that brings a name
 * ending in .png.
 */
#include "platform/grab/newpicturewatch.h"

#include <QFile>
#include <QSocketNotifier>

#include <cstring>
#include <sys/inotify.h>
#include <unistd.h>

NewPictureWatch::NewPictureWatch(const QStringList &folders) : m_news(inotify_init1(IN_NONBLOCK | IN_CLOEXEC))
{
    // Without inotify the object stays silent: it has no notifier, and the destructor has nothing
    // to close.
    if (m_news < 0)
        return;
    for (const QString &folder : folders)
        inotify_add_watch(m_news, QFile::encodeName(folder).constData(), IN_CREATE | IN_MOVED_TO);
    connect(new QSocketNotifier(m_news, QSocketNotifier::Read, this), &QSocketNotifier::activated, this,
            &NewPictureWatch::readNews);
}

NewPictureWatch::~NewPictureWatch()
{
    if (m_news >= 0)
        close(m_news);
}

void NewPictureWatch::readNews()
{
    alignas(inotify_event) char buffer[4096];
    const ssize_t size = read(m_news, buffer, sizeof(buffer));
    bool hasPicture = false;
    // Records vary in length, as event.len counts the name with its padding. A failed read gives
    // -1 and skips the loop.
    for (ssize_t start = 0; start < size;) {
        inotify_event event{};
        std::memcpy(&event, buffer + start, sizeof(event));
        const char *const name = buffer + start + sizeof(event);
        hasPicture = hasPicture || (event.len > 0 && QByteArray(name).endsWith(".png"));
        start += ssize_t(sizeof(event) + event.len);
    }
    if (hasPicture)
        emit appeared();
}
