#include "readableimages.h"

#include <QFont>
#include <QFontMetrics>
#include <QPainter>
#include <QProcess>

namespace {

QImage pictureFrom(const QString &program, const QStringList &arguments)
{
    QProcess process;
    process.start(program, arguments);
    process.waitForFinished();
    return QImage::fromData(process.readAllStandardOutput());
}

} // namespace

QImage qrCode(const QString &text, int moduleSize)
{
    return pictureFrom("qrencode", {"-o", "-", "-s", QString::number(moduleSize), text});
}

QImage barcode(int kind, const QString &text)
{
    return pictureFrom("zint", {"--direct", "--filetype=PNG", "--quietzones", "-b", QString::number(kind), "-d", text});
}

QImage textPage(const QString &text, int pixelSize, bool lightOnDark)
{
    constexpr int margin = 15;
    QFont font("DejaVu Sans");
    font.setPixelSize(pixelSize);
    const QSize size = QFontMetrics(font).size(0, text);
    QImage page(size + QSize(2 * margin, 2 * margin), QImage::Format_RGB32);
    page.fill(lightOnDark ? QColor(32, 32, 32) : QColor(Qt::white));
    QPainter painter(&page);
    painter.setFont(font);
    painter.setPen(lightOnDark ? QColor(224, 224, 224) : QColor(Qt::black));
    painter.drawText(QRect(QPoint(margin, margin), size), 0, text);
    return page;
}
