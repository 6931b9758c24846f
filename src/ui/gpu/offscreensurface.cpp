/*
 * Gives painters and effects a framebuffer to draw into without a window, and tests beforehand
 * whether the driver is up to it. A surface starts without a context; the first resize() creates
 * one, then the paint device, then the effect of the derived class. Work on the paint device's
 * framebuffer that may interrupt other OpenGL code puts the previous context back, whereas
 * makeCurrent() and resolveTexture() leave the surface's own context current for the calls that
 * follow.
 */
#include "ui/gpu/offscreensurface.h"

#include "ui/gpu/contextswitch.h"

#include <QOpenGLFramebufferObject>
#include <QOpenGLFunctions>
#include <QOpenGLShaderProgram>
#include <QStringList>
#include <algorithm>

std::function<void()> enableGpuEffects;

namespace {

// Renderers that run on the processor are many times slower than the filters made for it.
bool isSoftwareRenderer(QOpenGLContext &context)
{
    // Needs a current context. The string holds more than the bare name, hence the search for a
    // part of it.
    const auto *name = reinterpret_cast<const char *>(context.functions()->glGetString(GL_RENDERER));
    const QString renderer = QString::fromLatin1(name).toLower();
    const QStringList softwareRenderers = {"llvmpipe", "softpipe", "swrast", "software", "swiftshader"};
    return std::any_of(softwareRenderers.begin(), softwareRenderers.end(),
                       [&renderer](const QString &software) { return renderer.contains(software); });
}

} // namespace

void setDefaultSurfaceFormat()
{
    QSurfaceFormat format;
    // A request, not a guarantee: the platform may give another version. The samples here are
    // those of default surfaces; framebuffer objects ask for their own number.
    format.setVersion(4, 6);
    format.setProfile(QSurfaceFormat::CoreProfile);
    format.setSamples(4);
    QSurfaceFormat::setDefaultFormat(format);
}

// The context is thrown away at once; creating it is what loads the driver.
void loadOpenGLDriver() { QOpenGLContext().create(); }

bool probeOpenGLSupport(int onlyHardware)
{
    QOpenGLContext context;
    if (!context.create())
        return false;
    QOffscreenSurface surface;
    surface.create();
    // The renderer's name and the feature tests below are read from the current context.
    if (!context.makeCurrent(&surface))
        return false;
    const bool isSupported =
        (!onlyHardware || !isSoftwareRenderer(context)) && QOpenGLFramebufferObject::hasOpenGLFramebufferObjects() &&
        QOpenGLFramebufferObject::hasOpenGLFramebufferBlit() && QOpenGLShaderProgram::hasOpenGLShaderPrograms() &&
        QOpenGLShader::hasOpenGLShaders(QOpenGLShader::Vertex) &&
        QOpenGLShader::hasOpenGLShaders(QOpenGLShader::Fragment) &&
        QOpenGLShader::hasOpenGLShaders(QOpenGLShader::Compute);
    // Lets go of the surface, which is destroyed before the context because it was declared later.
    context.doneCurrent();
    return isSupported;
}

// The base class ties itself to the context that is current now, so the right one must be current
// already.
FboPaintDevice::FboPaintDevice(QSurface *surface, const QSize &size, int samples)
    : QOpenGLPaintDevice(size), m_samples(samples), m_surface(surface)
{
    recreateFramebuffer();
}

FboPaintDevice::~FboPaintDevice() = default;

int FboPaintDevice::devType() const { return QInternal::OpenGL; }

void FboPaintDevice::ensureActiveTarget()
{
    // Qt calls this before it paints; another surface may have made its own context current in the
    // meantime.
    if (QOpenGLContext::currentContext() != context())
        context()->makeCurrent(m_surface);
    m_framebuffer->bind();
}

void FboPaintDevice::resize(const QSize &size)
{
    // recreateFramebuffer() reads the new size from the base class.
    setSize(size);
    recreateFramebuffer();
}

