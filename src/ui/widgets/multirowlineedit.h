#pragma once

#include "ui/widgets/plaintextedit.h"

// A single-line text field whose long line wraps onto several rows; it grows with them.
class MultiRowLineEdit : public PlainTextEdit
{
    Q_OBJECT

public:
    explicit MultiRowLineEdit(QWidget *parent = nullptr);

    int maxRows = -1; // no limit

public slots:
    void keepOnlyFirstBlock();
    void updateHeight();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void insertFromMimeData(const QMimeData *source) override;
};
