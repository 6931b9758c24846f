/*
 * Small helpers for text: measuring a layout, matching wildcards, translating key names and
 * hashing. They share no state and don't depend on each other.
 */
#include "utils/text/texthelpers.h"

#include <QCoreApplication>
#include <QRegularExpression>
#include <QTextLayout>

#include <algorithm>

QRectF layoutTextSize(QTextLayout &layout)
{
    layout.setCacheEnabled(true);
    layout.beginLayout();
    // No line is given a width, so long text isn't wrapped. The loop ends when no text is left for
    // another line.
    while (layout.createLine().isValid())
        ;
    layout.endLayout();

    double width = 0;
    double height = 0;
    for (int i = 0; i < layout.lineCount(); ++i) {
        QTextLine line = layout.lineAt(i);
        // Stacks the lines, so the layout can be drawn as it is: three lines of height 20 begin at
        // 0, 20 and 40 and give a height of 60.
        line.setPosition({0, height});
        height += line.height();
        width = qMax(width, line.naturalTextWidth());
    }
    return {0, 0, width, height};
}

bool matchesAnyWildcard(const QString &text, const QStringList &patterns, Qt::CaseSensitivity sensitivity)
{
    return !text.isEmpty() && std::any_of(patterns.begin(), patterns.end(), [&](const QString &pattern) {
        // The pattern may match anywhere in the text, so "fire" also finds "firefox". Empty text
        // matches nothing, not even "*".
        return QRegularExpression::fromWildcard(pattern, sensitivity, QRegularExpression::UnanchoredWildcardConversion)
            .match(text)
            .hasMatch();
    });
}

// The framework shows the same names. Its own translations aren't always what stands on the keys.
QString localizedKeys(QString keys)
{
    static constexpr const char *names[] = {
        QT_TRANSLATE_NOOP("QShortcut", "Ctrl"),  QT_TRANSLATE_NOOP("QShortcut", "Shift"),
        QT_TRANSLATE_NOOP("QShortcut", "Alt"),   QT_TRANSLATE_NOOP("QShortcut", "Meta"),
        QT_TRANSLATE_NOOP("QShortcut", "Space"), QT_TRANSLATE_NOOP("QShortcut", "Del"),
        QT_TRANSLATE_NOOP("QShortcut", "Esc"),
    };
    // Replaces the names wherever they stand in the text. One without a translation stays in
    // English.
    for (const char *name : names)
        keys.replace(QLatin1String(name), QCoreApplication::translate("QShortcut", name));
    return keys;
}

QByteArray hashOfByteArrays(const QList<QByteArray> &parts, QCryptographicHash::Algorithm algorithm)
{
    // The parts are hashed as if joined: "ab" and "c" give the same as "abc".
    QCryptographicHash hash(algorithm);
    for (const QByteArray &part : parts)
        hash.addData(part);
    return hash.result();
}
