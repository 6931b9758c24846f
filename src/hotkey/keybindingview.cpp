#include "hotkey/keybindingview.h"

#include "hotkey/keybindingmodel.h"
#include "platform/clipboard/clipboard.h"
#include "settings/globals.h"

#include <QHeaderView>
#include <QPainter>
#include <QScrollBar>

KeyBindingView::KeyBindingView(QWidget *parent) : QTableView(parent)
{
    setFocusPolicy(Qt::NoFocus);
    setSizeAdjustPolicy(AdjustToContents);
    setEditTriggers(NoEditTriggers);
    setAlternatingRowColors(true);
    setSelectionMode(NoSelection);
    setSelectionBehavior(SelectRows);
    setTextElideMode(Qt::ElideNone);
    verticalHeader()->setSectionResizeMode(QHeaderView::ResizeToContents);
    verticalHeader()->hide();
    horizontalHeader()->hide();
    setStyleSheet(QStringLiteral("QTableView::item { border: none; padding: 2px %1px; }").arg(scaled(6)));
    retranslateUi();
}

void KeyBindingView::retranslateUi()
{
    delete model();
    setModel(new KeybindingModel(this));
    resizeColumnsToContents();

    // A heading may reach into the column of the explanations.
    for (int row = 0; row < model()->rowCount(); ++row) {
        if (model()->index(row, 1).data().toString().isEmpty())
            setSpan(row, 0, 1, 2);
    }
}

int KeyBindingView::preferredWidth() const
{
    return horizontalHeader()->length() + 2 * frameWidth() + verticalScrollBar()->sizeHint().width();
}

void KeyBindingView::copy()
{
    const QSize formerSize = size();
    const Qt::ScrollBarPolicy formerPolicy = verticalScrollBarPolicy();
    const int formerPosition = verticalScrollBar()->sliderPosition();
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    resize(QSize(horizontalHeader()->length(), verticalHeader()->length()) + 2 * QSize(frameWidth(), frameWidth()));

    const QSizeF pixels = QSizeF(size()) * appDevicePixelRatio;
    QPixmap picture(pixels.toSize());
    picture.setDevicePixelRatio(appDevicePixelRatio);
    picture.fill(Qt::transparent);
    render(&picture, {}, {}, DrawWindowBackground | DrawChildren);
    Clipboard::instance()->setImage(picture.toImage(), {});

    resize(formerSize);
    setVerticalScrollBarPolicy(formerPolicy);
    verticalScrollBar()->setSliderPosition(formerPosition);
}
