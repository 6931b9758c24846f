#pragma once

#include "platform/detect/windowdetector.h"

#include <memory>

class WindowTree;

// Collects the windows of an X server over a connection of its own, so that a search that is stuck never holds up
// the connection that the windows of this process use.
class WindowDetector_linux : public WindowDetector
{
    Q_OBJECT

public:
    explicit WindowDetector_linux(QObject *parent = nullptr);
    ~WindowDetector_linux() override;

    int levelCount() const override;
    QRect levelRect(int index) const override;
    QRect subRectAt(int index, const QPoint &pos, const QRect &currRect) const override;
    QString levelTitle(int index) const override;
    bool isPinnedLevel(int index) const override;
    bool forcesDeepScan(int index) const override;
    QRect elementRect(int index, const QPoint &pos, const QRect &currRect, bool *coversDesktop) override;

public slots:
    void prepare(const QRect &desktopRect) override;
    void clear() override;

private:
    struct WindowLevel
    {
        enum Kind { Window = 0, CaptureWindow = 1, PinnedWindow = 2 };

        Kind kind = Window;
        WId handle = 0; // the outermost window, which may be the frame around it
        QRect rect;
        QList<QRect> subRects;
        QString title;
    };

    const WindowTree *windowTree(); // null without an X server
    void enumerateLevels();
    void appendScreens(const WindowLevel &window);
    QRect innermostRectAt(WId window, const QPoint &pos);
    bool isWholeDesktop(const QRect &rect) const;

    std::unique_ptr<WindowTree> m_windowTree;
    QList<WindowLevel> m_levels; // topmost first
};
