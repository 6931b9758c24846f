/*
 * Creates plain two-dimensional textures and fills them from images in the layout the effects
 * expect. Both functions need a current context, and the caller must keep one current when the
 * texture is destroyed.
 */
#include "ui/gpu/texture.h"

#include <QOpenGLContext>

std::unique_ptr<QOpenGLTexture> createTexture(const QSize &size)
{
    const QOpenGLContext *context = QOpenGLContext::currentContext();
    // OpenGL ES 2 doesn't know sized formats such as RGBA8.
    const bool isOldEmbedded = context && context->isOpenGLES() && context->format().majorVersion() < 3;

    auto texture = std::make_unique<QOpenGLTexture>(QOpenGLTexture::Target2D);
    texture->setFormat(isOldEmbedded ? QOpenGLTexture::RGBAFormat : QOpenGLTexture::RGBA8_UNorm);
    texture->setSize(size.width(), size.height());
    texture->setMipLevels(1);
    texture->allocateStorage(QOpenGLTexture::RGBA, QOpenGLTexture::UInt8);
    texture->setWrapMode(QOpenGLTexture::ClampToEdge);
    return texture;
}

std::unique_ptr<QOpenGLTexture> uploadTexture(const QImage &image)
{
    // Four bytes for each pixel leave no padding between rows, so the data can be passed on in one
    // block.
    const QImage pixels = image.convertToFormat(QImage::Format_RGBA8888_Premultiplied).mirrored();
    auto texture = createTexture(pixels.size());
    texture->setData(QOpenGLTexture::RGBA, QOpenGLTexture::UInt8, pixels.constBits());
    return texture;
}
