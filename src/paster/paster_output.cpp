/*
 * Turns what a pinned window shows into images and files, and holds the operations that change how
 * it is shown. output() hands the result of renderImage() and a matching decoration to
 * outputImageGeneral(). renderImage() returns the stored picture when nothing alters it, and
 * otherwise draws the movie frame, the view or the unzoomed scene, with opacity applied last. The
 * tone switches change flags in m_pin and leave m_image as it is, so later renderings start from
 * the original colours.
 */
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "platform/clipboard/clipboard.h"
#include "ui/widgets/movielabel.h"
#include "ui/windows/imagesavedialog.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/diskguard.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/mimemap.h"

#include <QFileInfo>
#include <QMovie>
#include <QPainter>
#include <QScopedValueRollback>

#include <limits>

namespace {

void fade(QImage &image, double opacity)
{
    QPainter painter(&image);
    // DestinationIn keeps the image's colours and multiplies its alpha by that of the fill, so the
    // black doesn't show: alpha 200 becomes 100 at opacity 0.5.
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.fillRect(image.rect(), QColor::fromRgbF(0, 0, 0, float(opacity)));
}

struct NumberedFiles
{
    QStringList paths;
    bool areWritable = false;
};

NumberedFiles freeNamesLike(const QString &path, qsizetype count)
{
    const QFileInfo chosen = lookAt(path);
    const QString suffix = chosen.suffix().isEmpty() ? QString() : u'.' + chosen.suffix();
    // completeBaseName() cuts off just the last suffix: /p/a.b.png leads to /p/a.b_0.png,
    // /p/a.b_1.png and so on.
    const QString base = chosen.path() + u'/' + chosen.completeBaseName() + u'_';
    NumberedFiles files{.areWritable = QFileInfo(chosen.path()).isWritable()};
    // Taken names are skipped without being counted, so there are exactly count paths in the end.
    // If x_1.png exists and count is 2, the result is x_0.png and x_2.png.
    for (int number = 0; files.paths.size() < count; ++number) {
        const QString candidate = base + QString::number(number) + suffix;
        if (!QFileInfo::exists(candidate))
            files.paths << candidate;
    }
    return files;
}

} // namespace

// What the window shows

bool Paster::isUnmodified() const { return !isShownResized() && isShownPlainly(); }

// Whatever its zoom
bool Paster::isShownPlainly() const
{
    // Opacity and corner radius aren't looked at here, callers have to check them. Of the
    // backgrounds just the solid one counts, because renderImage() drops the others.
    return !m_pin.thumbnail && !m_pin.mirroredX && !m_pin.mirroredY && !m_pin.grayscale && !m_pin.inverted &&
           m_pin.rotation == 0 && m_pin.backgroundMode != CV::solidBackground && paintScene()->paintItems().isEmpty();
}

bool Paster::isShownResized() const
{
    // After a quarter turn the view's width shows the picture's height: a 300 x 200 picture turned
    // by 90 degrees is unresized when it is shown 200 wide.
    const int width = m_pin.rotation % 180 == 0 ? imageFrameRect().width() : imageFrameRect().height();
    return !isMovie() && imageRect().width() != width;
}

bool Paster::hasSameImage(const QImage &image, double opacity)
{
    if (isUnmodified() && m_pin.imageOpacity == opacity && m_image == image)
        return true;
    if (opacity < 1 || isMovie() || m_pin.thumbnail || !paintScene()->paintItems().isEmpty())
        return false;
    // The sizes are compared first, which spares a rendering when they differ.
    const QSizeF shown = pinGeometry().scaledSize() * m_image.devicePixelRatio();
    if (QSize(qRound(shown.width()), qRound(shown.height())) != image.size())
        return false;
    const QImage own = renderImage();
    // QImage's comparison fails for different formats. renderImage() gives palette pictures as
    // ARGB32_Premultiplied, so the other image is converted alike; against RGB32, the own image
    // gives up its alpha.
    const QImage other =
        image.format() == QImage::Format_Indexed8 ? image.convertToFormat(QImage::Format_ARGB32_Premultiplied) : image;
    return own == other || (other.format() == QImage::Format_RGB32 && own.convertToFormat(other.format()) == other);
}

// As an image

