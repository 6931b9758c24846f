#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"

bool Paster::isUnmodified() const
{
    constexpr int solidColor = 4;
    return !m_pin.thumbnail && !m_pin.mirroredX && !m_pin.mirroredY && !m_pin.grayscale && !m_pin.inverted &&
           m_pin.rotation == 0 && m_pin.backgroundMode != solidColor && !isShownResized() &&
           paintScene()->paintItems().isEmpty();
}

bool Paster::isShownResized() const
{
    const int width = m_pin.rotation % 180 == 0 ? imageFrameRect().width() : imageFrameRect().height();
    return !isMovie() && imageRect().width() != width;
}

bool Paster::hasSameImage(const QImage &) const { return false; }

QImage Paster::renderImage(bool, double) const { return m_image; }

void Paster::output(const Destination &destination) { outputImageGeneral(renderImage(), destination); }

void Paster::output(DestinationFlags flags)
{
    Destination destination;
    destination.flags = flags;
    output(destination);
}

void Paster::exportSelected() {}

void Paster::copyText(const QString &) {}

QString Paster::soleTextAnnotation() const { return {}; }

void Paster::processImage(int) {}

void Paster::processImageBulk(int) {}

QList<QRect> Paster::detectionRects() const { return {imageGlobalRect()}; }

QList<QRect> Paster::occupiedRects() const
{
    return QList<QRect>{imageGlobalRect()} + (isPaintBarShown() ? paintBar()->barGeometries() : QList<QRect>());
}
