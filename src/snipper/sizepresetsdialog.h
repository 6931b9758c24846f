#pragma once

#include <QDialog>

#include <memory>

namespace Ui {
class textinputdialog;
}

// Edits the stored sizes and areas as text, one a line.
class SizePresetsDialog : public QDialog
{
    Q_OBJECT

public:
    explicit SizePresetsDialog(QWidget *parent = nullptr);
    ~SizePresetsDialog() override;

private slots:
    void applyText();

private:
    std::unique_ptr<Ui::textinputdialog> m_ui;
};
