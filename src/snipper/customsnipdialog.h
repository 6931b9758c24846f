#pragma once

#include "settings/presetregion.h"

#include <QDialog>
#include <QPoint>
#include <QSize>
#include <QVariant>

#include <memory>
#include <optional>

class QMenu;
class QTimer;
namespace Ui {
class customsnipdialog;
}

struct CustomSnipArgs
{
    enum FocusField : int { NoField = 0, TopLeftField = 1, SizeField = 2, DelayField = 3 };

    bool topLeftEnabled = false;
    bool sizeEnabled = false;
    bool delayEnabled = false;
    QPoint topLeft;
    QSize size;
    double delay = 0.0; // seconds
    int focusField = NoField;

    PresetRegion toPresetRegion() const;
};

QVariantList customSnipArgsToVariantList(const CustomSnipArgs &args);

// Asks for the place, the size and the delay of a snip. The capture window also uses it for the size of its area.
class CustomSnipDialog : public QDialog
{
    Q_OBJECT

public:
    explicit CustomSnipDialog(QWidget *parent = nullptr);
    ~CustomSnipDialog() override;

    void loadArgs(); // the last input
    void setDelayRange(double min, double max);
    void hideDelayRow();
    void setSizeAndTopLeft(const QSize &size, const std::optional<QPoint> &topLeft = {});
    void setMaximumSnipSize(const QSize &max);
    CustomSnipArgs args() const { return m_args; } // once accepted

public slots:
    void addToPreset();
    void editPresetSizes();
    void updatePresetMenu();
    void updateOkButton();
    void updateResult();
    void updateFocus();

private:
    void applyPreset(const PresetRegion &region);

    std::unique_ptr<Ui::customsnipdialog> m_ui;
    QMenu *m_presetMenu;
    QTimer *m_focusTimer;
    CustomSnipArgs m_args;
};
