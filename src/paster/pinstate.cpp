#include "paster/pinstate.h"

#include "annotate/paintitem.h"
#include "utils/files/recordfile.h"
#include "utils/images/colorvalues.h"

#include <QDataStream>
#include <QIODevice>

#include <cmath>

// The fields in the order of the record, each with the record format that brought it. Enumerations and the z-order
// are 32-bit integers. The name of the picture's file stands before them; the state of an animation or of the toolbar
// and the annotations follow (see paster_record.cpp).
//
// The place is a further entry of the data that the picture was pasted with: older versions keep it there as it is.
// They may move the window, so it counts only together with what it was written with:
//
//   position        QPoint
//   zoom            double
//   image           QRect
//   its zoom        double   on its monitor; the window may stand elsewhere meanwhile
//   monitor         QString
//   geometry        QRect
//   pixel size      double
//   interface scale double

namespace {

constexpr int firstFormatWithTwoTransforms = 150;

template <typename State, typename Exchange> void exchangeFields(State &state, int version, const Exchange &exchange)
{
    const auto since = [version, &exchange](int format, auto &field) {
        if (version >= format)
            exchange(field);
    };
    since(100, state.sourcePath);
    since(167, state.sourceUrl);
    since(100, state.mimeMap);
    since(100, state.sourceKind);
    since(100, state.ignoreFormat);
    since(100, state.smoothScaling);
    since(151, state.backgroundMode);
    since(169, state.backgroundColor);
    since(100, state.shadowShown);
    since(100, state.defaultZoom);
    since(100, state.zoom);
    since(163, state.zoomBeforeReset);
    since(174, state.opacityBeforeReset);
    since(134, state.mirroredX);
    since(134, state.mirroredY);
    since(146, state.grayscale);
    since(175, state.inverted);
    since(100, state.rotation);
    since(100, state.imageOpacity);
    since(147, state.clickThrough);
    since(154, state.topmost);
    since(161, state.solo);
    since(170, state.desktopNumber);
    since(197, state.cornerRadius);
    since(100, state.position);
    since(100, state.zOrder);
    since(137, state.thumbnail);
    since(137, state.thumbnailRect);
    // First one transform stood in every record, later both, but only in those of thumbnails.
    if (version < firstFormatWithTwoTransforms || state.thumbnail)
        since(137, state.thumbnailTransform1);
    if (state.thumbnail)
        since(firstFormatWithTwoTransforms, state.thumbnailTransform2);
}

const QString placeKey = QStringLiteral("corvella/place");

QByteArray placeRecord(const PinState &state)
{
    QByteArray record;
    QDataStream stream(&record, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    const PinPlace &place = *state.place;
    stream << state.position << state.zoom << place.image << place.zoom << place.monitor.name << place.monitor.geometry
           << place.monitor.pixelSize << place.interfaceScale;
    return record;
}

std::optional<PinPlace> readPlace(const QByteArray &record, const PinState &state)
{
    QDataStream stream(record);
    stream.setVersion(recordStreamVersion);
    QPoint position;
    double zoom = 0;
    PinPlace place;
    stream >> position >> zoom >> place.image >> place.zoom >> place.monitor.name >> place.monitor.geometry >>
        place.monitor.pixelSize >> place.interfaceScale;
    const auto isFactor = [](double value) { return std::isfinite(value) && value > 0; };
    const bool isWhole = stream.status() == QDataStream::Ok && place.image.isValid() &&
                         place.monitor.geometry.isValid() && isFactor(place.zoom) &&
                         isFactor(place.monitor.pixelSize) && isFactor(place.interfaceScale);
    if (!isWhole || position != state.position || zoom != state.zoom)
        return std::nullopt;
    return place;
}

bool isFinite(const QTransform &transform)
{
    return std::isfinite(transform.determinant()) && std::isfinite(transform.dx()) && std::isfinite(transform.dy());
}

// No window ever wrote anything else: the data are damaged, or the reader stands in the middle of other data.
bool isPossible(const PinState &state)
{
    const auto isZoom = [](double zoom) { return std::isfinite(zoom) && zoom > 0; };
    const auto isWithin = [](int value, int last) { return value >= 0 && value <= last; };
    return isWithin(int(state.sourceKind), int(PasteKind::Color)) && isWithin(state.backgroundMode, 4) &&
           isZoom(state.zoom) && isZoom(state.defaultZoom) && std::isfinite(state.zoomBeforeReset) &&
           std::isfinite(state.opacityBeforeReset) && std::isfinite(state.imageOpacity) &&
           isWithinReach(QPointF(state.position)) && isWithin(state.rotation, 359) && state.rotation % 90 == 0 &&
           isFinite(state.thumbnailTransform1) && isFinite(state.thumbnailTransform2);
}

} // namespace

void PinState::write(QDataStream &stream) const
{
    PinState state = *this;
    if (place)
        state.mimeMap.insert(placeKey, placeRecord(*this));
    exchangeFields(state, recordFormat, [&stream](const auto &field) { stream << field; });
}

bool PinState::read(QDataStream &stream, int version)
{
    exchangeFields(*this, version, [&stream](auto &field) {
        if constexpr (std::is_same_v<std::decay_t<decltype(field)>, QColor>)
            field = readColor(stream);
        else
            stream >> field;
    });
    if (stream.status() == QDataStream::Ok && !isPossible(*this))
        stream.setStatus(QDataStream::ReadCorruptData);
    place = readPlace(mimeMap.take(placeKey).toByteArray(), *this);
    imageOpacity = qBound(lowestOpacity, imageOpacity, 1.0);
    return stream.status() == QDataStream::Ok;
}
