/*
 * Lets the user enter a corner, a size and a delay, each switched on by its own checkbox.
 * updateResult() copies the widgets to m_args and stores them as a list, which loadArgs() reads
 * back by position. A timer meanwhile records which group has the focus, so that loadArgs() can
 * restore it. The preset menu is rebuilt from the stored regions; choosing an entry fills the
 * fields, and the current input can be added as a new one.
 */
#include "snipper/customsnipdialog.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/sizepresetsdialog.h"
#include "ui/windows/placement.h"
#include "ui_customsnipdialog.h"
#include "utils/images/appicon.h"

#include <QMenu>
#include <QPointer>
#include <QTimer>

namespace {

// Coordinates may be negative, as screens to the left of or above the primary one have such
// positions.
constexpr int largestCoordinate = 50000;
constexpr int focusInterval = 50; // ms

// With everything selected, typing replaces the old number.
void focusValue(QAbstractSpinBox *box)
{
    box->setFocus();
    box->selectAll();
}

} // namespace

// A part that is switched off stays an empty optional, whatever its fields contain.
PresetRegion CustomSnipArgs::toPresetRegion() const
{
    PresetRegion region;
    if (topLeftEnabled)
        region.topLeft = topLeft;
    if (sizeEnabled)
        region.size = size;
    return region;
}

// The order is the storage format: loadArgs() reads the same positions. It ignores a list of
// another length, but a mere swap of entries would make it misread stored lists.
QVariantList customSnipArgsToVariantList(const CustomSnipArgs &args)
{
    return {args.topLeftEnabled, args.topLeft, args.sizeEnabled, args.size,
            args.delayEnabled,   args.delay,   args.focusField};
}

CustomSnipDialog::CustomSnipDialog(QWidget *parent)
    : QDialog(parent, Qt::Tool | Qt::MSWindowsFixedSizeDialogHint | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint |
                          Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint),
      m_ui(std::make_unique<Ui::customsnipdialog>()), m_presetMenu(new QMenu(this)), m_focusTimer(new QTimer(this))
{
    m_ui->setupUi(this);
    setWindowIcon(appIconEx());
    for (QSpinBox *box : {m_ui->sb_left, m_ui->sb_top})
        box->setRange(-largestCoordinate, largestCoordinate);
    // An empty QSize is -1 x -1, which selects the fallback limit for both sides.
    setMaximumSnipSize({});
    m_ui->dsb_delay->setDecimals(1);
    m_ui->dsb_delay->setSingleStep(0.5);
    for (const QCheckBox *box : {m_ui->cb_topleft, m_ui->cb_size, m_ui->cb_delay})
        connect(box, &QCheckBox::toggled, this, &CustomSnipDialog::updateOkButton);
    connect(m_ui->okButton, &QPushButton::clicked, this, &CustomSnipDialog::updateResult);
    updateOkButton();
    m_ui->pb_preset->setMenu(m_presetMenu);
    updatePresetMenu();
    connect(m_focusTimer, &QTimer::timeout, this, &CustomSnipDialog::updateFocus);
    // Polling covers the focus moving between any of the fields without a filter on each.
    m_focusTimer->start(focusInterval);
    adjustSize();
}

CustomSnipDialog::~CustomSnipDialog() = default;

