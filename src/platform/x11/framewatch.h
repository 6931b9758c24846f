#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QRect>
#include <QSet>
#include <QWidget>

WId x11FrameOf(WId window); // what the window manager has put around it, else the window itself

// Where windows can be seen. On another desktop, behind a tab or rolled up, a window may be as it was: its window
// manager hides or shrinks the frame around it, or only says that it can't be seen. The framework tells nothing of it.
class FrameWatch : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    explicit FrameWatch(QObject *parent);

    QRect shownArea(WId window); // with its frame; empty when it is hidden. From then on changes are told.

signals:
    void changed();

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    unsigned long m_stateAtom = 0;
    unsigned long m_desktopAtom = 0;
    unsigned long m_currentDesktopAtom = 0;
    QSet<WId> m_windows;
    QSet<WId> m_frames;
};
