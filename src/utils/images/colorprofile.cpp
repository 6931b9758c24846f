#include "utils/images/colorprofile.h"

#include <QColorSpace>
#include <QColorTransform>

#include <algorithm>
#include <cstdlib>

namespace {

// Many files without a profile name a gamma that is nearly that of sRGB, except in the dark.
bool isVisible(const QColorTransform &change)
{
    constexpr int smallest = 3;
    const auto isChanged = [&change](QRgb color) {
        const QRgb other = change.map(color);
        return std::max({std::abs(qRed(color) - qRed(other)), std::abs(qGreen(color) - qGreen(other)),
                         std::abs(qBlue(color) - qBlue(other))}) >= smallest;
    };
    constexpr QRgb samples[] = {qRgb(220, 100, 100), qRgb(100, 220, 100), qRgb(100, 100, 220), qRgb(128, 128, 128)};
    return std::any_of(std::begin(samples), std::end(samples), isChanged);
}

} // namespace

QImage convertedToSrgb(QImage image)
{
    const QColorSpace space = image.colorSpace();
    if (space.isValid() && space != QColorSpace::SRgb && isVisible(space.transformationToColorSpace(QColorSpace::SRgb)))
        image.convertToColorSpace(QColorSpace::SRgb);
    return image;
}
