/*
 * Renders six sample texts to images and stacks them from top to bottom on one sheet, which is
 * saved to the path given as the first argument. Five samples go through renderTextAsImage(), two
 * of them as HTML, and the last through Text2Image::render() with its own colours. The settings
 * are moved to a temporary folder before the first text is rendered.
 */
#include "paster/text2image.h"
#include "support/testsettings.h"

#include <QApplication>
#include <QPainter>
#include <QTemporaryDir>

// Texts as they are pinned: plain, code copied from an editor, a piece of a web page, a colour.
int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    const QTemporaryDir folder;
    initTestSettings(folder.path());

    const QString code =
        "<meta charset='utf-8'><div style=\"color: #d4d4d4;background-color: #1e1e1e;font-family: 'Droid Sans Mono', "
        "monospace;font-weight: normal;font-size: 14px;line-height: 19px;white-space: pre;\"><div><span style=\"color: "
        "#c586c0;\">return</span><span style=\"color: #d4d4d4;\"> total </span><span style=\"color: #6a9955;\">// of "
        "all items</span></div><div>}</div></div>";
    const QString page =
        "<html><body>\n<!--StartFragment--><h2>Screenshots</h2><p style=\"font-size: 16px; line-height: "
        "1.5\">They show <b>what you see</b>, with <a href=\"x\">links</a>.</p><ul><li>one</li><li>two</"
        "li></ul><table border=1><tr><td>a</td><td>b</td></tr></table><br><br><!--EndFragment-->\n</body>"
        "</html>";
    QList<QImage> images{
        renderTextAsImage("Plain text\n\twith a tab and Ünïcödé 中文 🙂", false, false, false),
        renderTextAsImage(QString("A long line that has to wrap somewhere. ").repeated(6), false, false, false),
        renderTextAsImage(code, true, false, false),
        renderTextAsImage(page, true, false, false),
        renderTextAsImage("#3c76f4", false, false, false),
        Text2Image::render("On a translucent background", false, false, true, QFont(), QColor(255, 255, 0, 90),
                           Qt::black, 0, 10)};

    QImage sheet(900, 900, QImage::Format_RGB32);
    sheet.fill(QColor(150, 160, 170));
    QPainter painter(&sheet);
    int y = 20;
    // The next image starts 20 pixels below the last one: after an image 50 high at y = 20 comes y
    // = 90. The sheet doesn't grow, so whatever reaches beyond 900 pixels is cut off.
    for (const QImage &image : images) {
        painter.drawImage(20, y, image);
        y += image.height() + 20;
    }
    painter.end();
    // Without an argument nothing is saved and the exit code is 1, as it is when saving fails.
    return argc > 1 && sheet.save(argv[1]) ? 0 : 1;
}
