#pragma once

#include <QScrollArea>

// Holds the rows of a page and asks for the height that they need. With less they are scrolled, by the wheel too:
// a box takes the wheel only while it has the focus. Owned by the page.
class RowsArea : public QScrollArea
{
public:
    explicit RowsArea(QWidget *page); // takes over the layout of the page, except a last row of buttons

    QSize sizeHint() const override;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;
    bool viewportEvent(QEvent *event) override;
};
