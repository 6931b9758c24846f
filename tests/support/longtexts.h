#pragma once

#include <QTranslator>

// Makes all translated texts a third longer, as many languages are.
class LongTexts : public QTranslator
{
public:
    bool isEmpty() const override { return false; }
    QString translate(const char *, const char *source, const char *, int) const override
    {
        const QString text = QString::fromUtf8(source);
        return text.startsWith('<') ? text : text + text.right((text.size() + 2) / 3);
    }
};
