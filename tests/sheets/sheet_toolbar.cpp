// Shows the annotation toolbar with every tool, light and dark, at three scales. A second argument picks the scale
// that fits the resolution of the program.

#include "paintbar/paintbar.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QComboBox>
#include <QMenu>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>

namespace {

constexpr int margin = 10;

// Sets the global scale first and then the sizes that depend on it. drawPanel() calls this before
// it creates the bar.
void setScale(double scale)
{
    uiScale = iconUiScale = scale;
    smallIconExtent = scaled(16);
    // Clearing the lowest bit rounds down to an even number: 39 becomes 38, while 48 stays 48.
    toolButtonExtent = scaled(32) & ~1;
    swatchExtent = scaled(26) & ~1;
}

QImage grab(QWidget *bar)
{
    bar->resize(bar->sizeHint());
    return bar->grab().toImage();
}

void setDark(bool dark)
{
    Themer::setAppDarkMode(dark);
    QPalette palette(dark ? QColor(49, 54, 59) : QColor(239, 239, 239),
                     dark ? QColor(42, 46, 50) : QColor(239, 239, 239));
    palette.setColor(QPalette::Base, dark ? QColor(27, 30, 32) : QColor(255, 255, 255));
    QApplication::setPalette(palette);
}

// The menus of both bars and the lists of the combo boxes beside each other.
QImage grabMenus(const PaintBar &bar)
{
    QList<QImage> menus;
    QSize size;
    // Takes the picture of an open popup and closes it before the next one opens. Pending events
    // are handled first, so that the popup is laid out when it is grabbed.
    const auto add = [&](QWidget *menu) {
        QApplication::processEvents();
        menus.append(menu->grab().toImage());
        menu->close();
        // Widths add up, each with a margin behind it, and the height is that of the tallest.
        // Menus of 100 x 80 and 60 x 120 give 180 x 120.
        size = {size.width() + menus.last().width() + margin, qMax(size.height(), menus.last().height())};
    };
    for (const QWidget *window : {bar.toolBarWindow(), bar.paramBarWindow()}) {
        // Takes menus that belong to the window itself and leaves out those of widgets nested
        // inside it.
        for (QMenu *menu : window->findChildren<QMenu *>(Qt::FindDirectChildrenOnly)) {
            menu->popup({0, 0});
            add(menu);
        }
    }
    for (QComboBox *box : bar.paramBarWindow()->findChildren<QComboBox *>()) {
        // The list of a combo box opens in a window of its own, which is reached through its view.
        box->showPopup();
        add(box->view()->window());
    }
    QImage row(size, QImage::Format_ARGB32_Premultiplied);
    // A new image holds undefined pixels. Transparent ones let the ground of the panel show
    // between the menus and below the shorter ones.
    row.fill(Qt::transparent);
    QPainter painter(&row);
    int x = 0;
    for (const QImage &menu : menus) {
        painter.drawImage(x, 0, menu);
        x += menu.width() + margin;
    }
    return row;
}

// The tool bar, and below it the parameter bar of each tool.
QImage drawPanel(bool dark, double scale)
{
    setScale(scale);
    setDark(dark);
    // Declared before the bar, its child, so that it is destroyed after it.
    QWidget host;
    PaintBar bar(&host, Qt::Tool | Qt::FramelessWindowHint);
    host.show();
    bar.show();
    QList<QImage> rows;
    // An entry of 0 chooses no tool and stands for the tool bar itself. The tool bar is grabbed
    // once more after tool 1 has been chosen.
    for (int tool : shapeToolOrder) {
        if (tool != 0)
            bar.setShape(tool);
        QApplication::processEvents();
        rows.append(grab(tool == 0 ? bar.toolBarWindow() : bar.paramBarWindow()));
        if (tool == 1)
            rows.append(grab(bar.toolBarWindow()));
    }
    rows.append(grabMenus(bar));

    // Each row adds its height and a margin to the margin at the top, and the widest row sets the
    // width. Rows of 300 x 40 and 200 x 30 give 320 x 100.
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

QImage drawSheet(double scale)
{
    // The folder is deleted when this function returns, so both panels are drawn while the
    // settings can still use it.
    const QTemporaryDir folder;
    initTestSettings(folder.path());
    Settings::instance()->setValue(keys::readTips, -1);
    Themer::setThemeColor(QColor("#3c76f4"));
    const QImage light = drawPanel(false, scale);
    const QImage dark = drawPanel(true, scale);
    QImage sheet(light.width() + dark.width(), light.height(), QImage::Format_RGB32);
    QPainter painter(&sheet);
    painter.drawImage(0, 0, light);
    painter.drawImage(light.width(), 0, dark);
    return sheet;
}

// The styles take the scale from the resolution, which is fixed when a program starts.
QImage drawSheetInProcess(double scale)
{
    // Starts this program again with a file and a scale, which leads main() into drawSheet(), and
    // loads the picture from there. If that fails, the image is null with a size of 0 x 0 and adds
    // nothing to the sheet.
    const QTemporaryDir folder;
    const QString file = folder.filePath("sheet.png");
    QProcess process;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    // 96 is the resolution at scale 1, so 1.5 gives 144. Qt's own scaling is switched off to keep
    // it from being applied on top.
    environment.insert("QT_FONT_DPI", QString::number(96 * scale));
    environment.insert("QT_ENABLE_HIGHDPI_SCALING", "0");
    process.setProcessEnvironment(environment);
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.start(QCoreApplication::applicationFilePath(), {file, QString::number(scale)});
    process.waitForFinished();
    // The image is read into memory here, before the temporary folder goes away with its file.
    return QImage(file);
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    QApplication::setStyle(new GlobalAppStyle);
    const QStringList arguments = app.arguments();
    // Three arguments, with the program name as the first, mean one sheet at one scale in this
    // process. Otherwise three processes each draw one, and their pictures are put below each
    // other.
    if (arguments.size() == 3)
        return drawSheet(arguments[2].toDouble()).save(arguments[1]) ? 0 : 1;

    QList<QImage> sheets;
    QSize size;
    for (double scale : {1.0, 1.5, 2.0}) {
        sheets.append(drawSheetInProcess(scale));
        size = {qMax(size.width(), sheets.last().width()), size.height() + sheets.last().height()};
    }
    QImage sheet(size, QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    int y = 0;
    for (const QImage &part : sheets) {
        painter.drawImage(0, y, part);
        y += part.height();
    }
    painter.end();
    return arguments.size() == 2 && sheet.save(arguments[1]) ? 0 : 1;
}
