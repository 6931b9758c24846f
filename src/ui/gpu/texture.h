#pragma once

#include <QImage>
#include <QOpenGLTexture>
#include <memory>

// An empty texture with one byte for each channel.
std::unique_ptr<QOpenGLTexture> createTexture(const QSize &size);

// A texture with the pixels of the image, the lowest row first and with premultiplied colours, as a framebuffer
// holds them.
std::unique_ptr<QOpenGLTexture> uploadTexture(const QImage &image);
