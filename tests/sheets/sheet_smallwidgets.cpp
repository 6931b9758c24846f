// Draws the small widgets in light and dark colours.
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/widgets/smallwidgets.h"
#include "ui/widgets/spinner.h"
#include "ui/widgets/tabslabel.h"
#include "ui/widgets/tipbadge.h"
#include "ui/widgets/tiplabel.h"
#include "ui/widgets/tipsdialog.h"

#include <QApplication>
#include <QPainter>
#include <QTest>

// grab() renders a widget without it being shown, so most widgets below need just a size.
static void draw(QPainter &painter, QWidget &widget, int x, int y) { painter.drawPixmap(x, y, widget.grab()); }

// Creates all widgets anew on each call, so that the second row is built entirely under the dark
// mode.
static void drawRow(QPainter &painter, int y)
{
    TipsDialog tips("Drag the picture with the middle mouse button.<br>A <b>double click</b> closes it.", uiScale);
    for (int i = 0; i < 6; ++i)
        tips.updateButtonFrame();
    // No layout or window system gives the unshown widget a size, so it is set by hand before the
    // grab.
    tips.resize(tips.sizeHint());
    draw(painter, tips, 20, y);

    BusySpinner spinner(nullptr, false, false);
    spinner.setColor(Themer::textColor());
    spinner.setAttribute(Qt::WA_TranslucentBackground);
    // Grabbed twice: here with its default shape, and further down with finer lines that follow
    // the scale.
    draw(painter, spinner, 420, y);
    spinner.setMinimumTrailOpacity(10);
    spinner.setTrailFadePercentage(20);
    spinner.setNumberOfLines(12);
    spinner.setLineLength(4 * uiScale);
    spinner.setLineWidth(uiScale);
    spinner.setInnerRadius(2.75 * uiScale);
    draw(painter, spinner, 500, y);

    TabsLabel tabs;
    tabs.setTabs({"RGB", "HEX", "HSV"});
    tabs.setBackgroundPosition(0.5);
    tabs.resize(180, 22);
    draw(painter, tabs, 560, y);

    QPushButton button("Button");
    TipBadge::showIfUnread(&button, 1, "Tip");
    button.resize(button.sizeHint());
    // Unlike its neighbours the button is really shown, and the event loop gets 50 ms, so that the
    // badge attached to it can appear before the grab.
    button.show();
    QTest::qWait(50);
    draw(painter, button, 760, y);

    for (int kind = 0; kind < 5; ++kind) {
        CornerWidget corner;
        corner.cornerKind = kind;
        // The colour is partly transparent, so the ground shows through. The five kinds stand 40
        // apart, from x = 880 to 1040.
        corner.color = QColor(32, 128, 240, 144);
        corner.resize(30, 30);
        draw(painter, corner, 880 + 40 * kind, y);
    }

    QWidget owner;
    TipLabel::showText({0, 0}, "A tool tip with <i>rich</i> text", &owner);
    // showText() hands back no widget, but a tool tip is a window of its own and can be picked out
    // of the top level widgets by its type.
    for (QWidget *widget : QApplication::topLevelWidgets())
        if (qobject_cast<TipLabel *>(widget))
            draw(painter, *widget, 420, y + 60);
}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    // No tip counts as read, so that showIfUnread() in drawRow() has a badge to show.
    Settings::instance()->addDefault(keys::readTips, 0);
    QImage sheet(1100, 300, QImage::Format_RGB32);
    QPainter painter(&sheet);
    // The two grounds are 150 high each, and the rows start 20 below their upper edges, at 20 and
    // 170.
    painter.fillRect(0, 0, 1100, 150, QColor(225, 225, 225));
    painter.fillRect(0, 150, 1100, 150, QColor(70, 70, 70));
    drawRow(painter, 20);
    // Must stand between the two rows, as the widgets take their colours from the current mode.
    Themer::setAppDarkMode(true);
    drawRow(painter, 170);
    painter.end();
    // The path is required here; there is no default name.
    return sheet.save(QString::fromLocal8Bit(argv[1])) ? 0 : 1;
}
