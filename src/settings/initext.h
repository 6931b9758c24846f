#pragma once

#include <QByteArray>
#include <QList>

// The text of an INI file, for changing some entries and leaving every other line as somebody typed it.
class IniText
{
public:
    explicit IniText(const QByteArray &text);

    void put(const IniText &entries);    // each takes the place of the one with its name, or comes last in its section
    void remove(const IniText &entries); // those with these names, and sections that are empty then
    QByteArray text() const;
    bool endsInsideOfEntry() const { return m_isOpen; } // what comes behind would belong to it
    bool hasCutEntry(const IniText &entries) const;     // one with such a name has text behind a semicolon

private:
    // What the framework takes for one line: text in quotes may go on behind a line end.
    struct Line
    {
        QByteArray text;
        QByteArray section; // the one in which it stands; empty: none or [General]
        QByteArray name;    // empty: no entry
        bool isCut = false;
        bool isOpen = false;

        bool isHeader() const;
        bool isBlank() const { return text.trimmed().isEmpty(); }
        bool isSameEntry(const Line &other) const
        {
            return !name.isEmpty() && name == other.name && section == other.section;
        }
    };

    static Line readLine(const QByteArray &text, qsizetype start);
    void append(const Line &entry);
    void removeEmptySection(const QByteArray &section);

    QList<Line> m_lines;
    bool m_isOpen = false;
};
