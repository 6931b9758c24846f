#pragma once

#include "paster/pastesources.h"
#include "paster/pinplace.h"

#include <QColor>
#include <QPoint>
#include <QRect>
#include <QString>
#include <QTransform>
#include <QVariantMap>

#include <optional>

class QDataStream;

// All that a pinned window is besides its picture and its annotations: where the picture came from and how it is shown.
// A plain value, so that it can be stored, compared and copied without a window.
struct PinState
{
    // Where the content came from
    PasteKind sourceKind = PasteKind::Image;
    QString sourcePath; // of a file, or the address of a downloaded one
    QString sourceUrl;
    QVariantMap mimeMap; // the data that it was pasted with, as in utils/system/mimemap.h

    // How it is drawn
    bool ignoreFormat = false; // text is rendered plainly
    bool smoothScaling = true;
    int backgroundMode = 0; // as in CV::PasterOptions
    QColor backgroundColor = Qt::white;
    bool shadowShown = true;
    double defaultZoom = 1.0; // to which a reset returns
    double zoom = 1.0;
    double zoomBeforeReset = -1.0; // negative: there was none
    double opacityBeforeReset = 1.0;
    bool mirroredX = false;
    bool mirroredY = false;
    bool grayscale = false;
    bool inverted = false;
    int rotation = 0; // degrees clockwise, a multiple of 90
    double imageOpacity = 1.0;
    int cornerRadius = 0; // in pixels of the image

    // How its window behaves
    bool clickThrough = false;
    bool topmost = true;
    bool solo = false;
    int desktopNumber = -1; // -1: all
    QPoint position;        // of the window, with its shadow
    std::optional<PinPlace> place;
    quint32 zOrder = 0; // higher: touched later

    // Thumbnail mode
    bool thumbnail = false;
    QRect thumbnailRect;            // the thumbnail's window within the full one; kept for the next thumbnail
    QTransform thumbnailTransform1; // of the view in thumbnail mode
    QTransform thumbnailTransform2; // how the full view was scrolled before

    static constexpr double lowestOpacity = 0.1;

    // The record's layout stands in the source file. What an older version lacks keeps its value. False for damaged
    // data; the stream's status tells so too, since nothing behind them can be read.
    void write(QDataStream &stream) const;
    bool read(QDataStream &stream, int version);

    bool operator==(const PinState &) const = default;
};