void FboPaintDevice::recreateFramebuffer()
{
    // The same size keeps the framebuffer and its content. Another size drops the content, and the
    // new framebuffer holds nothing defined until it is cleared or drawn over.
    if (m_framebuffer && m_framebuffer->size() == size())
        return;
    const ContextSwitch current(context(), m_surface);
    QOpenGLFramebufferObjectFormat format;
    format.setSamples(m_samples);
    // The painter needs the stencil buffer for clipping and for filling paths.
    format.setAttachment(QOpenGLFramebufferObject::CombinedDepthStencil);
    m_framebuffer = std::make_unique<QOpenGLFramebufferObject>(size(), format);
    context()->functions()->glViewport(0, 0, size().width(), size().height());
}

void FboPaintDevice::clear()
{
    const ContextSwitch current(context(), m_surface);
    QOpenGLFunctions *gl = context()->functions();
    m_framebuffer->bind();
    gl->glClearColor(0, 0, 0, 0);
    gl->glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    m_framebuffer->release();
}

QImage FboPaintDevice::toImage() const
{
    const ContextSwitch current(context(), m_surface);
    return m_framebuffer->toImage();
}

unsigned FboPaintDevice::takeResolvedTexture()
{
    QOpenGLFramebufferObject resolved(size(), QOpenGLFramebufferObject::CombinedDepthStencil);
    // The blit merges the samples of each pixel into one, as a multisampled buffer can't be read
    // like an ordinary texture. The painting itself stays untouched.
    QOpenGLFramebufferObject::blitFramebuffer(&resolved, m_framebuffer.get());
    // Hands the texture over, so it outlives the temporary framebuffer.
    return resolved.takeTexture();
}

OffscreenSurface::OffscreenSurface() { create(); }

OffscreenSurface::~OffscreenSurface()
{
    if (!m_context)
        return;
    makeCurrent();
    // Its framebuffer has to be freed while the context is current, so before the context is
    // deleted.
    m_paintDevice.reset();
    m_context->doneCurrent();
    delete m_context;
}

// The test is virtual: a derived surface whose effect failed gives a null image too.
QImage OffscreenSurface::toImage() const { return isValid() ? m_paintDevice->toImage() : QImage(); }

int OffscreenSurface::samples() const { return 8; }

void OffscreenSurface::createEffect() {}

bool OffscreenSurface::isValid() const { return m_paintDevice && m_paintDevice->framebufferObject()->isValid(); }

void OffscreenSurface::resize(const QSize &size)
{
    if (size.isNull())
        return;
    if (!m_context)
        createContext(size);
    if (m_paintDevice)
        m_paintDevice->resize(size);
}

void OffscreenSurface::createContext(const QSize &size)
{
    // Happens at the first size and not in the constructor, where samples() and createEffect()
    // would not reach the derived class.
    m_context = new QOpenGLContext(this);
    m_context->setFormat(requestedFormat());
    // A failure isn't tried again, as m_context is set by now. Without a paint device the surface
    // stays invalid and resize() and clear() do nothing.
    if (!m_context->create() || !m_context->makeCurrent(this))
        return;
    m_paintDevice = std::make_unique<FboPaintDevice>(this, size, samples());
    createEffect();
}

void OffscreenSurface::clear()
{
    if (m_paintDevice)
        m_paintDevice->clear();
}

void OffscreenSurface::makeCurrent()
{
    if (m_context && QOpenGLContext::currentContext() != m_context)
        m_context->makeCurrent(this);
}

QOpenGLFramebufferObject *OffscreenSurface::framebufferObject() const
{
    return m_paintDevice ? m_paintDevice->framebufferObject() : nullptr;
}

QSize OffscreenSurface::framebufferSize() const
{
    return m_paintDevice ? m_paintDevice->framebufferObject()->size() : QSize(0, 0);
}

unsigned OffscreenSurface::resolveTexture()
{
    if (!isValid())
        return 0;
    makeCurrent();
    return m_paintDevice->takeResolvedTexture();
}
