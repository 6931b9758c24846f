/*
 * Builds the buttons that go with the selected area and adds them to a container item in the
 * scene. A new pixel unit reaches the size button by signal, and radius adjustments from the
 * corner button reach the plus/minus button the same way. The constructor sets no tooltips; these
 * come with retranslateUi.
 */
#include "snipper/areacontrols.h"

#include "paintview/paintview.h"

#include <QGraphicsScene>

namespace {

constexpr Tip resolutionTip = 16;
constexpr int minimumRadius = 4;
constexpr int maximumRadius = 5000;
constexpr double radiusAcceleration = 1.25;

} // namespace

// Members are initialised in the order of their declaration, so resolution and roundedCorner must
// stay declared before pixelUnit and cornerRadius, which take them as arguments.
AreaControls::AreaControls(QGraphicsScene *scene)
    : resolution(new ResolutionButton(scene)), pixelUnit(new PixelUnitButton(scene, resolution)),
      roundedCorner(new RoundedCornerButton(scene)), cornerRadius(new PlusMinusButton(scene, roundedCorner)),
      lockAspectRatio(new LockAspectRatioButton(scene)), refresh(new RefreshButton(scene)),
      barcode(new BarcodeButton(scene))
{
    scene->addItem(this);
    resolution->setTip(resolutionTip);
    roundedCorner->setCheckable(true);
    cornerRadius->setLongPressAcceleration(radiusAcceleration);
    cornerRadius->setMouseTracking(true);
    cornerRadius->setRange(minimumRadius, maximumRadius);
    lockAspectRatio->setCheckable(true);
    connect(pixelUnit, &PixelUnitButton::pixelUnitChanged, resolution, &ResolutionButton::setPixelUnit);
    connect(roundedCorner, &RoundedCornerButton::adjustRadius, cornerRadius, &PlusMinusButton::adjustValue);

    const QFont font = monospaceFont(1.0);
    // The list type is spelled out because the pointers have different types, from which none
    // could be deduced.
    for (BaseGraphicsButton *button : std::initializer_list<BaseGraphicsButton *>{
             resolution, pixelUnit, roundedCorner, cornerRadius, lockAspectRatio, refresh, barcode}) {
        button->setFont(button == barcode ? interfaceFont(1.0) : font);
        addButton(button);
    }
}

void AreaControls::retranslateUi(bool isRatioLocked)
{
    resolution->setTooltip(tr("Size of the area (click to change)"));
    pixelUnit->setTooltip(tr("Unit of the size"));
    roundedCorner->updateTooltip();
    refresh->setTooltip(
        QStringLiteral("%1 (F5)\n(%2)").arg(tr("Refresh screenshot"), tr("Hold to see the live screen")));
    // This text holds the state passed in, so a toggled lock needs another call.
    lockAspectRatio->setTooltip(isRatioLocked ? tr("Lock aspect ratio (on)") : tr("Lock aspect ratio (off)"));
}
