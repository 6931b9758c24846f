/*
 * Walks through HTML piece by piece and limits what would make the text engine slow.
 * withMarkupChanged cuts the text into markup and plain text, and tamedHtml passes each piece of
 * markup to a Tamer, which returns it, replaces it or drops it. The Tamer has already gone through
 * the whole text once, because a table has to know at its beginning how many lie within it. It
 * keeps a stack of open elements and running counts, so it serves one document and needs the
 * pieces in their order.
 */
#include "utils/text/htmlmarkup.h"

#include <QHash>
#include <QRegularExpression>
#include <QStringList>
#include <algorithm>

namespace {

constexpr int deepestElement = 200;
// Counts over all tables together, with the gaps in short rows included.
constexpr int mostCells = 50000;
constexpr int mostItems = 6000;
// The limit for the number of style rules times the number of tags.
constexpr qsizetype mostRuleChecks = 10'000'000;

const QString plainBlock = QStringLiteral("<p style=\"margin: 0\">"); // ends where the next one begins

struct Tag
{
    explicit Tag(const QString &markup)
    {
        const auto isNamePart = [](QChar c) { return c.isLetterOrNumber() || c == u':' || c == u'-'; };
        isEnd = markup.startsWith(QLatin1String("</"));
        const auto start = markup.begin() + (isEnd ? 2 : 1);
        // A name must begin with a letter, so comments and a lone "<" get none. "</TD >" becomes
        // the end tag "td".
        const bool hasName = start < markup.end() && start->isLetter();
        const auto end = hasName ? std::find_if_not(start, markup.end(), isNamePart) : start;
        name = QString(start, end - start).toLower();
    }

    QString name; // empty for comments
    bool isEnd = false;
};

bool isCell(const QString &name) { return name == QLatin1String("td") || name == QLatin1String("th"); }

bool isTablePart(const QString &name)
{
    static const QStringList names{"table", "thead", "tbody", "tfoot", "tr", "td", "th"};
    return names.contains(name);
}

// These have no content and no end tag, so they must not go onto the stack of open elements, where
// nothing would take them off.
bool isEmptyElement(const Tag &tag, const QString &markup)
{
    static const QStringList names{"area", "base", "br", "col", "hr", "img", "input", "link", "meta", "wbr"};
    return markup.endsWith(QLatin1String("/>")) || names.contains(tag.name);
}

// Elements that needn't be closed end where the next one of their kind begins, within the same outer one.
struct Siblings
{
    QStringList names;
    QStringList outer;
};
// A new cell ends the open one before it, but the search stops at a table, so a cell around a
// nested table stays open. Other names get empty lists, with which nothing is closed.
Siblings siblingsOf(const QString &name)
{
    static const QStringList cells{"td", "th"};
    static const QStringList groups{"thead", "tbody", "tfoot"};
    static const QStringList terms{"dt", "dd"};
    static const QHash<QString, Siblings> known{
        {"td", {cells, {"table"}}},
        {"th", {cells, {"table"}}},
        {"tr", {{"tr"}, {"table"}}},
        {"thead", {groups, {"table"}}},
        {"tbody", {groups, {"table"}}},
        {"tfoot", {groups, {"table"}}},
        {"li", {{"li"}, {"ul", "ol"}}},
        {"dt", {terms, {"dl"}}},
        {"dd", {terms, {"dl"}}},
        {"p", {{"p"}, {"td", "th", "table", "div", "blockquote", "li", "ul", "ol", "dd", "dl"}}}};
    return known.value(name);
}

int columnsOf(const QString &cell)
{
    static const QRegularExpression span("colspan\\s*=\\s*[\"']?(\\d{1,6})", QRegularExpression::CaseInsensitiveOption);
    // No colspan, or one of 0, counts as one column. At most six digits are read, so the number
    // fits into an int.
    return std::max(1, span.match(cell).captured(1).toInt());
}

// How many tables may lie in one. Each of them doubles the time that the framework takes.
int deepestTable(qsizetype length)
{
    constexpr int always = 5;
    constexpr qsizetype affordable = 600'000;
    int depth = always;
    // For 1000 characters, 1000 * 2^9 = 512,000 is still affordable and 2^10 isn't, so the result
    // is 10. From 18,750 characters on it stays at 5. The minimum length of 1 keeps the loop from
    // running forever on empty text.
    while (std::max<qsizetype>(length, 1) << depth < affordable)
        ++depth;
    return depth;
}

class Tamer
{
public:
    explicit Tamer(const QString &html)
        : m_tagCount(html.count(u'<')), m_deepestTable(deepestTable(html.size())),
          m_tablesInside(countTablesInside(html))
    {
    }

