#pragma once

#include <QFuture>
#include <QImage>

class QWidget;

// Shows the print dialog and prints the image on one page. Yields whether it was printed.
QFuture<bool> printImage(const QImage &image, QWidget *parent);