QImage Paster::renderImage(bool keepFormat, double opacity)
{
    // An opacity of zero or less stands for the pin's own.
    const double wanted = opacity > 0 ? opacity : m_pin.imageOpacity;
    const bool isTranslucent = wanted < 1.0;
    const bool hasPalette = m_image.format() == QImage::Format_Indexed8;
    const bool isPlain = m_unzoomedOutput ? isShownPlainly() : isUnmodified();
    if (!isMovie() && !isTranslucent && !hasPalette && isPlain)
        return m_image;

    // Boards only show on the screen what can be seen through. The corners are rounded with the decoration.
    const QScopedValueRollback background(m_pin.backgroundMode,
                                          m_pin.backgroundMode == CV::solidBackground ? CV::solidBackground : 0);
    // Has to come before isKept, which reads the radius: outside thumbnails it is 0 by then. A
    // thumbnail keeps its radius and gets its corners cut while it is rendered.
    const QScopedValueRollback corners(m_pin.cornerRadius, m_pin.thumbnail ? m_pin.cornerRadius : 0);
    const SceneDisplayFlagsGuard flags(this, paintScene()->displayFlags() & PaintScene::ShowAnnotations);
    // Fading and cutting corners need an alpha channel, which the picture's own format may lack.
    const bool isKept = keepFormat && !isTranslucent && m_image.depth() > 8 && m_pin.cornerRadius == 0 &&
                        paintScene()->paintItems().isEmpty();
    QImage image = isMovie() ? renderFrame()
                   : m_unzoomedOutput && !m_pin.thumbnail
                       ? renderUnzoomed()
                       : renderView(isKept ? m_image.format() : QImage::Format_ARGB32_Premultiplied);
    if (isTranslucent)
        fade(image, wanted);
    return image;
}

QImage Paster::renderFrame() const
{
    const QImage frame = m_movieLabel->movie()->currentImage();
    QImage image(frame.size(), QImage::Format_ARGB32_Premultiplied);
    image.fill(m_pin.backgroundMode == CV::solidBackground ? m_pin.backgroundColor : QColor(Qt::transparent));
    QPainter(&image).drawImage(0, 0, frame);
    return image;
}

QImage Paster::renderView(QImage::Format format)
{
    const double ratio = m_image.devicePixelRatio();
    const QSize size = imageRect().size();
    QImage image((QSizeF(size) * ratio).toSize(), format);
    image.setDevicePixelRatio(ratio);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    // The painter's device is the image and not the window, so drawForeground() leaves out shadow
    // and frame.
    render(&painter, QRectF(QPointF(), size), imageRect(), Qt::IgnoreAspectRatio);
    return image;
}

// In the pixels of the picture, whatever the zoom
QImage Paster::renderUnzoomed()
{
    QImage image = paintScene()->renderBelow(std::numeric_limits<double>::infinity());
    if (image.isNull())
        return m_image;
    QPainter painter(&image);
    // The items are drawn already, so the background has to slip in beneath them.
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
    drawBackgroundLayer(&painter, imageFrameRect());
    painter.end();
    QTransform turned;
    // QTransform applies the last call first: the picture is mirrored along its own axes, then
    // turned. With the calls swapped, a picture mirrored one way and turned by 90 degrees would
    // come out upside down.
    turned.rotate(m_pin.rotation);
    turned.scale(m_pin.mirroredX ? -1 : 1, m_pin.mirroredY ? -1 : 1);
    return image.transformed(turned);
}

// Output

void Paster::output(const Destination &destination)
{
    // Comes before isUnmodified() and renderImage(), which both depend on the scene's items.
    paintScene()->endComposition();
    const QSize size = m_image.size();
    const int radius = clampCornerRadius(m_pin.cornerRadius, size.width(), size.height());
    const double zoom = m_unzoomedOutput ? 1.0 : m_pin.zoom;
    Destination decorated = destination;
    // The radius refers to the unzoomed picture: 10 becomes 15 at zoom 1.5. A thumbnail passes 0,
    // as its corners are cut in renderImage().
    decorated.decoration = decorationFor(destination.decoration, m_pin.thumbnail ? 0 : qRound(radius * zoom));
    const ImageDecoration &decoration = decorated.decoration;
    const bool isBare = decoration.shadowWidth <= 0 && decoration.borderWidth <= 0 && decoration.cornerRadius == 0;
    // The backup file is named as the source only if it matches what is shown. A paused movie
    // counts as its current frame, so it goes without the file.
    const bool isWhole = isMovie() ? m_movieLabel->isPlaying() : m_pin.imageOpacity == 1.0 && isUnmodified();
    if (isBare && isWhole)
        decorated.sourceFile = backupImageFile() ? backupFilePath() : QString();
    outputImageGeneral(renderImage(), decorated);
    // Compares the whole set of flags: Success together with another flag leaves the paint bar
    // open.
    if (destination.flags == DestinationFlag::Success)
        hidePaintBar();
}

void Paster::output(DestinationFlags flags) { output(Destination{.flags = flags}); }

