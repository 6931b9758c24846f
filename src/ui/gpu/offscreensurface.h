#pragma once

#include <QImage>
#include <QOffscreenSurface>
#include <QOpenGLPaintDevice>
#include <functional>
#include <memory>

class QOpenGLContext;
class QOpenGLFramebufferObject;

void setDefaultSurfaceFormat();            // before the application object exists
void loadOpenGLDriver();                   // takes a while; on any thread, so that the first use of OpenGL doesn't
bool probeOpenGLSupport(int onlyHardware); // whether a graphics card can run the effects

extern std::function<void()> enableGpuEffects; // tries to; set at start, called once by the first effect

// Lets a painter draw into a framebuffer object.
class FboPaintDevice : public QOpenGLPaintDevice
{
public:
    FboPaintDevice(QSurface *surface, const QSize &size, int samples);
    ~FboPaintDevice() override;

    int devType() const override;
    void ensureActiveTarget() override;

    void resize(const QSize &size);
    void clear();
    QImage toImage() const;
    unsigned takeResolvedTexture(); // the context must be current; the caller owns the texture
    QOpenGLFramebufferObject *framebufferObject() const { return m_framebuffer.get(); }

private:
    void recreateFramebuffer();

    std::unique_ptr<QOpenGLFramebufferObject> m_framebuffer;
    int m_samples = 0;
    QSurface *m_surface = nullptr;
};

// A surface without a window, with a context and a framebuffer of its own. GUI thread only.
class OffscreenSurface : public QOffscreenSurface
{
public:
    OffscreenSurface();
    ~OffscreenSurface() override;

    virtual QImage toImage() const; // null when the surface isn't valid
    virtual int samples() const;
    virtual void initialise() = 0; // smallest size, no content
    virtual bool isValid() const;

    void resize(const QSize &size);
    void clear();
    void makeCurrent();
    FboPaintDevice *paintDevice() const { return m_paintDevice.get(); }
    QOpenGLFramebufferObject *framebufferObject() const;
    QSize framebufferSize() const;
    unsigned resolveTexture(); // 0 when the surface isn't valid; the caller owns the texture

protected:
    virtual void createEffect(); // called once, with the new context current
    QOpenGLContext *context() const { return m_context; }

private:
    void createContext(const QSize &size);

    QOpenGLContext *m_context = nullptr; // from the first size on, even if it couldn't be made
    std::unique_ptr<FboPaintDevice> m_paintDevice;
};
