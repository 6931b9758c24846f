#include "preferences/optionsdialog.h"

void OptionsDialog::initGlobalHotkeyOptions() {}

void OptionsDialog::initLocalHotkeyOptions() {}

void OptionsDialog::showAddHotkeyDialog() {}

void OptionsDialog::addCommand(const QString &, const QString &, const QString &) {}

void OptionsDialog::showAddOutputCommmandDialog() {}

void OptionsDialog::addOutputCommand(const QString &, const QString &) {}

void OptionsDialog::showKeyBindings() {}
