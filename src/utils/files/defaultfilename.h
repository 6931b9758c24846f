#pragma once

#include <QString>

class QImage;

// The name of the configured pattern. The suffix may be empty: then a transparent image gets ".png".
QString defaultOutputFileName(const QImage &image, const QString &suffix);
