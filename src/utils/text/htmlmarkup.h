#pragma once

#include <QString>
#include <functional>

// HTML that any page may have written

// Where the tag, the comment or the style sheet ends that begins there
qsizetype endOfMarkup(const QString &html, qsizetype start);

// Puts other markup in the place of each tag, comment and style sheet. The text between them stays as it is.
QString withMarkupChanged(const QString &html, const std::function<QString(const QString &markup)> &change);

// The same text without what keeps the text engine busy for minutes: it takes twice as long for each table around
// another one, and goes through all open elements, style rules and former list items at each further one.
QString tamedHtml(const QString &html);
