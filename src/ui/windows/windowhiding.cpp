#include "ui/windows/windowhiding.h"

#include "platform/x11/x11helpers.h"
#include "ui/windows/windowfade.h"

#include <QApplication>
#include <QPointer>
#include <QTimer>
#include <QWidget>

#include <utility>

namespace {

constexpr int restoreFadeMs = 250;
constexpr int activationDelayMs = 100;

struct HiddenWindow
{
    QPointer<QWidget> widget; // it may be closed while it is hidden
    double opacity;
    bool wasTransparentForInput;
    bool wasActive;
};
QList<HiddenWindow> hiddenWindows;

void hideWindows()
{
    if (!hiddenWindows.isEmpty())
        return;
    for (QWidget *widget : QApplication::topLevelWidgets()) {
        const double opacity = fadeTargetOpacity(widget);
        if (opacity == 0 || widget->inherits("ColorPicker"))
            continue;
        const HiddenWindow entry{widget, opacity, isTransparentForInput(widget),
                                 widget == QApplication::activeWindow()};
        stopOpacityAnimation(widget);
        widget->setWindowOpacity(0.0);
        if (!entry.wasTransparentForInput)
            setTransparentForInput(widget, true);
        hiddenWindows << entry;
    }
}

void restoreWindows()
{
    const QList<HiddenWindow> windows = std::exchange(hiddenWindows, {});
    for (const HiddenWindow &entry : windows) {
        QWidget *widget = entry.widget;
        if (!widget)
            continue;
        if (widget->isHidden()) { // since then: it comes back when it is shown again
            widget->setWindowOpacity(entry.opacity);
            widget->setWindowFlag(Qt::WindowTransparentForInput, entry.wasTransparentForInput);
            continue;
        }
        startOpacityAnimation(
            widget,
            {.kind = FadeOptions::FadeTo, .duration = restoreFadeMs, .fromCurrent = true, .target = entry.opacity});
        if (!entry.wasTransparentForInput)
            setTransparentForInput(widget, false);
        if (entry.wasActive)
            QTimer::singleShot(activationDelayMs, widget, [widget] { widget->activateWindow(); });
    }
}

} // namespace

void hideOrRestoreTopLevelWindows(bool restore)
{
    if (restore)
        restoreWindows();
    else
        hideWindows();
}

bool areTopLevelWindowsHidden() { return !hiddenWindows.isEmpty(); }

std::function<bool()> withdrawNotices;

void hideModalWidgets()
{
    while (QWidget *widget = QApplication::activeModalWidget())
        widget->hide();
}
