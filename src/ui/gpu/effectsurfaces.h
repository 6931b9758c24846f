#pragma once

#include "ui/filters/imagefilters.h"
#include "ui/gpu/offscreensurface.h"

#include <QColor>
#include <QOpenGLTextureBlitter>

class OpenGLBlurEffect;
class OpenGLMosaicEffect;

// What the surfaces that blur have in common.
class BlurringSurface : public OffscreenSurface
{
public:
    BlurringSurface();
    ~BlurringSurface() override;

    bool isValid() const override;

protected:
    void createEffect() override;
    void blurPainting();

    std::unique_ptr<OpenGLBlurEffect> m_effect;
    QOpenGLTextureBlitter m_blitter;
    unsigned m_resolved = 0; // the texture of the painting that was blurred
};

// Puts a soft halo under whatever was painted into it.
class ShadowSurface : public BlurringSurface
{
public:
    void initialise() override;

    void setRadius(int radius);
    void setColor(const QColor &color); // an invalid one leaves the halo in the colours of the content
    void render();

private:
    QColor m_color;
};

// Blurs an image, or what was painted into it when it was given none.
class BlurSurface : public BlurringSurface
{
public:
    QImage toImage() const override;
    void initialise() override;

    void setImage(const QImage &image);
    void setRadius(int radius);
    void render();

private:
    QImage m_image;
};

// Reduces an image to one pixel for each tile.
class MosaicSurface : public OffscreenSurface
{
public:
    MosaicSurface();
    ~MosaicSurface() override;

    QImage toImage() const override;
    int samples() const override;
    void initialise() override;
    bool isValid() const override;

    double setImage(const QImage &image, int seed, double tileSize, const ImagePart &part = {});
    void render();

protected:
    void createEffect() override;

private:
    std::unique_ptr<OpenGLMosaicEffect> m_effect;
    QImage m_image;
    unsigned m_resolved = 0;
};
