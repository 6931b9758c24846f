#include "paster/pinstate.h"

#include "utils/files/recordfile.h"
#include "utils/images/colorvalues.h"

#include <QDataStream>

#include <cmath>

// The fields in the order of the record, each with the record format that brought it. Enumerations and the z-order
// are 32-bit integers. The name of the picture's file stands before them; the state of an animation or of the toolbar
// and the annotations follow (see paster_record.cpp).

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
           isWithin(state.rotation, 359) && state.rotation % 90 == 0 && isFinite(state.thumbnailTransform1) &&
           isFinite(state.thumbnailTransform2);
}

} // namespace

void PinState::write(QDataStream &stream) const
{
    exchangeFields(*this, recordFormat, [&stream](const auto &field) { stream << field; });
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
    imageOpacity = qBound(lowestOpacity, imageOpacity, 1.0);
    return stream.status() == QDataStream::Ok;
}
