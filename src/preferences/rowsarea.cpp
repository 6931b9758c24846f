#include "preferences/rowsarea.h"

#include <QAbstractSpinBox>
#include <QBoxLayout>
#include <QComboBox>
#include <QEvent>
#include <QScrollBar>

RowsArea::RowsArea(QWidget *page)
{
    auto *layout = qobject_cast<QBoxLayout *>(page->layout());
    auto *rows = new QWidget;
    rows->setLayout(layout); // the widgets go along
    layout->setContentsMargins(0, 0, 0, 0);

    auto *pageLayout = new QVBoxLayout(page);
    pageLayout->addWidget(this);
    if (QLayout *buttons = layout->itemAt(layout->count() - 1)->layout()) {
        layout->takeAt(layout->count() - 1);
        pageLayout->addLayout(buttons);
    }

    setWidget(rows);
    setWidgetResizable(true);
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    viewport()->setAutoFillBackground(false);
    rows->setAutoFillBackground(false);

    const QList<QWidget *> widgets = rows->findChildren<QWidget *>();
    for (QWidget *widget : widgets) {
        if (qobject_cast<QComboBox *>(widget) || qobject_cast<QAbstractSpinBox *>(widget)) {
            widget->setFocusPolicy(Qt::StrongFocus);
            widget->installEventFilter(this);
        }
    }
}

QSize RowsArea::sizeHint() const
{
    return {widget()->sizeHint().width() + verticalScrollBar()->sizeHint().width(),
            widget()->minimumSizeHint().height()};
}

bool RowsArea::eventFilter(QObject *watched, QEvent *event)
{
    const auto *box = qobject_cast<QWidget *>(watched);
    if (event->type() == QEvent::Wheel && box != widget() && !box->hasFocus()) {
        event->ignore();
        return true;
    }
    return QScrollArea::eventFilter(watched, event);
}

bool RowsArea::viewportEvent(QEvent *event)
{
    if (event->type() == QEvent::LayoutRequest)
        updateGeometry();
    return QScrollArea::viewportEvent(event);
}
