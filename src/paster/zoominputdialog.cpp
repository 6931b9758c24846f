/*
 * Keeps three fields for the same zoom in step: percent, width and height. A change in any of them
 * reaches `setZoom` as percent, which heeds it only if one of the fields has the focus, stores the
 * factor and adapts the fields that aren't being edited. The caller reads the factor with
 * `zoom()`.
 */
#include "paster/zoominputdialog.h"

#include "ui_zoominputdialog.h"
#include "utils/images/appicon.h"

#include <QApplication>
#include <QHash>

namespace {

enum class Field { Zoom, Width, Height };
Field lastField = Field::Zoom; // that had the focus. The next dialog begins there.

} // namespace

ZoomInputDialog::ZoomInputDialog(QWidget *parent, const QSize &imageSize, const QSize &minimumSize, double zoom,
                                 double maximumZoom)
    : QDialog(parent, Qt::Dialog | Qt::MSWindowsFixedSizeDialogHint | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint |
                          Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint),
      ui(std::make_unique<Ui::zoominputdialog>()), m_imageSize(imageSize), m_zoomFactor(zoom)
{
    ui->setupUi(this);
    setWindowIcon(appIconEx());
    setWindowModality(Qt::WindowModal);

    // The larger ratio counts, so that neither side gets too small: 200 x 100 with a minimum of 50
    // x 50 gives 0.5, not 0.25. Neither side of the image may be 0.
    const double minimumZoom =
        std::max(double(minimumSize.height()) / imageSize.height(), double(minimumSize.width()) / imageSize.width());
    ui->dsb_zoom->setRange(100 * minimumZoom, 100 * maximumZoom);
    ui->dsb_zoom->setValue(100 * zoom);
    ui->sb_width->setRange(1, qRound(imageSize.width() * maximumZoom));
    ui->sb_width->setValue(qRound(imageSize.width() * zoom));
    ui->sb_height->setRange(1, qRound(imageSize.height() * maximumZoom));
    ui->sb_height->setValue(qRound(imageSize.height() * zoom));

    connect(ui->dsb_zoom, &QDoubleSpinBox::valueChanged, this, &ZoomInputDialog::setZoom);
    connect(ui->sb_width, &QSpinBox::valueChanged, this,
            [this](int width) { setZoom(100.0 * width / m_imageSize.width()); });
    connect(ui->sb_height, &QSpinBox::valueChanged, this,
            [this](int height) { setZoom(100.0 * height / m_imageSize.height()); });

    QAbstractSpinBox *first = ui->dsb_zoom;
    if (lastField != Field::Zoom)
        first = lastField == Field::Width ? ui->sb_width : ui->sb_height;
    first->setFocus();
    first->selectAll();
    const QHash<const QWidget *, Field> fields{
        {ui->dsb_zoom, Field::Zoom}, {ui->sb_width, Field::Width}, {ui->sb_height, Field::Height}};
    // Anything else that gets the focus, such as a button or another window, leaves `lastField` as
    // it is. The connection ends with the dialog.
    connect(qApp, &QApplication::focusChanged, this, [fields](QWidget *, const QWidget *focused) {
        lastField = fields.value(focused, lastField);
    });
}

// Defined here because `unique_ptr` needs the complete type of `ui` to delete it.
ZoomInputDialog::~ZoomInputDialog() = default;

void ZoomInputDialog::setZoom(double zoom)
{
    const bool isWidth = ui->sb_width->hasFocus();
    const bool isHeight = ui->sb_height->hasFocus();
    if (!isWidth && !isHeight && !ui->dsb_zoom->hasFocus())
        return; // it follows another one

    // Otherwise rounded values would come back as changes: a width of 100 for an image of 300 x
    // 100 sets the height to 33, which would turn the factor from 0.3333 into 0.33.
    const QSignalBlocker zoomBlocker(ui->dsb_zoom);
    const QSignalBlocker widthBlocker(ui->sb_width);
    const QSignalBlocker heightBlocker(ui->sb_height);
    m_zoomFactor = zoom / 100;
    // The field being edited isn't written to, which would disturb the typing.
    if (isWidth || isHeight)
        ui->dsb_zoom->setValue(zoom);
    if (!isWidth)
        ui->sb_width->setValue(qRound(m_imageSize.width() * m_zoomFactor));
    if (!isHeight)
        ui->sb_height->setValue(qRound(m_imageSize.height() * m_zoomFactor));
}
