/*
 * Turns Markdown into HTML that the text browser shows well. md4c does the conversion, and
 * replacements on its finished output then adapt tables, code blocks and struck-out text.
 */
#include "utils/text/markdown.h"

#include <QRegularExpression>
#include <md4c-html.h>

namespace {

// With the underline flag, single underscores underline text instead of emphasising it.
constexpr unsigned dialect = MD_FLAG_TABLES | MD_FLAG_STRIKETHROUGH | MD_FLAG_PERMISSIVEAUTOLINKS | MD_FLAG_UNDERLINE;

QString render(const QByteArray &markdown)
{
    QByteArray html;
    // md4c hands over the result in pieces. The lambda captures nothing, as it has to pass for a C
    // function pointer, and so gets the target as an argument.
    const auto append = [](const MD_CHAR *text, MD_SIZE size, void *target) {
        static_cast<QByteArray *>(target)->append(text, qsizetype(size));
    };
    md_html(markdown.constData(), MD_SIZE(markdown.size()), append, &html, dialect, MD_HTML_FLAG_SKIP_UTF8_BOM);
    return QString::fromUtf8(html);
}

} // namespace

// The text browser knows no boxes but tables, centres headings in them, and keeps the line break before the end of a
// code block as an empty line.
QString markdownToHtml(const QString &markdown)
{
    // The shortest match keeps two code blocks apart. One line break before the end stays outside
    // the captured text.
    static const QRegularExpression codeBlock(QStringLiteral("<pre><code(?: class=\"[^\"]*\")?>(.*?)\n?</code></pre>"),
                                              QRegularExpression::DotMatchesEverythingOption);
    QString html = render(markdown.toUtf8());
    html.replace(
        QLatin1String("<table>"),
        QLatin1String("<table class=\"grid\" border=\"1\" cellspacing=\"0\" cellpadding=\"5\" style=\""
                      "border-collapse: collapse; border-style: solid; border-color: #909090; margin: 8px 0px;\">"));
    // Matches only headings without an alignment; those that the Markdown aligns carry an
    // attribute and stay as they are.
    html.replace(QLatin1String("<th>"), QLatin1String("<th align=\"left\">"));
    html.replace(codeBlock, QStringLiteral("<table class=\"code\" width=\"100%\" cellpadding=\"8\" "
                                           "style=\"margin: 8px 0px;\"><tr><td><pre>\\1</pre></td></tr></table>"));
    html.replace(QLatin1String("<del>"), QLatin1String("<s>"));
    html.replace(QLatin1String("</del>"), QLatin1String("</s>"));
    return html;
}
