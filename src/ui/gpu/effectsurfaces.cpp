/*
 * Runs the blur and mosaic effects inside offscreen framebuffers, on a given image or on whatever
 * a painter drew there. The first size given to a surface makes its context and then its effect,
 * so a radius set before that has nothing to hold it. A painting is resolved into a texture before
 * the effect reads it, while an image is uploaded as soon as it is set. The result replaces the
 * content of the framebuffer, from which toImage() reads it.
 */
#include "ui/gpu/effectsurfaces.h"

#include "ui/gpu/blureffect.h"
#include "ui/gpu/mosaiceffect.h"

#include <QOpenGLContext>
#include <QOpenGLFramebufferObject>
#include <QOpenGLFunctions>
#include <QPainter>

namespace {

void deleteTexture(unsigned &texture)
{
    // With nothing to delete, no context has to be current.
    if (texture)
        QOpenGLContext::currentContext()->functions()->glDeleteTextures(1, &texture);
    texture = 0;
}

void blitOverAll(QOpenGLTextureBlitter &blitter, unsigned texture, const QSize &size)
{
    // Target and viewport are the same rectangle, so the texture covers the whole framebuffer
    // whatever its own size.
    const QRect whole(QPoint(), size);
    blitter.blit(texture, QOpenGLTextureBlitter::targetTransform(whole, whole),
                 QOpenGLTextureBlitter::OriginBottomLeft);
}

QImage withRatioOf(const QImage &source, QImage image)
{
    if (!source.isNull() && !image.isNull())
        image.setDevicePixelRatio(source.devicePixelRatio());
    return image;
}

} // namespace

BlurringSurface::BlurringSurface() = default;

BlurringSurface::~BlurringSurface()
{
    if (!m_effect)
        return;
    // The texture, the effect and the blitter must go while their context is current; the base
    // destructor, which deletes that context, runs later.
    makeCurrent();
    deleteTexture(m_resolved);
    m_effect.reset();
    m_blitter.destroy();
    context()->doneCurrent();
}

void BlurringSurface::createEffect()
{
    m_effect = std::make_unique<OpenGLBlurEffect>();
    m_blitter.create();
}

bool BlurringSurface::isValid() const { return OffscreenSurface::isValid() && m_effect && m_effect->isValid(); }

void BlurringSurface::blurPainting()
{
    deleteTexture(m_resolved);
    // Stays alive after the blur because ShadowSurface::render() draws it once more over the halo;
    // the next run frees it.
    m_resolved = resolveTexture();
    m_effect->setSourceTexture(m_resolved, framebufferSize());
    m_effect->run();
}

void ShadowSurface::initialise() { resize(QSize(1, 1)); }

void ShadowSurface::setRadius(int radius)
{
    if (m_effect)
        m_effect->radius = radius;
}

void ShadowSurface::setColor(const QColor &color) { m_color = color; }

void ShadowSurface::render()
{
    if (!isValid())
        return;
    makeCurrent();
    blurPainting();
    const QSize size = framebufferSize();

    QOpenGLFunctions *gl = context()->functions();
    QPainter painter(paintDevice());
    painter.beginNativePainting();
    // Without blending the halo overwrites the painting, which survives in m_resolved.
    gl->glDisable(GL_BLEND);
    m_blitter.bind();
    blitOverAll(m_blitter, m_effect->resultTexture(), size);
    if (m_color.isValid()) {
        // The painter sets OpenGL state of its own, so the blitter lets go before it fills and is
        // bound again afterwards.
        m_blitter.release();
        painter.endNativePainting();
        // Keeps the halo's alpha and swaps its colour: opaque red over a halo pixel with alpha 0.5
        // gives red with alpha 0.5.
        painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
        painter.fillRect(QRect(QPoint(), size), m_color);
        painter.beginNativePainting();
        m_blitter.bind();
    }
    gl->glEnable(GL_BLEND);
    gl->glBlendEquation(GL_FUNC_ADD);
    // The colours are premultiplied, so the source isn't scaled again. Content with alpha 0.25
    // lets 75% of the halo through, opaque content hides it.
    gl->glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    blitOverAll(m_blitter, m_resolved, size);
    m_blitter.release();
    painter.endNativePainting();
}

QImage BlurSurface::toImage() const { return withRatioOf(m_image, OffscreenSurface::toImage()); }

void BlurSurface::initialise()
{
    resize(QSize(1, 1));
    // Without an image, render() blurs what was painted.
    m_image = QImage();
}

void BlurSurface::setImage(const QImage &image)
{
    if (image.isNull())
        return;
    // Precedes the comparison because the size may have changed since the same image was set, and
    // because the first call creates the effect used below.
    resize(image.size());
    if (image == m_image)
        return;
    m_image = image;
    if (m_effect) {
        makeCurrent();
        m_effect->setImage(image);
    }
}

void BlurSurface::setRadius(int radius)
{
    if (m_effect)
        m_effect->radius = radius;
    else
        qWarning("BlurSurface::setRadius: OpenGL context is not initialized yet.");
}

void BlurSurface::render()
{
    if (!isValid())
        return;
    makeCurrent();
    if (m_image.isNull())
        blurPainting();
    else
        m_effect->run();

    QPainter painter(paintDevice());
    painter.beginNativePainting();
    context()->functions()->glDisable(GL_BLEND);
    m_blitter.bind();
    blitOverAll(m_blitter, m_effect->resultTexture(), framebufferSize());
    m_blitter.release();
    painter.endNativePainting();
}

MosaicSurface::MosaicSurface() = default;

MosaicSurface::~MosaicSurface()
{
    if (!m_effect)
        return;
    makeCurrent();
    deleteTexture(m_resolved);
    m_effect.reset();
    context()->doneCurrent();
}

QImage MosaicSurface::toImage() const { return withRatioOf(m_image, OffscreenSurface::toImage()); }

int MosaicSurface::samples() const { return 0; }

void MosaicSurface::initialise()
{
    resize(QSize(1, 1));
    m_image = QImage();
}

void MosaicSurface::createEffect() { m_effect = std::make_unique<OpenGLMosaicEffect>(); }

bool MosaicSurface::isValid() const { return OffscreenSurface::isValid() && m_effect && m_effect->isValid(); }

double MosaicSurface::setImage(const QImage &image, int seed, double tileSize, const ImagePart &part)
{
    // Written this way round to turn away NaN as well as zero and negative sizes.
    if (!(tileSize > 0))
        return 0;
    m_image = image;
    // The first size creates the effect, so this comes before the test for it.
    resize(mosaicGridSize(part.wholeSizeFor(image), tileSize));
    if (!m_effect)
        return 0;
    makeCurrent();
    m_effect->setImage(image, part);
    m_effect->tileSize = tileSize;
    return m_effect->setSeed(seed);
}

void MosaicSurface::render()
{
    if (!isValid())
        return;
    makeCurrent();
    // Also frees the copy of an earlier painting when an image has taken its place.
    deleteTexture(m_resolved);
    if (m_image.isNull()) {
        m_resolved = resolveTexture();
        m_effect->setSourceTexture(m_resolved, framebufferSize());
    }
    framebufferObject()->bind();
    // The effect draws into whatever viewport is set, and it has to span one pixel for each tile.
    context()->functions()->glViewport(0, 0, framebufferSize().width(), framebufferSize().height());
    m_effect->draw();
    framebufferObject()->release();
}
