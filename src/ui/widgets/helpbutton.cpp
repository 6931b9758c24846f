#include "ui/widgets/helpbutton.h"

#include "ui/icons/icons.h"

#include <QAbstractButton>
#include <QToolTip>

void setupHelpButton(QAbstractButton *button, const QIcon &icon)
{
    constexpr int tipOffset = 14;
    setButtonIcon(button, icon.isNull() ? icons::hint() : icon);
    button->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Ignored);
    button->setMinimumSize(button->iconSize());
    button->setStyleSheet(QStringLiteral("QAbstractButton {border: none; background: transparent;}"));
    QObject::connect(button, &QAbstractButton::clicked, button, [button] {
        const QPoint corner = button->mapToGlobal(QPoint(button->width() - 1, 0));
        QToolTip::showText(corner - QPoint(0, tipOffset), button->toolTip(), button, button->rect());
    });
}
