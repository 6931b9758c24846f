// Shows the annotation toolbar with every tool, light and dark, at three scales. A second argument picks one scale.

#include "paintbar/paintbar.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "ui/theme/themer.h"

#include <QApplication>
#include <QPainter>
#include <QTemporaryDir>

namespace {

constexpr int margin = 10;

void setScale(double scale)
{
    uiScale = iconUiScale = scale;
    smallIconExtent = scaled(16);
    toolButtonExtent = scaled(32) & ~1;
    swatchExtent = scaled(26) & ~1;
    QFont font = QApplication::font();
    font.setPixelSize(scaled(12));
    QApplication::setFont(font);
}

QImage grab(QWidget *bar)
{
    bar->resize(bar->sizeHint());
    return bar->grab().toImage();
}

// The tool bar, and beside it the parameter bar of each tool.
QImage drawPanel(bool dark, double scale)
{
    setScale(scale);
    Themer::setAppDarkMode(dark);
    QWidget host;
    PaintBar bar(&host, Qt::Tool | Qt::FramelessWindowHint);
    host.show();
    bar.show();
    QList<QImage> rows;
    for (int tool : shapeToolOrder) {
        if (tool != 0)
            bar.setShape(tool);
        QApplication::processEvents();
        rows.append(grab(tool == 0 ? bar.toolBarWindow() : bar.paramBarWindow()));
        if (tool == 1)
            rows.append(grab(bar.toolBarWindow()));
    }

    QSize size(0, margin);
    for (const QImage &row : rows)
        size = {qMax(size.width(), row.width() + 2 * margin), size.height() + row.height() + margin};
    QImage panel(size, QImage::Format_RGB32);
    panel.fill(dark ? QColor(90, 110, 130) : QColor(170, 190, 210));
    QPainter painter(&panel);
    int y = margin;
    for (const QImage &row : rows) {
        painter.drawImage(margin, y, row);
        y += row.height() + margin;
    }
    return panel;
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    const QTemporaryDir folder;
    initTestSettings(folder.path());
    Settings::instance()->setValue(keys::readTips, -1);
    Themer::setThemeColor(QColor("#3c76f4"));
    const QStringList arguments = app.arguments();
    const QList<double> scales = arguments.size() > 2 ? QList{arguments[2].toDouble()} : QList{1.0, 1.5, 2.0};

    QList<QImage> panels;
    QSize size;
    for (double scale : scales) {
        const QImage light = drawPanel(false, scale);
        const QImage dark = drawPanel(true, scale);
        panels << light << dark;
        size = {qMax(size.width(), light.width() + dark.width()), size.height() + qMax(light.height(), dark.height())};
    }
    QImage sheet(size, QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    int y = 0;
    for (int i = 0; i < panels.size(); i += 2) {
        painter.drawImage(0, y, panels[i]);
        painter.drawImage(panels[i].width(), y, panels[i + 1]);
        y += qMax(panels[i].height(), panels[i + 1].height());
    }
    painter.end();
    return arguments.size() > 1 && sheet.save(arguments[1]) ? 0 : 1;
}