    QString tamed(const QString &markup);

private:
    struct Element
    {
        QString name;
        // Set at the beginning if too many tables lie inside, or later once there are too many
        // cells.
        bool isLeftOut = false; // a table of which only the content stays
        int columns = 0;        // of the row
        int widestRow = 0;
    };

    static QList<int> countTablesInside(const QString &html);
    QString opened(const Tag &tag, const QString &markup);
    QString closed(const Tag &tag, const QString &markup);
    QString tablePart(const Tag &tag, const QString &markup);
    QString countedPart(Element &table, const Tag &tag, const QString &markup);
    bool close(const QStringList &names, const QStringList &outer);
    bool isAffordable(const QString &styleSheet);
    Element *table();

    const qsizetype m_tagCount;
    const int m_deepestTable;
    const QList<int> m_tablesInside; // in the order in which they begin: how many lie in each other
    int m_tableCount = 0;
    int m_cellCount = 0;
    int m_itemCount = 0;
    qsizetype m_ruleCount = 0;
    QList<Element> m_open;
    // Start tags dropped for their depth whose end tags are still to come.
    int m_tooDeep = 0;
};

// Each table that ends raises the one around it to at least its own count plus one: of three
// nested tables the innermost gets 0, the next 1, the outermost 2. The walk only reads, so the
// changed text is thrown away.
QList<int> Tamer::countTablesInside(const QString &html)
{
    QList<int> inside;
    QList<qsizetype> open;
    const auto close = [&] {
        const qsizetype last = open.takeLast();
        if (!open.isEmpty())
            inside[open.constLast()] = std::max(inside[open.constLast()], inside[last] + 1);
    };
    withMarkupChanged(html, [&](const QString &markup) {
        if (!markup.contains(QLatin1String("table"), Qt::CaseInsensitive))
            return QString();
        const Tag tag(markup);
        if (tag.name != QLatin1String("table"))
            return QString();
        if (tag.isEnd && !open.isEmpty()) {
            close();
        } else if (!tag.isEnd) {
            open << inside.size();
            inside << 0;
        }
        return QString();
    });
    // Tables that are never closed count as well.
    while (!open.isEmpty())
        close();
    return inside;
}

QString Tamer::tamed(const QString &markup)
{
    const Tag tag(markup);
    if (tag.name == QLatin1String("style"))
        return isAffordable(markup) ? markup : QString();
    if (tag.name.isEmpty() || isEmptyElement(tag, markup))
        return markup;
    return tag.isEnd ? closed(tag, markup) : opened(tag, markup);
}

bool Tamer::isAffordable(const QString &styleSheet)
{
    // Adds up over all style sheets, dropped ones included. With 10,000 tags, a sheet with 999
    // braces counts as 1000 and just reaches the limit, so a second one is dropped.
    m_ruleCount += 1 + styleSheet.count(u'{');
    return m_ruleCount * m_tagCount <= mostRuleChecks &&
           styleSheet.endsWith(QLatin1String("</style>"), Qt::CaseInsensitive);
}

QString Tamer::opened(const Tag &tag, const QString &markup)
{
    const Siblings siblings = siblingsOf(tag.name);
    // Comes before the depth check, so a long run of unclosed items or cells doesn't pile up as
    // nesting.
    close(siblings.names, siblings.outer);
    const bool isTable = tag.name == QLatin1String("table");
    // Counted before a deep element is dropped, because countTablesInside counts such tables too.
    const int tablesInside = isTable ? m_tablesInside.value(m_tableCount++) : 0;
    if (m_open.size() >= deepestElement) {
        ++m_tooDeep;
        return {};
    }
    // Leaves out the outer tables and keeps the inner ones: with a limit of 5, a table with five
    // levels inside goes and one with four stays.
    m_open.append({tag.name, tablesInside >= m_deepestTable});
    if (isTablePart(tag.name))
        return tablePart(tag, markup);
    const bool isItem = tag.name == QLatin1String("li");
    return isItem && ++m_itemCount > mostItems ? plainBlock : markup;
}

QString Tamer::closed(const Tag &tag, const QString &markup)
{
    // While dropped elements are open, an end tag is taken as theirs, whatever its name.
    if (m_tooDeep > 0) {
        --m_tooDeep;
        return {};
    }
    // Has to come before close, which takes the table off the stack that tablePart looks at.
    const QString part = isTablePart(tag.name) ? tablePart(tag, markup) : markup;
    const bool isInCell = tag.name != QLatin1String("table");
    // Inside a table, an end tag can't close anything that was opened outside it; only the end of
    // a table may reach further. An end tag that closes nothing is dropped.
    const bool isOpen = close({tag.name}, isInCell ? QStringList{"table"} : QStringList());
    return isOpen ? part : QString();
}

// False when none of them is open.
bool Tamer::close(const QStringList &names, const QStringList &outer)
{
    for (qsizetype i = m_open.size() - 1; i >= 0 && !names.isEmpty() && !outer.contains(m_open.at(i).name); --i) {
        if (names.contains(m_open.at(i).name)) {
            // Everything opened inside the element ends with it.
            m_open.resize(i);
            return true;
        }
    }
    return false;
}

// The innermost open table. The pointer refers into m_open and holds only until that list changes.
Tamer::Element *Tamer::table()
{
    const auto isTable = [](const Element &element) { return element.name == QLatin1String("table"); };
    const auto found = std::find_if(m_open.rbegin(), m_open.rend(), isTable);
    return found == m_open.rend() ? nullptr : &*found;
}

QString Tamer::tablePart(const Tag &tag, const QString &markup)
{
    Element *const table = this->table();
    if (!table)
        return markup;
    // Each cell of a table that is left out becomes a paragraph of its own, and its other tags
    // vanish.
    if (table->isLeftOut)
        return isCell(tag.name) && !tag.isEnd ? plainBlock : QString();
    return tag.isEnd ? markup : countedPart(*table, tag, markup);
}

// All rows have room for as many cells as the widest one.
QString Tamer::countedPart(Element &table, const Tag &tag, const QString &markup)
{
    if (tag.name == QLatin1String("tr")) {
        // Fills up the row that has just ended: after a row of five cells, one of two adds three
        // more.
        m_cellCount += std::max(0, table.widestRow - table.columns);
        table.columns = 0;
    } else if (isCell(tag.name)) {
        const int columns = columnsOf(markup);
        table.columns += columns;
        table.widestRow = std::max(table.widestRow, table.columns);
        m_cellCount += columns;
    }
    table.isLeftOut = m_cellCount > mostCells;
    // The table has already begun in the result, so it is closed here; its own end tag is dropped
    // later.
    return table.isLeftOut ? QStringLiteral("</table>") + plainBlock : markup;
}

} // namespace

