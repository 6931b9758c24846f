#pragma once

#include <QColor>
#include <QFont>
#include <QString>

#include <functional>

class QObject;
class QWidget;

// Lets the user choose a colour; invalid when cancelled. With a context every change
// is reported while the dialog is open. A valid custom colour is offered in the dialog.
QColor getColorFromDialog(const QColor &initial, QWidget *parent, const QString &title, bool showAlpha,
                          const QColor &custom, QObject *context, const std::function<void(const QColor &)> &onChange);

// Lets the user choose a font; the initial one when cancelled.
QFont getFontFromDialog(const QFont &initial, QWidget *parent, const QString &title, bool *accepted = nullptr);