void CustomSnipDialog::loadArgs()
{
    const QVariantList values = Settings::instance()->value(keys::snipCustomSnipArgs).toList();
    // A missing list or one of another length is ignored as a whole, and the fields keep their
    // values.
    if (values.size() != customSnipArgsToVariantList({}).size())
        return;
    const QPoint topLeft = values.at(1).toPoint();
    const QSize size = values.at(3).toSize();
    m_ui->cb_topleft->setChecked(values.at(0).toBool());
    m_ui->sb_left->setValue(topLeft.x());
    m_ui->sb_top->setValue(topLeft.y());
    m_ui->cb_size->setChecked(values.at(2).toBool());
    m_ui->sb_width->setValue(size.width());
    m_ui->sb_height->setValue(size.height());
    m_ui->cb_delay->setChecked(values.at(4).toBool());
    m_ui->dsb_delay->setValue(values.at(5).toDouble());

    // The focus goes to the remembered group if that is switched on; otherwise it is left where it
    // is.
    m_args.focusField = values.at(6).toInt();
    if (m_args.focusField == CustomSnipArgs::TopLeftField && m_ui->cb_topleft->isChecked())
        focusValue(m_ui->sb_left);
    else if (m_args.focusField == CustomSnipArgs::SizeField && m_ui->cb_size->isChecked())
        focusValue(m_ui->sb_width);
    else if (m_args.focusField == CustomSnipArgs::DelayField && m_ui->cb_delay->isChecked())
        focusValue(m_ui->dsb_delay);
}

// The spin box clamps its value to the range, so a range set after loadArgs() can change the
// loaded delay. With 0.5 and 60 the label reads "s (0.5-60.0)" in an English locale.
void CustomSnipDialog::setDelayRange(double min, double max)
{
    m_ui->dsb_delay->setRange(min, max);
    m_ui->lb_delayRange->setText(QStringLiteral("%1 (%L2-%L3)").arg(tr("s")).arg(min, 0, 'f', 1).arg(max, 0, 'f', 1));
}

void CustomSnipDialog::hideDelayRow()
{
    for (QWidget *widget : std::initializer_list<QWidget *>{m_ui->cb_delay, m_ui->dsb_delay, m_ui->lb_delayRange})
        widget->hide();
    layout()->activate(); // drops the old minimum size
    adjustSize();
}

// The size is switched on and ready for typing. The corner is filled in but left switched off, so
// it has no effect until the user ticks it.
void CustomSnipDialog::setSizeAndTopLeft(const QSize &size, const std::optional<QPoint> &topLeft)
{
    m_ui->cb_size->setChecked(true);
    m_ui->sb_width->setValue(size.width());
    m_ui->sb_height->setValue(size.height());
    focusValue(m_ui->sb_width);
    m_ui->cb_topleft->setChecked(false);
    if (topLeft) {
        m_ui->sb_left->setValue(topLeft->x());
        m_ui->sb_top->setValue(topLeft->y());
    }
}

// Each side is handled by itself: 1920 x 0 gives widths from 1 to 1920 and heights from 1 to
// 50000. Values already entered are clamped to the new range.
void CustomSnipDialog::setMaximumSnipSize(const QSize &max)
{
    m_ui->sb_width->setRange(1, max.width() > 0 ? max.width() : largestCoordinate);
    m_ui->sb_height->setRange(1, max.height() > 0 ? max.height() : largestCoordinate);
}

// Without a ticked group there is nothing to accept, so Enter then goes to the cancel button.
void CustomSnipDialog::updateOkButton()
{
    const bool hasInput = m_ui->cb_topleft->isChecked() || m_ui->cb_size->isChecked() || m_ui->cb_delay->isChecked();
    m_ui->okButton->setEnabled(hasInput);
    m_ui->okButton->setDefault(hasInput);
    m_ui->cancelButton->setDefault(!hasInput);
}

// The values of groups that are switched off are stored too, so they are filled in again next
// time; the flags tell which ones count.
void CustomSnipDialog::updateResult()
{
    m_args.topLeftEnabled = m_ui->cb_topleft->isChecked();
    m_args.topLeft = QPoint(m_ui->sb_left->value(), m_ui->sb_top->value());
    m_args.sizeEnabled = m_ui->cb_size->isChecked();
    m_args.size = QSize(m_ui->sb_width->value(), m_ui->sb_height->value());
    m_args.delayEnabled = m_ui->cb_delay->isChecked();
    m_args.delay = m_ui->dsb_delay->value();
    Settings::instance()->setValue(keys::snipCustomSnipArgs, customSnipArgsToVariantList(m_args));
}

