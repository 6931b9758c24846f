#include "ui/windows/geometryguard.h"

#include <QEvent>
#include <QTimer>
#include <QWidget>

namespace {
// A window manager that insists on another geometry answers each correction with
// the next change. After a few of them the guard only tries now and then.
constexpr int quickRestores = 5;
constexpr int slowRestoreMs = 500;
constexpr int calmMs = 2000;
} // namespace

GeometryGuard::GeometryGuard(QWidget *widget) : QObject(widget), m_widget(widget) { widget->installEventFilter(this); }

void GeometryGuard::setGeometry(const QRect &geometry)
{
    m_geometry = geometry;
    m_widget->setGeometry(geometry);
}

bool GeometryGuard::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == m_widget) {
        const bool isMovedAway =
            event->type() == QEvent::Move && m_widget->geometry().topLeft() != m_geometry.topLeft();
        const bool isResized = event->type() == QEvent::Resize && m_widget->size() != m_geometry.size();
        if (isMovedAway || isResized)
            restoreLater();
    }
    return QObject::eventFilter(watched, event);
}

void GeometryGuard::restoreLater()
{
    if (m_restorePending)
        return;
    m_restorePending = true;
    if (!m_sinceRestore.isValid() || m_sinceRestore.elapsed() > calmMs)
        m_recentRestores = 0;
    QTimer::singleShot(m_recentRestores < quickRestores ? 0 : slowRestoreMs, this, [this] {
        m_restorePending = false;
        ++m_recentRestores;
        m_sinceRestore.start();
        m_widget->setGeometry(m_geometry);
    });
}
