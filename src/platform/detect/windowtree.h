#pragma once

#include <QByteArray>
#include <QHash>
#include <QList>
#include <QMargins>
#include <QRect>
#include <QStringList>
#include <qwindowdefs.h>

#include <optional>

struct xcb_connection_t;

// The windows of an X server, asked over a connection of its own. Questions about many windows go out together:
// on a busy machine each answer takes its time. Used on one thread only.
class WindowTree
{
public:
    explicit WindowTree(const QByteArray &displayName);
    ~WindowTree();
    Q_DISABLE_COPY_MOVE(WindowTree)

    QList<WId> topLevelWindows() const;    // bottom to top, without those that only take input
    QList<WId> children(WId window) const; // bottom to top
    QRect workArea() const;

    // Window managers put windows into frames. Gives for each of the top-level windows the one inside, else itself.
    QList<WId> clientsOf(const QList<WId> &topLevelWindows) const;

    // One answer for each window.
    QList<QRect> geometries(const QList<WId> &windows) const; // without borders; null for hidden ones
    QStringList titles(const QList<WId> &windows) const;
    QList<QMargins> shadowMargins(const QList<WId> &windows) const;               // drawn by the program itself
    QList<std::optional<QMargins>> frameMargins(const QList<WId> &windows) const; // drawn by the window manager

private:
    QList<quint32> rootValues(quint32 property) const;
    QList<WId> parents(const QList<WId> &windows) const;
    QList<std::optional<QMargins>> margins(const QList<WId> &windows, quint32 property) const;

    xcb_connection_t *m_connection;
    quint32 m_root = 0;
    quint32 m_clientList = 0; // atoms
    quint32 m_workArea = 0;
    quint32 m_shadowExtents = 0;
    quint32 m_frameExtents = 0;
};
