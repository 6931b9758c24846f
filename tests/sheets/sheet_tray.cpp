/*
 * Paints a sheet of two halves, each 680 pixels wide, with a strip of tray icons at the top and
 * two tray menus below. icons() leads one TrayIcon through its colours and states and takes an
 * image after each change, and drawMenus() grabs the menu plain and enhanced. Palette and dark
 * mode are switched at the end of the first pass, so the left half is light and the right one
 * dark.
 */
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "support/testsettings.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"

#include <QApplication>
#include <QDir>
#include <QPainter>

namespace {

constexpr int iconScale = 4;

QPalette darkPalette()
{
    QPalette palette(QColor(53, 53, 53));
    palette.setColor(QPalette::Base, QColor(35, 35, 35));
    palette.setColor(QPalette::Highlight, QColor(42, 130, 218));
    return palette;
}

QImage iconImage(const TrayIcon &icon)
{
    const QImage image = icon.icon().pixmap(16).toImage();
    // Scales without smoothing, so that single pixels can be seen: 16 x 16 becomes 64 x 64.
    return image.scaled(image.size() * iconScale);
}

// The icon in all its states and colours
QList<QImage> icons(TrayMenu &menu)
{
    QList<QImage> images;
    TrayIcon icon(nullptr, &menu);
    for (const QColor &color : {QColor(0, 0, 0, 1), QColor(0, 0, 0, 0), QColor(60, 118, 244)}) {
        icon.setColor(color);
        icon.updateIcon();
        images << iconImage(icon);
        icon.setClickThrough(true);
        images << iconImage(icon);
        icon.setClickThrough(false);
        // Hotkeys are switched for the whole program, not for this icon. The second call below
        // switches them back for the next colour.
        toggleHotkeys();
        icon.updateIcon();
        images << iconImage(icon);
        toggleHotkeys();
    }
    icon.setStatus(TrayStatus::Busy);
    images << iconImage(icon);
    return images;
}

void drawMenus(QPainter &painter, TrayMenu &menu, int left)
{
    for (const bool isEnhanced : {false, true}) {
        menu.enhanced = isEnhanced;
        menu.updateContent();
        // Highlights the second entry, so the menu must have at least two.
        menu.setActiveAction(menu.actions().at(1));
        menu.adjustSize();
        painter.drawPixmap(left, 100, menu.grab());
        left += menu.width() + 10;
    }
}

} // namespace

// Draws the tray icon on a light and a dark panel, and the tray menu in a light and a dark desktop.
int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    initTestSettings(QDir::tempPath());
    QApplication::setStyle(new GlobalAppStyle);

    QImage sheet(1360, 480, QImage::Format_RGB32);
    sheet.fill(Qt::lightGray);
    const HotkeyRegistry hotkeys;
    QPainter painter(&sheet);
    int left = 0;
    for (const QColor &panel : {QColor(235, 235, 235), QColor(40, 40, 40)}) {
        TrayMenu menu(hotkeys);
        // Answers the menu's request for image groups with two samples, written into the list it
        // passes by reference.
        QObject::connect(&menu, &TrayMenu::requestImageGroupsInfo, &menu, [](QList<ImageGroupInfo> &groups) {
            groups = {{"Work", 2, true}, {"Home", 1, false}};
        });
        painter.fillRect(left, 0, 680, 80, panel);
        int x = left + 2;
        // Three colours with three images each and the busy icon make ten. At 64 + 3 pixels each
        // they fit into the 680 of the panel.
        for (const QImage &image : icons(menu)) {
            painter.drawImage(x, 8, image);
            x += image.width() + 3;
        }
        drawMenus(painter, menu, left + 10);
        QApplication::setPalette(darkPalette());
        Themer::setAppDarkMode(true);
        left += 680;
    }
    painter.end();
    return argc > 1 && sheet.save(argv[1]) ? 0 : 1;
}
