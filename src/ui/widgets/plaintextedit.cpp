#include "ui/widgets/plaintextedit.h"

#include <QMimeData>

void PlainTextEdit::insertFromMimeData(const QMimeData *source)
{
    if (!source->formats().isEmpty())
        QPlainTextEdit::insertFromMimeData(source);
}
