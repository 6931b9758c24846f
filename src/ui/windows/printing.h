#pragma once

#include <QFuture>
#include <QImage>

class QWidget;

QSize printedSize(const QSize &image, const QSize &page); // smaller only when the page asks for it

// Shows the print dialog and prints the image on one page. Yields whether it was printed.
QFuture<bool> printImage(const QImage &image, QWidget *parent);
