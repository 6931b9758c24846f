#pragma once

#include <QPlainTextEdit>

// A text field that can also be pasted into while the clipboard is empty. Qt's own crashes then.
class PlainTextEdit : public QPlainTextEdit
{
    Q_OBJECT

public:
    using QPlainTextEdit::QPlainTextEdit;

    void insertPasted(const QString &text);

protected:
    void insertFromMimeData(const QMimeData *source) override;
};
