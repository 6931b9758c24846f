#include "ui/windows/windowhiding.h"

#include "platform/x11/x11helpers.h"
#include "ui/windows/hostwindow.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/windowfade.h"

#include <QApplication>
#include <QPointer>
#include <QTimer>
#include <QWidget>

#include <algorithm>
#include <functional>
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
    bool isBack = false; // for as long as the dialog can't be seen
};
QList<HiddenWindow> hiddenWindows;
QPointer<QWidget> shownDialog; // that they make room for

void hide(const HiddenWindow &entry)
{
    stopOpacityAnimation(entry.widget);
    entry.widget->setWindowOpacity(0.0);
    if (!entry.wasTransparentForInput)
        setTransparentForInput(entry.widget, true);
}

void bringBack(const HiddenWindow &entry)
{
    QWidget *widget = entry.widget;
    if (widget->isHidden()) { // since then: it comes back when it is shown again
        widget->setWindowOpacity(entry.opacity);
        widget->setWindowFlag(Qt::WindowTransparentForInput, entry.wasTransparentForInput);
        return;
    }
    startOpacityAnimation(
        widget, {.kind = FadeOptions::FadeTo, .duration = restoreFadeMs, .fromCurrent = true, .target = entry.opacity});
    if (!entry.wasTransparentForInput)
        setTransparentForInput(widget, false);
}

// A capture would cover the screen again.
bool isCapture(const QWidget *widget)
{
    const auto *host = dynamic_cast<const HostWindow *>(widget);
    return host && host->isCaptureWindow();
}

void setBack(bool isBack)
{
    for (HiddenWindow &entry : hiddenWindows) {
        if (!entry.widget || entry.isBack == isBack || isCapture(entry.widget) || (!isBack && entry.widget->isHidden()))
            continue;
        entry.isBack = isBack;
        if (isBack) {
            bringBack(entry);
        } else {
            entry.opacity = fadeTargetOpacity(entry.widget);
            entry.wasTransparentForInput = isTransparentForInput(entry.widget);
            hide(entry);
        }
    }
}

// Minimized or on another desktop, a dialog needs no room until it is there again.
void followDialog()
{
    QWidget *dialog = QApplication::activeModalWidget();
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    if (std::any_of(windows.cbegin(), windows.cend(), std::mem_fn(&OpenWindows::Area::isModal))) {
        shownDialog = dialog;
        setBack(false);
    } else if (dialog && dialog == shownDialog) {
        setBack(true);
    } else {
        shownDialog = nullptr; // it is closed, and another may follow
    }
}

void hideWindows()
{
    if (!hiddenWindows.isEmpty())
        return;
    static const auto following = QObject::connect(OpenWindows::instance(), &OpenWindows::changed, qApp, &followDialog);
    for (QWidget *widget : QApplication::topLevelWidgets()) {
        const double opacity = fadeTargetOpacity(widget);
        if (opacity == 0 || widget->inherits("ColorPicker"))
            continue;
        hiddenWindows << HiddenWindow{widget, opacity, isTransparentForInput(widget),
                                      widget == QApplication::activeWindow()};
        hide(hiddenWindows.constLast());
    }
}

void restoreWindows()
{
    const QList<HiddenWindow> windows = std::exchange(hiddenWindows, {});
    for (const HiddenWindow &entry : windows) {
        if (!entry.widget || entry.isBack)
            continue;
        bringBack(entry);
        if (entry.wasActive && !entry.widget->isHidden())
            QTimer::singleShot(activationDelayMs, entry.widget, [widget = entry.widget] { widget->activateWindow(); });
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

bool areTopLevelWindowsHidden()
{
    return std::any_of(hiddenWindows.cbegin(), hiddenWindows.cend(), std::not_fn(&HiddenWindow::isBack));
}

// Minimized, it still has its desktop. One that i3 has put aside doesn't come back when it is asked to, and is on none.
bool isDialogElsewhere()
{
    constexpr quint32 allDesktops = 0xffffffff;
    if (hiddenWindows.isEmpty() || !shownDialog)
        return false;
    const auto desktop = readWindowProperty32(x11Display(), shownDialog->winId(), "_NET_WM_DESKTOP", 1);
    return desktop && desktop->value(0, allDesktops) != allDesktops;
}

std::function<bool()> withdrawNotices;

void hideModalWidgets()
{
    while (QWidget *widget = QApplication::activeModalWidget())
        widget->hide();
}
