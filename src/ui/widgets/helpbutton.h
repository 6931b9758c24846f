#pragma once

#include <QIcon>

class QAbstractButton;

// Makes a small button that shows its own tool tip when it is clicked. Without an icon it gets the hint icon.
void setupHelpButton(QAbstractButton *button, const QIcon &icon = {});
