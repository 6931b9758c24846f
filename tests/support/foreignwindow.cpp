/*
 * Starts xev as a window of another process, reads its window ids from the output and waits until
 * the window manager shows and lists it. The geometry is asked from the X server on each call, so
 * it follows moves. close() ends the process and waits until the outermost frame is gone too.
 */
#include "support/foreignwindow.h"

#include "platform/x11/x11helpers.h"

#include <QRegularExpression>
#include <QTest>
#include <csignal>

#include <X11/Xlib.h>

static WId outermostWindow(WId window)
{
    Window root = 0;
    Window parent = window;
    // Climbs until the parent is the root: from client to frame, then stops and returns the frame.
    // root starts as 0, so a valid window is queried at least once; a failed query returns the
    // window reached so far.
    while (parent != root) {
        window = parent;
        Window *children = nullptr;
        unsigned count = 0;
        if (!window || !XQueryTree(x11Display(), window, &root, &parent, &children, &count))
            break;
        XFree(children);
    }
    return window;
}

ForeignWindow::ForeignWindow(const QString &title, const QRect &rect)
{
    const QString geometry = QString("%1x%2+%3+%4").arg(rect.width()).arg(rect.height()).arg(rect.x()).arg(rect.y());
    // Output to a pipe is normally held back in blocks; stdbuf -oL passes on each line, so the ids
    // arrive while xev runs.
    m_process.start("stdbuf", {"-oL", "xev", "-name", title, "-geometry", geometry, "-event", "mouse"});
    static const QRegularExpression ids("Outer window is 0x([0-9a-f]+), inner window is 0x([0-9a-f]+)");
    QString output;
    // The output may come in pieces, so it is gathered until both ids match. After 5 seconds
    // without any, the loop ends and both ids become 0.
    while (!ids.match(output).hasMatch() && m_process.waitForReadyRead(5000))
        output += QString::fromLocal8Bit(m_process.readAllStandardOutput());
    m_id = ids.match(output).captured(1).toULongLong(nullptr, 16);
    m_innerId = ids.match(output).captured(2).toULongLong(nullptr, 16);
    const auto isListed = [this] {
        return readWindowProperty32(x11Display(), 0, "_NET_CLIENT_LIST", 1024)
            .value_or(QList<quint32>())
            .contains(m_id);
    };
    if (!QTest::qWaitFor([&] { return isMapped() && innerRect().isValid() && isListed(); }))
        qWarning("The window of the other program didn't appear");
}

ForeignWindow::~ForeignWindow() { close(); }

QRect ForeignWindow::rect() const
{
    const QRect client = x11WindowGeometry(x11Display(), m_id);
    const auto extents = readWindowProperty32(x11Display(), m_id, "_NET_FRAME_EXTENTS", 4);
    if (!extents || extents->size() < 4)
        return client;
    // The property lists left, right, top, bottom, but QMargins takes left, top, right, bottom.
    // Extents 1, 1, 20, 1 around a 200x150 client at (100, 100) give 202x171 at (99, 80).
    return client.marginsAdded({int(extents->at(0)), int(extents->at(2)), int(extents->at(1)), int(extents->at(3))});
}

QRect ForeignWindow::innerRect() const { return x11WindowGeometry(x11Display(), m_innerId); }

// The window manager sets its state before it maps the frame around it.
bool ForeignWindow::isMapped() const
{
    const auto state = readWindowProperty32(x11Display(), m_id, "WM_STATE", 2);
    XWindowAttributes attributes;
    // State 1 is the normal one. IsViewable also requires that all windows around it are mapped,
    // the frame included.
    return m_id && state && state->value(0) == 1 && XGetWindowAttributes(x11Display(), m_id, &attributes) &&
           attributes.map_state == IsViewable;
}

void ForeignWindow::freeze() { ::kill(pid_t(m_process.processId()), SIGSTOP); }

// The frame of the window manager goes a little later than the window.
void ForeignWindow::close()
{
    // Has to be looked up while the window exists; afterwards nothing leads to the frame.
    const WId frame = outermostWindow(m_id);
    // Also ends a process that freeze() has stopped, as SIGKILL works on stopped ones.
    m_process.kill();
    m_process.waitForFinished();
    if (!QTest::qWaitFor([frame] { return !x11WindowGeometry(x11Display(), frame).isValid(); }))
        qWarning("The window of the other program didn't go");
}
