#include "support/desktop.h"

#include <QBuffer>
#include <QGuiApplication>
#include <QProcess>
#include <QScreen>
#include <QSignalSpy>
#include <QTest>

QImage picture(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    for (int y = 0; y < size.height(); ++y) {
        for (int x = 0; x < size.width(); ++x)
            image.setPixel(x, y, qRgb(x % 256, y % 256, ((x ^ y) + x / 256 * 100 + y / 256 * 50) % 256));
    }
    return image;
}

QByteArray pngOf(const QImage &image)
{
    QBuffer buffer;
    image.save(&buffer, "png");
    return buffer.data();
}

QImage screenAt(const QRect &area)
{
    return QGuiApplication::primaryScreen()
        ->grabWindow(0, area.x(), area.y(), area.width(), area.height())
        .toImage()
        .convertToFormat(QImage::Format_RGB32);
}

void xdotool(const QStringList &arguments)
{
    QProcess process;
    QSignalSpy ends(&process, &QProcess::finished);
    process.start(QStringLiteral("xdotool"), arguments);
    QVERIFY(ends.wait());
    QCOMPARE(process.exitCode(), 0);
}
