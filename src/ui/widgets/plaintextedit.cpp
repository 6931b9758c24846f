#include "ui/widgets/plaintextedit.h"

#include <QMimeData>

void PlainTextEdit::insertPasted(const QString &text)
{
    QMimeData data;
    data.setText(text);
    insertFromMimeData(&data);
}

void PlainTextEdit::insertFromMimeData(const QMimeData *source)
{
    if (!source->formats().isEmpty())
        QPlainTextEdit::insertFromMimeData(source);
}
