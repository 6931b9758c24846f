#pragma once

#include "ui/filters/imagefilters.h"

#include <QOpenGLBuffer>
#include <QOpenGLVertexArrayObject>
#include <QSize>
#include <memory>

class QOpenGLShaderProgram;
class QOpenGLTexture;

// Draws one pixel for each tile of an image, the average around a random point of the tile. Every call needs the
// context in which it was made.
class OpenGLMosaicEffect
{
public:
    OpenGLMosaicEffect();
    virtual ~OpenGLMosaicEffect();

    bool isValid() const; // the program is linked
    void setImage(const QImage &image, const ImagePart &part = {});
    void setSourceTexture(unsigned texture, const QSize &size);
    double setSeed(int seed);
    void draw();

    double tileSize = 1.0;

private:
    void createGeometry();

    unsigned m_source = 0;
    QSize m_sourceSize;
    ImagePart m_part;
    double m_seed = 0;
    std::unique_ptr<QOpenGLTexture> m_uploaded;
    std::unique_ptr<QOpenGLShaderProgram> m_program;
    QOpenGLBuffer m_positions;
    QOpenGLBuffer m_textureCoordinates;
    QOpenGLVertexArrayObject m_vertexArray;
};
