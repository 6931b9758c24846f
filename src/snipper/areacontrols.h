#pragma once

#include "paintview/buttoncontaineritem.h"
#include "paintview/snipbuttons.h"

// The buttons beside the selected area: its size, corners and proportions, a new picture of the screens, barcodes in
// it.
class AreaControls : public ButtonContainerItem
{
    Q_OBJECT

public:
    explicit AreaControls(QGraphicsScene *scene); // which owns it

    void retranslateUi(bool isRatioLocked);

    ResolutionButton *resolution;
    PixelUnitButton *pixelUnit;
    RoundedCornerButton *roundedCorner;
    PlusMinusButton *cornerRadius;
    LockAspectRatioButton *lockAspectRatio;
    RefreshButton *refresh;
    BarcodeButton *barcode;
};
