#include "utils/images/appicon.h"

#include "settings/globals.h"
#include "utils/system/screens.h"

#include <QPainter>
#include <QPixmapCache>
#include <QPolygon>
#include <QSvgRenderer>
#include <QtMath>

namespace {

const QColor iconBlue(0x4D, 0x90, 0xFE);
const QColor iconYellow(0xFF, 0xC7, 0x00);
const QColor iconRed(0xE9, 0x42, 0x42);
const QColor iconGreen(0x80, 0xC3, 0x42);

QPixmap transparentPixmap(int pixels, double devicePixelRatio = 1)
{
    QPixmap pixmap(pixels, pixels);
    pixmap.setDevicePixelRatio(devicePixelRatio);
    pixmap.fill(Qt::transparent);
    return pixmap;
}

QPixmap paintAppIcon(int size)
{
    const int gap = qRound(size / 16.0);
    const int margin = qRound(size / 8.0);
    const int odd = gap % 2;
    const int half = (size - 2 * margin - gap - odd) >> 1;
    const int upperHeight = qRound((size - gap - odd) * 0.4);
    const int lowerTop = upperHeight + gap;
    const int bottom = size - odd;
    const int rightHalf = gap + margin + half;

    QPixmap pixmap = transparentPixmap(size);
    QPainter painter(&pixmap);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillRect(margin, 0, half, upperHeight, iconBlue);
    painter.fillRect(rightHalf, 0, half, upperHeight, iconYellow);
    painter.setPen(Qt::NoPen);
    painter.setBrush(iconRed);
    painter.drawPolygon(
        QPolygon({{margin, lowerTop}, {margin, bottom}, {margin + half, bottom - half}, {margin + half, lowerTop}}));
    painter.setBrush(iconGreen);
    painter.drawPolygon(QPolygon(
        {{rightHalf, lowerTop}, {rightHalf, bottom - half}, {rightHalf + half, bottom}, {rightHalf + half, lowerTop}}));
    return pixmap;
}

void eraseStripes(QPainter &painter, int size)
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.setPen(QPen(QBrush(Qt::transparent), 0.08 * size));
    painter.drawLine(QPointF(0.48 * size, 0), QPointF(0, 0.48 * size));
    painter.drawLine(QPointF(0.92 * size, 0), QPointF(0, 0.92 * size));
    painter.drawLine(QPointF(size, 0.36 * size), QPointF(0.36 * size, size));
    painter.restore();
}

void drawBadge(QPainter &painter, int size)
{
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.setPen(Qt::NoPen);
    painter.setBrush(iconRed);
    painter.drawEllipse(QRectF(0.5 * size, 0.5 * size, 0.5 * size, 0.5 * size));
    painter.fillRect(QRectF(0.6 * size, 0.7 * size, 0.3 * size, 0.1 * size), Qt::white);
}

} // namespace

QPixmap appIconPixmap(int size)
{
    const QString key = QString("appIcon%1").arg(size);
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = paintAppIcon(size);
        QPixmapCache::insert(key, pixmap);
    }
    return pixmap;
}

QPixmap appIconPixmapForDpr(int size, double devicePixelRatio)
{
    QPixmap pixmap = appIconPixmap(qFloor(size * devicePixelRatio));
    pixmap.setDevicePixelRatio(devicePixelRatio);
    return pixmap;
}

QIcon appIconEx(const QColor &tint, bool selectedVariant, bool stripes, bool badge, int padding,
                double devicePixelRatio, const QPoint &offset, const QList<int> &sizes)
{
    const double ratio = devicePixelRatio > 0 ? devicePixelRatio : appDevicePixelRatio;
    QIcon icon;
    for (const int size : sizes.isEmpty() ? QList<int>{16, 22, 32, 48, 64} : sizes) {
        const QString key = QString("appIconEx/%1/%2/%3/%4/%5/%6/%7/%8")
                                .arg(size)
                                .arg(tint.name(QColor::HexArgb))
                                .arg(stripes)
                                .arg(badge)
                                .arg(padding)
                                .arg(offset.x())
                                .arg(offset.y())
                                .arg(ratio);
        QPixmap pixmap;
        if (!QPixmapCache::find(key, &pixmap)) {
            pixmap = transparentPixmap(qFloor(size * ratio), ratio);
            QPainter painter(&pixmap);
            painter.drawPixmap(offset + QPoint(padding, padding), appIconPixmapForDpr(size - 2 * padding, ratio));
            if (tint.alpha() != 0) {
                painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
                painter.fillRect(0, 0, size, size, tint);
            }
            if (stripes)
                eraseStripes(painter, size);
            if (badge)
                drawBadge(painter, size);
            painter.end();
            QPixmapCache::insert(key, pixmap);
        }
        icon.addPixmap(pixmap, QIcon::Normal, QIcon::Off);

        if (selectedVariant) {
            QPainter painter(&pixmap);
            painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
            painter.fillRect(0, 0, size, size, Qt::white);
            painter.end();
            icon.addPixmap(pixmap, QIcon::Selected, QIcon::Off);
        }
    }
    return icon;
}

QIcon appIconSmall(const QColor &tint, bool stripes, bool badge)
{
    return appIconEx(tint, false, stripes, badge, 0, appDevicePixelRatio, QPoint(0, scaled(1)),
                     {defaultSmallIconExtent()});
}

QPixmap rotatedAppIconPixmap(int canvasSize, int iconSize, const QColor &tint, double angle)
{
    QPixmap pixmap = transparentPixmap(canvasSize);
    QPainter painter(&pixmap);
    painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::Antialiasing);
    const double center = canvasSize / 2.0;
    painter.translate(center, center);
    painter.rotate(angle);
    painter.drawPixmap(QPointF(-iconSize / 2.0, -iconSize / 2.0), appIconPixmap(iconSize));
    if (tint.alpha() != 0) {
        painter.resetTransform();
        painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
        painter.fillRect(pixmap.rect(), tint);
    }
    return pixmap;
}

QPixmap svgToPixmap(const QString &path, int width, int height)
{
    constexpr double devicePixelRatio = 2.0;
    const QSize own = QSvgRenderer(path).defaultSize();
    if (own.isEmpty())
        return {};
    if (width < 0 && height < 0) {
        width = own.width();
        height = own.height();
    } else if (width < 0) {
        width = height * own.width() / own.height();
    } else if (height < 0) {
        height = width * own.height() / own.width();
    }
    return QIcon(path).pixmap(QSize(width, height), devicePixelRatio);
}
