#include "annotate/emojifont.h"

#include <QFontDatabase>
#include <QHash>
#include <QRawFont>
#include <QRegularExpression>

#include <algorithm>

namespace {

// Empty when the system has none.
QString colorFontFamily()
{
    static const QString family = [] {
        const QStringList families = QFontDatabase::families().filter("emoji", Qt::CaseInsensitive);
        const auto found = std::find_if(families.cbegin(), families.cend(), [](const QString &name) {
            return hasOwnColors(QRawFont::fromFont(QFont(name)));
        });
        return found == families.cend() ? QString() : *found;
    }();
    return family;
}

} // namespace

bool hasOwnColors(const QRawFont &font)
{
    static QHash<QString, bool> known;
    const auto found = known.constFind(font.familyName());
    if (found != known.cend())
        return *found;
    const char *colorTables[] = {"CBLC", "COLR", "sbix", "SVG "};
    const bool isColored = std::any_of(std::begin(colorTables), std::end(colorTables),
                                       [&font](const char *table) { return !font.fontTable(table).isEmpty(); });
    known.insert(font.familyName(), isColored);
    return isColored;
}

EmojiFont::EmojiFont(QTextDocument *document) : QSyntaxHighlighter(document)
{
    m_format.setFontFamilies({colorFontFamily()});
}

void EmojiFont::highlightBlock(const QString &text)
{
    // Emoji, characters that are asked to look like one, and what joins several to one
    static const QRegularExpression emoji(
        "(?:[\\x{1F000}-\\x{1F64F}\\x{1F680}-\\x{1F6FF}\\x{1F780}-\\x{1F7FF}\\x{1F900}-\\x{1FBFF}]"
        "|.\\x{FE0F}|[\\x{200D}\\x{20E3}])+",
        QRegularExpression::UseUnicodePropertiesOption);
    if (colorFontFamily().isEmpty())
        return;
    auto matches = emoji.globalMatch(text);
    while (matches.hasNext()) {
        const QRegularExpressionMatch match = matches.next();
        setFormat(int(match.capturedStart()), int(match.capturedLength()), m_format);
    }
}
