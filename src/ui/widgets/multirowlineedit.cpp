#include "ui/widgets/multirowlineedit.h"

#include <QKeyEvent>
#include <QMimeData>
#include <QTextBlock>
#include <QTextLayout>
#include <QtMath>

MultiRowLineEdit::MultiRowLineEdit(QWidget *parent) : PlainTextEdit(parent)
{
    setWordWrapMode(QTextOption::WrapAnywhere);
    connect(this, &QPlainTextEdit::textChanged, this, &MultiRowLineEdit::keepOnlyFirstBlock);
    connect(this, &QPlainTextEdit::textChanged, this, &MultiRowLineEdit::updateHeight);
}

void MultiRowLineEdit::keepOnlyFirstBlock()
{
    const QString text = toPlainText();
    const qsizetype end = text.indexOf(u'\n');
    if (end >= 0)
        setPlainText(text.left(end));
}

void MultiRowLineEdit::updateHeight()
{
    const QTextLayout *layout = document()->firstBlock().layout();
    const int rows = maxRows > 0 ? qMin(maxRows, layout->lineCount()) : layout->lineCount();
    const QMargins margins = contentsMargins();
    double needed = 2 * (document()->documentMargin() + frameWidth()) + margins.top() + margins.bottom();
    for (int i = 0; i < rows; ++i)
        needed += qCeil(layout->lineAt(i).height());
    if (int(needed) > height())
        setFixedHeight(int(needed));
}

void MultiRowLineEdit::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        event->accept();
    else
        QPlainTextEdit::keyPressEvent(event);
}

void MultiRowLineEdit::resizeEvent(QResizeEvent *event)
{
    QPlainTextEdit::resizeEvent(event);
    updateHeight();
}

void MultiRowLineEdit::insertFromMimeData(const QMimeData *source)
{
    const qsizetype end = source->text().indexOf(u'\n');
    if (end < 0) {
        PlainTextEdit::insertFromMimeData(source);
        return;
    }
    QMimeData firstLine;
    firstLine.setText(source->text().left(end));
    PlainTextEdit::insertFromMimeData(&firstLine);
}
