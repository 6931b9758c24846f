#pragma once

#include "platform/detect/windowsnapshot.h"

#include <QObject>
#include <functional>

// Tells which rectangle of the desktop lies under a point: a window, an element inside it, or a screen.
// It works on levels (topmost first) that the class for the platform collects. Used on one thread only.
class WindowDetector : public QObject
{
    Q_OBJECT

public:
    using ResultChecker = std::function<bool(const QRect &)>; // an empty one accepts everything

    static WindowDetector *create(QObject *parent = nullptr);
    static QList<QRect> levelRects(WindowDetector *detector); // GUI thread
    static bool shouldRecordCrash(WId handle);

    explicit WindowDetector(QObject *parent = nullptr);

    // Each answers with one gotRect that carries the given id.
    void queryRect(const QPoint &screenPos, bool deepScan, int requestId,
                   const WindowDetector::ResultChecker &condition);
    void queryParentRect(const QPoint &screenPos, const QRect &currRect, int requestId);
    void queryChildRect(const QPoint &screenPos, const QRect &currRect, int requestId);

    virtual int levelCount() const = 0;
    virtual QRect levelRect(int index) const = 0;
    virtual QRect subRectAt(int index, const QPoint &pos, const QRect &currRect) const = 0;
    virtual QString levelTitle(int index) const = 0;
    virtual bool isPinnedLevel(int index) const = 0;
    virtual bool forcesDeepScan(int index) const = 0;
    virtual QRect elementRect(int index, const QPoint &pos, const QRect &currRect, bool *coversDesktop) = 0;

public slots:
    void setSnapshot(const WindowSnapshot &snapshot); // before prepare
    virtual void prepare(const QRect &desktopRect);
    virtual void clear() = 0;
    void clearLevels();
    void updateDesktop(const QRect &desktopRect);

signals:
    void readyForQuery(bool ready);
    void gotRect(const QRect &rect, int requestId);
    void elementDetectionStarted(const QString &title, WId handle);
    void elementDetectionEnded(const QString &title, WId handle);

protected:
    const WindowSnapshot &snapshot() const { return m_snapshot; }

private:
    QRect findRectAt(const QPoint &pos, const QRect &currRect, bool deep);
    QRect levelRectAt(const QPoint &pos, const QRect &currRect, bool deep);
    QRect probeParentRect(const QRect &currRect, const QRect &candidate);

    WindowSnapshot m_snapshot;
    QList<QRect> m_levelStack; // visited by outward steps, the last one is shown
    QRect m_desktopRect;
};

// Remembers the title of a window that brought the detector down.
bool addToCrashList(const QString &title);
