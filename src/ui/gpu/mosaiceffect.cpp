/*
 * Draws a single quad over the current viewport and leaves it to a fragment shader to work out
 * each tile's pixel. The source is either an image uploaded and owned here or a texture borrowed
 * from the caller; setting one replaces the other. Seed, tile size and part are only stored, and
 * reach the shader as uniforms in draw(). The caller binds the target framebuffer and sets the
 * viewport first.
 */
#include "ui/gpu/mosaiceffect.h"

#include "ui/gpu/texture.h"

#include <QMatrix4x4>
#include <QOpenGLContext>
#include <QOpenGLFunctions>
#include <QOpenGLShaderProgram>
#include <QRandomGenerator>
#include <array>

namespace {

constexpr int corners = 4;
using Corners = std::array<float, 2 * corners>;

void fillBuffer(QOpenGLBuffer &buffer, const Corners &points)
{
    buffer.create();
    buffer.bind();
    // Copies the points, so the caller's temporary array may go.
    buffer.allocate(points.data(), int(sizeof(points)));
    buffer.release();
}

void attachBuffer(QOpenGLShaderProgram &program, QOpenGLBuffer &buffer, const char *attribute)
{
    buffer.bind();
    // Records the buffer bound at this moment in the bound vertex array, which is why the buffer
    // can be released right after.
    program.setAttributeBuffer(attribute, GL_FLOAT, 0, 2);
    program.enableAttributeArray(attribute);
    buffer.release();
}

} // namespace

OpenGLMosaicEffect::OpenGLMosaicEffect()
{
    // Without a context there is no program: isValid() stays false and draw() does nothing.
    if (!QOpenGLContext::currentContext())
        return;
    m_program = std::make_unique<QOpenGLShaderProgram>();
    m_program->addShaderFromSourceFile(QOpenGLShader::Vertex, ":/Corvella/shaders/mosaic.vert");
    m_program->addShaderFromSourceFile(QOpenGLShader::Fragment, ":/Corvella/shaders/mosaic.frag");
    if (m_program->link())
        createGeometry();
    else
        qWarning("Could not link shader program:\n%s", qPrintable(m_program->log()));
}

OpenGLMosaicEffect::~OpenGLMosaicEffect() = default;

void OpenGLMosaicEffect::createGeometry()
{
    m_vertexArray.create();
    const QOpenGLVertexArrayObject::Binder bound(&m_vertexArray);
    // Top left, bottom left, top right, bottom right: the order in which a strip of two triangles
    // fills the square. The texture coordinates follow the same order.
    fillBuffer(m_positions, {-1, 1, -1, -1, 1, 1, 1, -1});
    fillBuffer(m_textureCoordinates, {0, 1, 0, 0, 1, 1, 1, 0});
}

bool OpenGLMosaicEffect::isValid() const { return m_program && m_program->isLinked() && m_vertexArray.isCreated(); }

void OpenGLMosaicEffect::setImage(const QImage &image, const ImagePart &part)
{
    if (image.isNull() || !QOpenGLContext::currentContext())
        return;
    m_uploaded = uploadTexture(image);
    m_uploaded->setMinMagFilters(QOpenGLTexture::Nearest, QOpenGLTexture::Nearest);
    // Resets the part to the whole texture, so the real part has to be set after it.
    setSourceTexture(m_uploaded->textureId(), image.size());
    m_part = {part.pos, part.wholeSizeFor(image)};
}

void OpenGLMosaicEffect::setSourceTexture(unsigned texture, const QSize &size)
{
    if (!texture || size.isNull())
        return;
    // Only borrowed: the caller keeps the texture alive until the last draw() that uses it.
    m_source = texture;
    m_sourceSize = size;
    m_part = {QPoint(), size};
}

double OpenGLMosaicEffect::setSeed(int seed)
{
    // The same seed gives the same number, from 0 up to but not including 1; negative seeds wrap
    // to large unsigned ones.
    m_seed = QRandomGenerator(quint32(seed)).generateDouble();
    return m_seed;
}

void OpenGLMosaicEffect::draw()
{
    const QOpenGLContext *context = QOpenGLContext::currentContext();
    if (!context || !isValid())
        return;
    QOpenGLFunctions *gl = context->functions();
    const QOpenGLVertexArrayObject::Binder bound(&m_vertexArray);
    m_program->bind();
    gl->glActiveTexture(GL_TEXTURE0);
    // No sampler uniform is set, so samplers read unit 0, their default.
    gl->glBindTexture(GL_TEXTURE_2D, m_source);
    attachBuffer(*m_program, m_positions, "vertexCoord");
    attachBuffer(*m_program, m_textureCoordinates, "texCoord");

    QMatrix4x4 transform;
    transform.ortho(-1, 1, -1, 1, -1, 1);
    m_program->setUniformValue("vertexTransform", transform);
    m_program->setUniformValue("texRes", QSizeF(m_part.wholeSize));
    // With a whole height of 100 and a part 30 high at y = 10, 60 rows lie below the part.
    const int below = m_part.wholeSize.height() - m_part.pos.y() - m_sourceSize.height(); // rows count upwards here
    m_program->setUniformValue("partPos", QPointF(m_part.pos.x(), below));
    m_program->setUniformValue("partSize", QSizeF(m_sourceSize));
    m_program->setUniformValue("tileSize", float(tileSize));
    m_program->setUniformValue("randSeed", float(m_seed));
    // Each pixel replaces the old one, transparent ones too. Blending stays off afterwards.
    gl->glDisable(GL_BLEND);
    gl->glDrawArrays(GL_TRIANGLE_STRIP, 0, corners);

    m_program->release();
    gl->glBindTexture(GL_TEXTURE_2D, 0);
}
