#pragma once

#include <QColor>
#include <QIcon>
#include <QList>
#include <QPixmap>
#include <QPoint>
#include <QString>

QPixmap appIconPixmap(int size);
QPixmap appIconPixmapForDpr(int size, double devicePixelRatio);

// The application icon. A tint that is not transparent makes it one-coloured. No
// ratio means the application's, no sizes mean 16, 22, 32, 48 and 64.
QIcon appIconEx(const QColor &tint = Qt::transparent, bool selectedVariant = false, bool stripes = false,
                bool badge = false, int padding = 0, double devicePixelRatio = -1, const QPoint &offset = {},
                const QList<int> &sizes = {});
// The icon in the size of the tray.
QIcon appIconSmall(const QColor &tint, bool stripes = false, bool badge = false);

QPixmap rotatedAppIconPixmap(int canvasSize, int iconSize, const QColor &tint, double angle);

// Renders an SVG; -1 for one side keeps the proportions, -1 for both the own size.
QPixmap svgToPixmap(const QString &path, int width, int height);
