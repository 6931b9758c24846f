#pragma once

#include <QImage>
#include <QString>

class QWidget;

// What a person at the screen sees and does.

QImage picture(const QSize &size = {120, 80}); // every pixel tells where it is
QByteArray pngOf(const QImage &image);
QImage screenAt(const QRect &area);
bool waitForKeyboard(const QWidget &window); // it may be active earlier, and its first keys get lost
void xdotool(const QStringList &arguments); // the windows answer on the way; afterwards they have read all input
