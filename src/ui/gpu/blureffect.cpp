#include "ui/gpu/blureffect.h"

#include "ui/gpu/texture.h"

#include <QOpenGLContext>
#include <QOpenGLExtraFunctions>
#include <QOpenGLShaderProgram>

namespace {

constexpr int groupSize = 32; // as in the shaders

std::unique_ptr<QOpenGLShaderProgram> computeProgram(const QString &path)
{
    auto program = std::make_unique<QOpenGLShaderProgram>();
    if (!program->addShaderFromSourceFile(QOpenGLShader::Compute, path) || !program->link())
        qWarning("Could not link shader program:\n%s", qPrintable(program->log()));
    return program;
}

void runPass(QOpenGLShaderProgram &program, int radius, unsigned source, unsigned target, const QSize &size)
{
    QOpenGLExtraFunctions *gl = QOpenGLContext::currentContext()->extraFunctions();
    gl->glBindImageTexture(0, source, 0, GL_FALSE, 0, GL_READ_WRITE, GL_RGBA8);
    gl->glBindImageTexture(1, target, 0, GL_FALSE, 0, GL_READ_WRITE, GL_RGBA8);
    program.bind();
    program.setUniformValue("radius", radius);
    gl->glDispatchCompute(GLuint((size.width() + groupSize - 1) / groupSize),
                          GLuint((size.height() + groupSize - 1) / groupSize), 1);
    gl->glMemoryBarrier(GL_SHADER_IMAGE_ACCESS_BARRIER_BIT | GL_TEXTURE_FETCH_BARRIER_BIT);
    program.release();
}

} // namespace

OpenGLBlurEffect::OpenGLBlurEffect()
{
    if (!QOpenGLContext::currentContext())
        return;
    m_vertical = computeProgram(":/Corvella/shaders/blur_v.comp");
    m_horizontal = computeProgram(":/Corvella/shaders/blur_h.comp");
}

OpenGLBlurEffect::~OpenGLBlurEffect() = default;

bool OpenGLBlurEffect::isValid() const
{
    return m_vertical && m_vertical->isLinked() && m_horizontal && m_horizontal->isLinked();
}

void OpenGLBlurEffect::setImage(const QImage &image)
{
    if (image.isNull() || !QOpenGLContext::currentContext())
        return;
    m_uploaded = uploadTexture(image);
    setSourceTexture(m_uploaded->textureId(), image.size());
}

void OpenGLBlurEffect::setSourceTexture(unsigned texture, const QSize &size)
{
    if (!texture || size.isNull())
        return;
    m_source = texture;
    if (m_intermediate && QSize(m_intermediate->width(), m_intermediate->height()) == size)
        return;
    if (!QOpenGLContext::currentContext())
        return;
    m_intermediate = createTexture(size);
    m_result = createTexture(size);
    m_result->setMinMagFilters(QOpenGLTexture::Linear, QOpenGLTexture::Linear);
}

void OpenGLBlurEffect::run()
{
    if (!QOpenGLContext::currentContext() || !m_intermediate || !isValid())
        return;
    const QSize size(m_intermediate->width(), m_intermediate->height());
    runPass(*m_vertical, radius, m_source, m_intermediate->textureId(), size);
    runPass(*m_horizontal, radius, m_intermediate->textureId(), m_result->textureId(), size);

    QOpenGLExtraFunctions *gl = QOpenGLContext::currentContext()->extraFunctions();
    gl->glBindImageTexture(0, 0, 0, GL_FALSE, 0, GL_READ_WRITE, GL_RGBA8);
    gl->glBindImageTexture(1, 0, 0, GL_FALSE, 0, GL_READ_WRITE, GL_RGBA8);
}

unsigned OpenGLBlurEffect::resultTexture() const { return m_result ? m_result->textureId() : 0; }