// One file for each selected window, numbered from the first free name on
void Paster::exportSelected()
{
    const QString chosen = getImageSavePath(this);
    if (chosen.isEmpty())
        return;
    // A window may be destroyed while the names are looked up in the background. Its QPointer is
    // null then.
    QList<QPointer<Paster>> windows;
    for (Paster *window : selectedWindows.reachedFrom(this))
        windows << window;
    Destination destination{.flags = DestinationFlag::Files, .decoration = decorationFor({}, 0), .notify = false};
    const auto write = [=](const NumberedFiles &files) mutable {
        if (files.areWritable)
            rememberSavePath(chosen);
        for (qsizetype i = 0; i < windows.size(); ++i) {
            // Paths and windows share their index, so a window that is gone leaves its number
            // unused.
            destination.files = {files.paths.at(i)};
            if (windows.at(i))
                windows.at(i)->output(destination);
        }
    };
    FutureChain::observe(runInBackground(WaitsFor::Others, freeNamesLike, chosen, windows.size())).subscribe(write);
}

QList<QRect> Paster::detectionRects() const
{
    const QRect shown = imageRect().translated(pos());
    QList<QRect> rects{imageGlobalRect()};
    if (m_pin.thumbnail)
        rects << shown;
    for (const QRectF &item : paintScene()->itemSceneRects()) {
        // The bounding rectangle of a QPolygon includes the last point: corners at 10 and 20 make
        // it 11 wide, and the adjustment brings it back to 10.
        const QRect visible = mapFromScene(item).boundingRect().adjusted(0, 0, -1, -1).translated(pos()) & shown;
        if (!visible.isEmpty())
            rects << visible;
    }
    return rects;
}

QList<QRect> Paster::occupiedRects() const
{
    return QList<QRect>{imageGlobalRect()} + (isPaintBarShown() ? paintBar()->barGeometries() : QList<QRect>());
}

// Text. When there is none of the wanted kind, it is read from the picture.

QString Paster::soleTextAnnotation() const
{
    const QList<PaintItem *> items = paintScene()->paintItems();
    const auto *text = items.size() == 1 ? dynamic_cast<const TextPaintItem *>(items.first()) : nullptr;
    return text ? text->toPlainText() : QString();
}

void Paster::copyText(const QString &type)
{
    // An empty type takes a sole text annotation first, then the plain text unless the data holds
    // a colour. HTML has to be asked for.
    const QString annotation = soleTextAnnotation();
    if (!annotation.isEmpty() && (type.isEmpty() || type == copiedtext::annotation)) {
        Clipboard::instance()->setText(annotation);
        return;
    }
    const QVariantMap &map = m_pin.mimeMap;
    const bool isPath = (type.isEmpty() || type == copiedtext::path) && !map.contains(mimetypes::color);
    const bool isSource = type == copiedtext::htmlSource;
    const QString key = isPath                                 ? mimetypes::plainText
                        : isSource || type == copiedtext::html ? mimetypes::html
                                                               : QString();
    if (map.contains(key))
        Clipboard::instance()->setMimeData(mimeDataForKey(map, key, isSource ? mimetypes::plainText : key));
    else
        output(DestinationFlag::OcrToClipboard);
}

// Operations on the picture

void Paster::processImage(int op)
{
    if (m_editing)
        return;
    // The tones exclude each other: with grayscale on, ToggleInverted passes (false, true), and a
    // second one (false, false). Thumbnails can change their tones but can't be turned.
    if (isMovie())
        processMovie(op);
    else if (op == ToggleGrayscale || op == ToggleInverted)
        setTones(op == ToggleGrayscale && !m_pin.grayscale, op == ToggleInverted && !m_pin.inverted);
    else if (!m_pin.thumbnail)
        turnPicture(op);
}

void Paster::processMovie(int op)
{
    if (op == TogglePause)
        m_movieLabel->togglePause();
    if (op != PreviousOrLeft && op != NextOrRight)
        return;
    // A playing movie is paused before the step, else it would run on from the new frame.
    if (m_movieLabel->isPlaying())
        m_movieLabel->togglePause();
    m_movieLabel->walk(op == NextOrRight ? 1 : -1);
}

void Paster::turnPicture(int op)
{
    constexpr int quarterTurn = 90;
    if (op == PreviousOrLeft || op == NextOrRight)
        rotateImage(op == NextOrRight ? quarterTurn : -quarterTurn);
    else if (op == MirrorHorizontally)
        setMirroring(!m_pin.mirroredX, m_pin.mirroredY);
    else if (op == MirrorVertically)
        setMirroring(m_pin.mirroredX, !m_pin.mirroredY);
}

void Paster::setTones(bool grayscale, bool inverted)
{
    m_pin.grayscale = grayscale;
    m_pin.inverted = inverted;
    updateScenePicture(false);
    emit stateChanged(false);
}

void Paster::processImageBulk(int op)
{
    // The same op steps through a movie but turns a picture, so only windows of this one's kind
    // follow.
    selectedWindows.apply(this, [op, isMovie = isMovie()](Paster *window) {
        if (window->isMovie() == isMovie)
            window->processImage(op);
    });
}