// The group of fields that has the focus gets it back when the dialog opens again.
void CustomSnipDialog::updateFocus()
{
    // A group counts while its box is ticked. When the focus moves to a button such as OK, no
    // branch below matches and the last group stays recorded.
    const auto hasFocusIn = [](const QCheckBox *box, std::initializer_list<const QWidget *> fields) {
        return box->isChecked() &&
               (box->hasFocus() ||
                std::any_of(fields.begin(), fields.end(), [](const QWidget *field) { return field->hasFocus(); }));
    };
    if (hasFocusIn(m_ui->cb_topleft, {m_ui->sb_left, m_ui->sb_top}))
        m_args.focusField = CustomSnipArgs::TopLeftField;
    else if (hasFocusIn(m_ui->cb_size, {m_ui->sb_width, m_ui->sb_height, m_ui->pb_preset}))
        m_args.focusField = CustomSnipArgs::SizeField;
    else if (hasFocusIn(m_ui->cb_delay, {m_ui->dsb_delay}))
        m_args.focusField = CustomSnipArgs::DelayField;
}

// Presets

void CustomSnipDialog::updatePresetMenu()
{
    // Also deletes the menu's own actions, and with the former "Add to presets" its connection to
    // cb_size goes too, so rebuilding doesn't pile up connections.
    m_presetMenu->clear();
    const QList<PresetRegion> regions = loadPresetRegions();
    for (const PresetRegion &region : regions) {
        // A region without a size stands for a separator. In the others a single & would mark a
        // shortcut letter, so it is doubled to be shown.
        if (region.size)
            m_presetMenu->addAction(region.displayText().replace('&', "&&"), this,
                                    [this, region] { applyPreset(region); });
        else
            m_presetMenu->addSeparator();
    }
    m_presetMenu->addSeparator();
    QAction *add = m_presetMenu->addAction(tr("Add to presets"), this, &CustomSnipDialog::addToPreset);
    add->setEnabled(m_ui->cb_size->isChecked());
    connect(m_ui->cb_size, &QCheckBox::toggled, add, &QAction::setEnabled);
    m_presetMenu->addAction(tr("Edit presets..."), this, &CustomSnipDialog::editPresetSizes);
}

// The region must have a size, as updatePresetMenu() ensures. Without a corner the box is unticked
// but the old coordinates stay in their fields.
void CustomSnipDialog::applyPreset(const PresetRegion &region)
{
    m_ui->cb_topleft->setChecked(region.topLeft.has_value());
    if (region.topLeft) {
        m_ui->sb_left->setValue(region.topLeft->x());
        m_ui->sb_top->setValue(region.topLeft->y());
    }
    m_ui->sb_width->setValue(region.size->width());
    m_ui->sb_height->setValue(region.size->height());
}

void CustomSnipDialog::addToPreset()
{
    updateResult();
    const PresetRegion region = m_args.toPresetRegion();
    // Stored without a size, the region would turn up in the menu as a separator.
    if (!region.size)
        return;
    savePresetRegions(loadPresetRegions() << region);
    updatePresetMenu();
}

void CustomSnipDialog::editPresetSizes()
{
    // Whatever closes this dialog meanwhile, such as the start of a snip, may delete both.
    const QPointer<SizePresetsDialog> dialog(new SizePresetsDialog(this));
    dialog->resize(scaled(175), scaled(250));
    placeBesideParentWindow(dialog, this, dialog->size());
    // exec() runs its own event loop. If this dialog is destroyed in it, its child goes too and
    // the QPointer becomes null; from then on no member may be touched.
    const bool isAccepted = dialog->exec() == QDialog::Accepted;
    if (!dialog)
        return;
    // Otherwise each call would leave another child behind until this dialog is destroyed.
    dialog->deleteLater();
    if (isAccepted)
        updatePresetMenu();
}
