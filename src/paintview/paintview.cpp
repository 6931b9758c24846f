#include "paintview/paintview.h"

#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "platform/x11/resolvedkey.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QApplication>
#include <QDateTime>
#include <QFocusEvent>
#include <QKeyEvent>
#include <QPainter>
#include <QScrollBar>

#include <cmath>

PaintView::PaintView(QWidget *parent, bool translucent, bool primary, bool unclipped, bool scrollBars,
                     Qt::WindowFlags toolbarFlags)
    : QGraphicsView(parent), m_paintBar(new PaintBar(this, toolbarFlags)), m_paintScene(nullptr), m_primary(primary)
{
    m_paintScene = new PaintScene(this, unclipped);
    if (!scrollBars) {
        setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    }
    setScene(m_paintScene);
    setAttribute(Qt::WA_TranslucentBackground, translucent);
    if (translucent) {
        QPalette transparent = palette();
        transparent.setBrush(QPalette::Base, Qt::transparent);
        setPalette(transparent);
    }
}

PaintView::~PaintView() = default;

void PaintView::setupView()
{
    setOptimizationFlags(OptimizationFlags(0x1) | DontSavePainterState);
    setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    setTransformationAnchor(AnchorUnderMouse);
    setFrameShape(QFrame::NoFrame);
    setAttribute(Qt::WA_InputMethodEnabled);
    setAttribute(Qt::WA_NoSystemBackground);
    setupPaintBar();
}

void PaintView::setOpacity(double opacity)
{
    m_opacity = opacity;
    update();
}

void PaintView::updateViewRect(const QRectF &rect)
{
    setSceneRect(rect);
    m_viewRectUpToDate = true;
}

void PaintView::setViewRectOutdated() { m_viewRectUpToDate = false; }

// Keeps both scroll bars where the current transform needs them.
void PaintView::resetScrollBars()
{
    const QTransform scroll = transform().inverted() * viewportTransform();
    const int x = horizontalScrollBar()->value() + qRound(scroll.dx());
    const int y = verticalScrollBar()->value() + qRound(scroll.dy());
    horizontalScrollBar()->setRange(x, x);
    verticalScrollBar()->setRange(y, y);
}

void PaintView::togglePaintBar()
{
    if (m_paintBar->isShown())
        hidePaintBar(false, true, false);
    else
        showPaintBar(true);
}

void PaintView::showPaintBar(bool animation)
{
    m_paintBarWanted = true;
    doShowPaintBar(animation);
}

void PaintView::hidePaintBar(bool reset, bool animation, bool temporary)
{
    if (temporary) {
        m_paintBar->hideBars(reset, animation);
        return;
    }
    m_paintBarWanted = false;
    doHidePaintBar(reset, animation);
}

void PaintView::toggleAnnotations()
{
    m_paintScene->setDisplayFlags(m_paintScene->displayFlags() ^ PaintScene::ShowAnnotations);
}

void PaintView::forwardKeyPress(QKeyEvent *event)
{
    QCoreApplication::sendEvent(m_paintScene, event);
    m_lastPressedKey = resolvedKey(event);
}

bool PaintView::execKeyBinding(int)
{
    return false; // no keys are bound yet
}

void PaintView::drawBackgroundLayer(QPainter *, const QRectF &) {}

void PaintView::drawBackground(QPainter *painter, const QRectF &rect)
{
    drawBackgroundLayer(painter, rect);
    QGraphicsView::drawBackground(painter, rect);
}

bool PaintView::eventFilter(QObject *watched, QEvent *event) { return QGraphicsView::eventFilter(watched, event); }

void PaintView::keyReleaseEvent(QKeyEvent *event) { QGraphicsView::keyReleaseEvent(event); }

// Ctrl has another meaning on annotations than in other scenes.

void PaintView::mousePressEvent(QMouseEvent *event)
{
    event->setModifiers(event->modifiers() & ~Qt::ControlModifier);
    QGraphicsView::mousePressEvent(event);
}

void PaintView::mouseReleaseEvent(QMouseEvent *event)
{
    event->setModifiers(event->modifiers() & ~Qt::ControlModifier);
    QGraphicsView::mouseReleaseEvent(event);
}

void PaintView::focusOutEvent(QFocusEvent *event)
{
    QGraphicsView::focusOutEvent(event);
    emit focusLost();
}

bool isColorPickerVisible()
{
    const QWidgetList windows = QApplication::topLevelWidgets();
    return std::any_of(windows.cbegin(), windows.cend(),
                       [](const QWidget *window) { return window->isVisible() && window->inherits("ColorPicker"); });
}

SceneDisplayFlagsGuard::SceneDisplayFlagsGuard(const PaintView *view, int flags) : m_scene(view->paintScene())
{
    if (!m_scene)
        return;
    m_formerFlags = m_scene->displayFlags();
    m_scene->setDisplayFlags(flags);
}

SceneDisplayFlagsGuard::~SceneDisplayFlagsGuard()
{
    if (m_scene)
        m_scene->setDisplayFlags(m_formerFlags);
}
