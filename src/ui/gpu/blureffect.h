#pragma once

#include <QSize>
#include <memory>

class QImage;
class QOpenGLShaderProgram;
class QOpenGLTexture;

// A Gaussian blur in two passes of compute work. Every call needs the context in which it was made.
class OpenGLBlurEffect
{
public:
    OpenGLBlurEffect();
    virtual ~OpenGLBlurEffect();

    bool isValid() const; // both programs are linked
    void setImage(const QImage &image);
    void setSourceTexture(unsigned texture, const QSize &size);
    void run();
    unsigned resultTexture() const;

    int radius = 1;

private:
    unsigned m_source = 0;
    std::unique_ptr<QOpenGLTexture> m_uploaded;
    std::unique_ptr<QOpenGLTexture> m_intermediate;
    std::unique_ptr<QOpenGLTexture> m_result;
    std::unique_ptr<QOpenGLShaderProgram> m_vertical;
    std::unique_ptr<QOpenGLShaderProgram> m_horizontal;
};
