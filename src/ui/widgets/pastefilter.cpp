#include "ui/widgets/pastefilter.h"

#include "platform/clipboard/clipboard.h"
#include "ui/widgets/plaintextedit.h"

#include <QAbstractSpinBox>
#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPointer>

namespace {

// These take the keys for the field in them.
QLineEdit *lineEditOf(QObject *widget)
{
    const bool isAround = qobject_cast<QAbstractSpinBox *>(widget) || qobject_cast<QComboBox *>(widget);
    return isAround ? widget->findChild<QLineEdit *>() : qobject_cast<QLineEdit *>(widget);
}

} // namespace

bool PasteFilter::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::KeyPress || !static_cast<QKeyEvent *>(event)->matches(QKeySequence::Paste))
        return false;
    const QPointer<QLineEdit> line = lineEditOf(watched);
    const QPointer<PlainTextEdit> edit = qobject_cast<PlainTextEdit *>(watched);
    if (!(line && !line->isReadOnly()) && !(edit && !edit->isReadOnly()))
        return false;
    event->accept();
    const QString text = Clipboard::instance()->text();
    if (text.isEmpty())
        return true;
    if (line)
        line->insert(text);
    else if (edit)
        edit->insertPasted(text);
    return true;
}
