/*
 * Fills one page with texts in many styles and saves it as an image. Each text goes through
 * Page::write(), which clicks in a real view and so uses whatever the paint bar is set to at that
 * moment. The bar is shared by all sections, which is why they mostly put their settings back
 * before they return. Composed input is rendered separately, removed from the scene and pasted in
 * at the end, because the text being edited takes its place.
 */
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"

#include <QApplication>
#include <QInputMethodEvent>
#include <QPainter>
#include <QTextCursor>

// Texts in every style: outlines, backgrounds, fonts, scripts, sizes and angles, and one that is being edited.

namespace {

constexpr QSize pageSize(1500, 1000);

const QColor red(226, 43, 48);
const QColor blue(38, 99, 235);

// A background that runs from white at the left to dark blue at the right, so texts further right
// are seen on darker ground.
QImage page()
{
    QImage image(pageSize, QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient gradient(0, 0, image.width(), 0);
    gradient.setColorAt(0, Qt::white);
    gradient.setColorAt(1, QColor(40, 60, 90));
    painter.fillRect(image.rect(), gradient);
    return image;
}

// Holds the view and its paint bar for all the sections, with the text tool already chosen.
class Page
{
public:
    // The view is shown, activated and given its events before the tool is set, so that clicks and
    // input reach a working window.
    Page() : view(pageSize)
    {
        view.setImage(page());
        view.show();
        view.activateWindow();
        QApplication::processEvents();
        bar->setShape(Shape::Text);
    }

    // Writes one text as a user would. Colour and size are set before the click, since the click
    // creates the item with the current settings; the pen width serves as the scale of the text.
    // The click must leave a text item current, as the result of the cast is used directly. The
    // item returned stays in the scene and may still be changed, as writeSizes() does with its
    // rotation.
    TextPaintItem *write(const QPointF &pos, const QString &text, const QColor &color, double scale)
    {
        bar->setColor(color);
        bar->setPenWidth(scale);
        view.click(pos);
        auto *item = dynamic_cast<TextPaintItem *>(view.paintScene()->currentItem());
        item->setPlainText(text);
        view.paintScene()->finish();
        return item;
    }

    TestPaintView view;
    // Initialised from the view, so it has to be declared after it: members are initialised in the
    // order of their declaration.
    PaintBar *bar = view.paintBar();
};

void writeOutlines(Page &page)
{
    const OutlineMode modes[] = {OutlineMode::NoOutline, OutlineMode::ContrastOutline, OutlineMode::WhiteOutline,
                                 OutlineMode::BlackOutline, OutlineMode::CustomOutline};
    for (int i = 0; i < 5; ++i) {
        page.bar->setOutlineMode(modes[i]);
        for (int j = 0; j < 3; ++j) {
            // Opaque, translucent and white, one column each. The translucent one gets the wide
            // outline of 6, where an outline showing through the letters would be noticed.
            const QColor colors[] = {red, QColor(38, 99, 235, 120), Qt::white};
            page.bar->setOutlineWidth(j == 1 ? 6 : 2.4);
            page.write({30.0 + j * 320, 40.0 + i * 48}, "Outline jg Ää 😀", colors[j], 1.25);
        }
    }
    page.bar->setOutlineWidth(8);
    page.bar->setFontItalic(true);
    page.write({1010, 90}, "jfjf", red, 4);
    page.bar->setFontItalic(false);
    page.bar->setOutlineMode(OutlineMode::NoOutline);
}

void writeBackgrounds(Page &page)
{
    const FillMode modes[] = {FillMode::PenColorFill, FillMode::WhiteFill, FillMode::BlackFill, FillMode::CustomFill};
    // The corner radius grows from 0 to 18 in steps of 6, and every second text combines its
    // background with an outline.
    for (int i = 0; i < 4; ++i) {
        page.bar->setFillMode(modes[i]);
        page.bar->setPenRadius(i * 6);
        page.bar->setOutlineMode(i % 2 ? OutlineMode::ContrastOutline : OutlineMode::NoOutline);
        page.write({30.0 + i * 240, 310}, "Background", i % 2 ? blue : red, 1);
    }
    page.bar->setFillMode(FillMode::NoFill);
    page.bar->setOutlineMode(OutlineMode::NoOutline);
}

void writeScripts(Page &page)
{
    page.write({30, 380}, QString::fromUtf8("中文，日本語 かな\n한국어 Русский Ελληνικά\nעברית العربية\tafter a tab"),
               blue, 1);
    page.write({420, 380},
               QString::fromUtf8("😀🎉👍🏽 ❤️✅⭐☀ 👨‍👩‍👧 🇩🇪 ☎ → ✓"), red,
               1.25);
    page.bar->setOutlineMode(OutlineMode::BlackOutline);
    // The same symbols as above, now outlined, to compare how both ways of drawing treat them.
    page.write({420, 440},
               QString::fromUtf8("😀🎉👍🏽 ❤️✅⭐☀ 👨‍👩‍👧 🇩🇪 ☎ → ✓"), Qt::white,
               1.25);
    page.bar->setOutlineMode(OutlineMode::NoOutline);
    const char *families[] = {"DejaVu Sans", "DejaVu Serif", "DejaVu Sans Mono", "Liberation Sans"};
    const QFont former = page.bar->textFont();
    for (int i = 0; i < 4; ++i) {
        // The counter switches bold and italic like two bits: plain, bold, italic, and both
        // together.
        page.bar->setFontFamily(families[i]);
        page.bar->setFontBold(i % 2);
        page.bar->setFontItalic(i > 1);
        page.write({950, 380.0 + i * 34}, families[i], red, 1);
    }
    // QFontInfo gives the family that is really in use, which may differ from the one the font
    // asked for.
    page.bar->setFontFamily(QFontInfo(former).family());
    page.bar->setFontBold(false);
    page.bar->setFontItalic(false);
}

void writeSizes(Page &page)
{
    double x = 30;
    for (double scale : {0.25, 0.5, 0.625, 0.75, 1.0, 1.5, 2.5, 4.0, 9.125}) {
        page.write({x, 620}, "Size", blue, scale);
        // The step grows with the text: 35 after scale 0.25, but 260 after scale 4.
        x += 20 + 60 * scale;
    }
    page.bar->setOutlineMode(OutlineMode::WhiteOutline);
    // Even turns are right angles. Odd ones get 10 degrees more than the diagonal, so 55, 145, 235
    // and 325 are drawn as well.
    for (int i = 0; i < 8; ++i)
        page.write({60.0 + i * 110, 800}, QString::fromUtf8("Turn 😀"), red, 1)->setRotation(i * 45 + (i % 2 ? 10 : 0));
    page.bar->setOutlineMode(OutlineMode::NoOutline);
}

// Shows text that an input method is still composing. Returns only a cut-out of the page, since
// the item is deleted again to free the place for editText().
QImage composeText(Page &page)
{
    page.bar->setOutlineMode(OutlineMode::BlackOutline);
    TextPaintItem *item = page.write({1000, 800}, "Composed: ", Qt::yellow, 1.5);
    page.view.paintScene()->setCurrentItem(item);
    QTextCharFormat composed;
    composed.setUnderlineStyle(QTextCharFormat::DashUnderline);
    // The event carries a composition but no committed text. The underline covers all 8 characters
    // of it.
    QInputMethodEvent composition(QString::fromUtf8("zhōngwén"),
                                  {{QInputMethodEvent::TextFormat, 0, 8, QVariant(composed)}});
    // sendEvent() delivers at once, so the composition is in place when the page is rendered.
    QCoreApplication::sendEvent(&page.view, &composition);
    const QImage sheet = page.view.render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
    page.view.paintScene()->deleteSelected();
    return sheet.copy(980, 760, 420, 80);
}

// Leaves its item current and with a selection, so the final rendering in main shows it in the
// middle of editing.
void editText(Page &page)
{
    TextPaintItem *item = page.write({1000, 800}, "Being edited,\nwith a selection", Qt::yellow, 1.5);
    page.view.paintScene()->setCurrentItem(item);
    QTextCursor cursor = item->textCursor();
    // The selection runs from 6 to 18, from "edited," across the line break to the end of "with",
    // and so covers parts of both lines.
    cursor.setPosition(6);
    cursor.setPosition(18, QTextCursor::KeepAnchor);
    // textCursor() returns a copy, so the selection takes effect only when the cursor is set
    // again.
    item->setTextCursor(cursor);
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    Settings::init({});
    Settings::instance()->setValue(keys::interfaceFreeSelect, false);
    Page page;
    writeOutlines(page);
    writeBackgrounds(page);
    writeScripts(page);
    writeSizes(page);
    const QImage composed = composeText(page);
    editText(page);
    QImage sheet = page.view.render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
    // Placed below the text being edited; the cut-out is 80 high and ends at 990, just inside the
    // page.
    QPainter(&sheet).drawImage(980, 910, composed);
    return sheet.save(QString::fromLocal8Bit(argc > 1 ? argv[1] : "text.png")) ? 0 : 1;
}
