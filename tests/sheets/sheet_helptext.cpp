// Draws a help text as the text browser shows it.
#include "ui/theme/themer.h"
#include "utils/text/markdown.h"

#include <QApplication>
#include <QScrollBar>
#include <QTextBrowser>

// In a raw string the quotes and backticks need no escaping, and line breaks and indentation reach
// the converter unchanged, which the nested list depends on. The heading follows the opening
// bracket directly, so the text has no empty first line.
static const char text[] = R"(# Command line

Start the program again to send a **command** to the running instance, see <https://corvella.invalid> or
www.corvella.invalid. Names such as `Snip/max_records` or snake_case_words stay as they are, ~~this is gone~~.

| command | what it does |
|---|---|
| `snip` | freezes the screens |
| `paste --files a.png` | pins a picture |

```sh
corvella snip --delay 3
corvella paste --plain "a < b & c"
```

1. First press **F1**
2. then drag
   - a window
   - or a region

> A note in passing.
)";

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    QTextBrowser browser;
    browser.setFrameShape(QFrame::NoFrame);
    browser.document()->setDocumentMargin(10);
    // This must come before setHtml(), because a text document applies its default style sheet
    // only to HTML set afterwards.
    browser.document()->setDefaultStyleSheet(
        QStringLiteral("a { color: %1; } .code { color: %2; background-color: %3; }")
            .arg(Themer::linkColor().name(), Themer::htmlBoxTextColor().name(),
                 Themer::htmlBoxBackgroundColor().name()));
    browser.setHtml(markdownToHtml(QString::fromUtf8(text)));
    browser.resize(640, 560);
    // grab() renders the widget without showing it, and text below the height of 560 is cut off.
    return browser.grab().save(QString::fromLocal8Bit(argv[1])) ? 0 : 1;
}
