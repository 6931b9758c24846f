/*
 * Splits an INI text into lines that know their section and name, changes single entries among
 * them and joins the rest back byte for byte. The constructor cuts with readLine, which follows
 * quotes and escapes over line ends; put, append and remove then match entries by name and
 * section. The entries to put or remove come as an IniText too, so both sides are parsed by the
 * same rules.
 */
#include "settings/initext.h"

#include <algorithm>

namespace {

const QByteArray byteOrderMark = "\xef\xbb\xbf";

// Leaves the section empty for [General], whatever its letter case, so that its entries match
// those standing before the first header.
QByteArray sectionOf(const QByteArray &header)
{
    const QByteArray name = header.mid(1, header.indexOf(']') - 1).trimmed();
    return name.compare("general", Qt::CaseInsensitive) == 0 ? QByteArray() : name;
}

QByteArray withLineEnd(const QByteArray &line) { return line.isEmpty() || line.endsWith('\n') ? line : line + '\n'; }

} // namespace

bool IniText::Line::isHeader() const { return text.trimmed().startsWith('['); }

IniText::IniText(const QByteArray &text)
{
    QByteArray section;
    qsizetype position = text.startsWith(byteOrderMark) ? byteOrderMark.size() : 0;
    if (position > 0)
        m_lines.append({byteOrderMark});
    while (position < text.size()) {
        Line line = readLine(text, position);
        position += line.text.size();
        if (line.isHeader()) {
            section = sectionOf(line.text.trimmed());
            // A header such as [a=b] has an equals sign too and would otherwise pass for an entry.
            line.name.clear();
        }
        line.section = section;
        m_lines.append(line);
        // Only the last line can reach the end of the text while open, so its state is the one
        // that stays.
        m_isOpen = line.isOpen;
    }
}

IniText::Line IniText::readLine(const QByteArray &text, qsizetype start)
{
    bool isQuoted = false;
    bool isComment = false;
    qsizetype equals = -1;
    qsizetype comment = -1;
    bool isEscaped = false; // the last character
    qsizetype end = start;
    for (; end < text.size() && (isQuoted || text.at(end) != '\n'); ++end) {
        const char character = text.at(end);
        if (isComment)
            continue;
        isEscaped = character == '\\';
        if (isEscaped) {
            // The character behind a backslash is skipped: an escaped quote doesn't close the
            // text, and an escaped line end, \r\n included, carries the entry on.
            end += text.mid(end + 1, 2) == "\r\n" ? 2 : 1;
        } else if (character == '"') {
            isQuoted = !isQuoted;
        } else if (character == '=' && !isQuoted && equals < 0) {
            equals = end;
        } else if (character == ';' && !isQuoted) {
            isComment = true;
            comment = end;
        }
    }
    Line line;
    line.text = text.mid(start, end + 1 - start);
    if (equals >= 0)
        line.name = text.mid(start, equals - start).trimmed();
    // The end may lie one past the size when a backslash is the last character, hence no test for
    // equality.
    line.isOpen = end >= text.size() && (isQuoted || isEscaped);
    line.isCut = !line.name.isEmpty() && comment >= 0;
    return line;
}

void IniText::put(const IniText &entries)
{
    for (const Line &entry : entries.m_lines) {
        if (entry.name.isEmpty())
            continue;
        const auto isSame = [&](const Line &line) { return line.isSameEntry(entry); };
        const auto place = std::find_if(m_lines.begin(), m_lines.end(), isSame);
        if (place == m_lines.end()) {
            append(entry);
            continue;
        }
        *place = entry;
        m_lines.erase(std::remove_if(place + 1, m_lines.end(), isSame), m_lines.end()); // the last one would count
    }
}

void IniText::append(const Line &entry)
{
    if (!m_lines.isEmpty())
        m_lines.last().text = withLineEnd(m_lines.last().text);
    // The search runs from the end and skips blank lines: with [a], x=1, a blank line and [b], a
    // new entry of a goes right behind x=1, as base() points one further.
    const auto last = std::find_if(m_lines.rbegin(), m_lines.rend(), [&](const Line &line) {
        return line.section == entry.section && !line.isBlank() && line.text != byteOrderMark;
    });
    if (last != m_lines.rend()) {
        m_lines.insert(last.base(), entry);
        return;
    }
    const QByteArray header = '[' + (entry.section.isEmpty() ? QByteArray("General") : entry.section) + "]\n";
    // The blank line gets the section above it, so that removeEmptySection takes it away with that
    // one.
    if (!m_lines.isEmpty() && !m_lines.constLast().isBlank())
        m_lines.append({"\n", m_lines.constLast().section});
    m_lines.append({header, entry.section});
    m_lines.append(entry);
}

void IniText::remove(const IniText &entries)
{
    for (const Line &entry : entries.m_lines) {
        if (m_lines.removeIf([&](const Line &line) { return line.isSameEntry(entry); }) > 0)
            removeEmptySection(entry.section);
    }
}

void IniText::removeEmptySection(const QByteArray &section)
{
    // A comment is neither header nor blank, so it keeps its section from being removed.
    const auto isEmptyPart = [&](const Line &line) {
        return line.section == section && (line.isHeader() || line.isBlank());
    };
    const bool isEmpty = std::all_of(m_lines.begin(), m_lines.end(),
                                     [&](const Line &line) { return line.section != section || isEmptyPart(line); });
    if (isEmpty)
        m_lines.removeIf(isEmptyPart);
}

QByteArray IniText::text() const
{
    QByteArray text;
    for (const Line &line : m_lines)
        text += line.text;
    return text;
}

bool IniText::hasCutEntry(const IniText &entries) const
{
    return std::any_of(m_lines.begin(), m_lines.end(), [&](const Line &line) {
        return line.isCut && std::any_of(entries.m_lines.begin(), entries.m_lines.end(),
                                         [&](const Line &entry) { return line.isSameEntry(entry); });
    });
}