qsizetype endOfMarkup(const QString &html, qsizetype start)
{
    const auto isAt = [text = QStringView(html).sliced(start)](const char *name) {
        return text.startsWith(QLatin1String(name), Qt::CaseInsensitive);
    };
    const QLatin1String end(isAt("<!--") ? "-->" : isAt("<style") ? "</style>" : ">");
    const qsizetype place = html.indexOf(end, start, Qt::CaseInsensitive);
    // Markup that never ends reaches to the end of the text.
    return place < 0 ? html.size() : place + end.size();
}

QString withMarkupChanged(const QString &html, const std::function<QString(const QString &markup)> &change)
{
    QString result;
    for (qsizetype end = 0; end < html.size();) {
        const qsizetype found = html.indexOf(u'<', end);
        const qsizetype start = found < 0 ? html.size() : found;
        result += QStringView(html).sliced(end, start - end);
        end = start;
        if (start < html.size()) {
            end = endOfMarkup(html, start);
            // The replacement goes straight to the result and isn't searched for markup again.
            result += change(html.sliced(start, end - start));
        }
    }
    return result;
}

QString tamedHtml(const QString &html)
{
    Tamer tamer(html);
    return withMarkupChanged(html, [&tamer](const QString &markup) { return tamer.tamed(markup); });
}
