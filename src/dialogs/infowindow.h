#pragma once

#include "ui/windows/placement.h"

#include <QApplication>
#include <QPointer>
#include <QString>

// What the windows share that show a text to read

// The style of such a text in the colours of the theme. Code stands in boxes of the class "code".
QString textStyle();

// Opens a window of which there is one at most, beside the window in use.
template <typename Window> Window *showInfoWindow()
{
    static QPointer<Window> window;
    if (!window) {
        window = new Window;
        window->setAttribute(Qt::WA_DeleteOnClose);
        placeBesideParentWindow(window, QApplication::activeWindow());
        window->show();
    }
    bringToFront(window);
    return window;
}
