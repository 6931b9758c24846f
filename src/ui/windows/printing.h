#pragma once

#include "app/broadcaster.h"

#include <QFuture>
#include <QImage>

class QWidget;

QSize printedSize(const QSize &image, const QSize &page); // smaller only when the page asks for it

// Shows the print dialog and prints the image on one page. Yields false when the dialog was cancelled. When the image
// can't be printed, the user is told and the future is cancelled.
QFuture<bool> printImage(const QImage &image, QWidget *parent, const ShowBubble &showFailure = showBubble);
