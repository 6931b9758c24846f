#pragma once

#include <QFlags>

// Dashed lines across the screens, along the edges of the selected area and through its centre.
enum class GuideLineType : int {
    HorizontalEdgeLines = 0x1,
    VerticalEdgeLines = 0x2,
    HorizontalCenterLine = 0x4,
    VerticalCenterLine = 0x8
};
Q_DECLARE_FLAGS(GuideLineTypes, GuideLineType)
Q_DECLARE_OPERATORS_FOR_FLAGS(GuideLineTypes)
