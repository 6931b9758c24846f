#pragma once

#include <QOpenGLContext>

// Makes a context current and brings the one before it back at the end.
class ContextSwitch
{
public:
    ContextSwitch(QOpenGLContext *context, QSurface *surface)
        : m_context(context), m_previous(QOpenGLContext::currentContext()),
          m_previousSurface(m_previous ? m_previous->surface() : nullptr)
    {
        context->makeCurrent(surface);
    }
    ~ContextSwitch()
    {
        if (m_previous)
            m_previous->makeCurrent(m_previousSurface);
        else
            m_context->doneCurrent();
    }
    Q_DISABLE_COPY(ContextSwitch)

private:
    QOpenGLContext *m_context;
    QOpenGLContext *m_previous;
    QSurface *m_previousSurface;
};
