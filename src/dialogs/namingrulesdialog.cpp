/*
 * Explains the patterns for file names on one page of HTML. updateContent builds it from rows of a
 * pattern and its meaning in the current language, stores it in m_html and fits the browser to it.
 * updateHtmlStyle loads the stored page again with the colours of the theme, without building it
 * anew.
 */
#include "dialogs/namingrulesdialog.h"

#include "app/constants.h"
#include "dialogs/infowindow.h"
#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "ui/windows/widgethelpers.h"
#include "utils/images/appicon.h"

#include <QTextBrowser>
#include <QVBoxLayout>

namespace {

using Rows = QList<std::pair<QString, QString>>;

// Both columns are inserted as HTML without escaping, so the rows must not hold signs such as < as
// plain text.
QString table(const Rows &rows)
{
    QString html = QStringLiteral("<table cellpadding=\"2\">");
    for (const auto &[left, right] : rows) {
        // Keeps a pattern on one line: "Shot $HH.mm.ss$.jpg" can't break after "Shot". replace
        // changes the string in place, hence the copy of the constant text.
        const QString code = QString(left).replace(QLatin1Char(' '), QLatin1String("&nbsp;"));
        // Both values go into one arg call, so that percent signs in a pattern are never taken for
        // place markers.
        html += QStringLiteral("<tr><td><code>%1</code>&nbsp;&nbsp;</td><td>%2</td></tr>").arg(code, right);
    }
    return html + QStringLiteral("</table>");
}

QString section(const QString &text, const QString &content)
{
    return QStringLiteral("<p>%1</p>%2").arg(text, content);
}

QString boxed(const QString &content)
{
    // The class name must match the rule in textStyle, which gives the box its colours.
    return QStringLiteral("<table class=\"code\" cellpadding=\"6\"><tr><td>%1</td></tr></table>").arg(content);
}

} // namespace

NamingRulesDialog::NamingRulesDialog(QWidget *parent)
    : QDialog(parent, Qt::Window | Qt::WindowTitleHint | Qt::WindowMinMaxButtonsHint | Qt::WindowStaysOnTopHint |
                          Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint),
      m_browser(new QTextBrowser)
{
    setWindowIcon(appIconEx());
    m_browser->viewport()->setAutoFillBackground(true);
    m_browser->setContextMenuPolicy(Qt::NoContextMenu);
    m_browser->setOpenLinks(false);
    connect(Themer::instance(), &Themer::updateLanguage, this, &NamingRulesDialog::updateContent);
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, &NamingRulesDialog::updateHtmlStyle);
    auto *layout = new QVBoxLayout(this);
    layout->addWidget(m_browser);
    // Runs first with an empty page just to set the style, so that updateContent loads and
    // measures the text with it.
    updateHtmlStyle();
    updateContent();

    constexpr double spareWidth = 30;
    constexpr double height = 525;
    // Reads the minimum width of the browser, so it has to follow updateContent. With a minimum of
    // 500, margins of 9 and a scale of 1, the width is 18 + 500 + 30 = 548.
    resize(2 * layout->contentsMargins().left() + m_browser->minimumWidth() + scaled(spareWidth), scaled(height));
}

void NamingRulesDialog::showDialog() { showInfoWindow<NamingRulesDialog>(); }

void NamingRulesDialog::updateContent()
{
    // The right column holds results, not explanations, and isn't translated. In the last row
    // %title% has become "Letter to Anna" and d MMMM "2 March".
    const Rows examples{{"$yyyy-MM-dd$.png", "2025-03-02.png"},
                        {"Shot $HH.mm.ss$.jpg", "Shot 14.05.09.jpg"},
                        {"%title% $d MMMM$.png", "Letter to Anna 2 March.png"}};
    // Only the meanings are translated; the patterns must be typed exactly so in each language.
    // The rows are local and not static, because tr has to run again after a change of language.
    const Rows variables{{"%title%", tr("the title of the window")},
                         {"%title:20%", tr("its first 20 characters")},
                         {"%USER%", tr("an environment variable, such as your login name")}};
    const Rows characters{{"$$", tr("a dollar sign")}, {"%%", tr("a percent sign")}};
    const Rows times{{"d", tr("day: 1 to 31")},
                     {"dd", tr("day: 01 to 31")},
                     {"ddd", tr("day of the week: Mon to Sun")},
                     {"dddd", tr("day of the week: Monday to Sunday")},
                     {"M", tr("month: 1 to 12")},
                     {"MM", tr("month: 01 to 12")},
                     {"MMM", tr("month: Jan to Dec")},
                     {"MMMM", tr("month: January to December")},
                     {"yy", tr("year: 00 to 99")},
                     {"yyyy", tr("year with four digits")},
                     {"H", tr("hour: 0 to 23")},
                     {"HH", tr("hour: 00 to 23")},
                     {"m", tr("minute: 0 to 59")},
                     {"mm", tr("minute: 00 to 59")},
                     {"s", tr("second: 0 to 59")},
                     {"ss", tr("second: 00 to 59")},
                     {"z", tr("thousandth of a second: 0 to 999")},
                     {"zzz", tr("thousandth of a second: 000 to 999")},
                     {"t", tr("time zone")}};

    setWindowTitle(QStringLiteral("%1 - Corvella").arg(tr("Naming Rules")));
    m_html =
        section(tr("The end of a name says which type of file it is: %1")
                    .arg(QStringLiteral(".") + outputImageSuffixes.join(QStringLiteral(", ."))),
                {}) +
        section(tr("Examples:"), boxed(table(examples))) +
        section(tr("Between two %1 stands what is different for each picture:").arg(QLatin1Char('%')),
                table(variables)) +
        section(tr("These signs themselves are written twice:"), table(characters)) +
        section(tr("Between two %1 stand the parts of the date and the time:").arg(QLatin1Char('$')), table(times));
    m_browser->setHtml(m_html);
    // Needed after each new text, since its extent differs between languages. The window itself is
    // sized only in the constructor.
    fitTextEditToContent(m_browser);
}

void NamingRulesDialog::updateHtmlStyle()
{
    // The sheet doesn't affect text that is already loaded, so the same HTML is set once more.
    m_browser->document()->setDefaultStyleSheet(textStyle());
    m_browser->setHtml(m_html);
}
