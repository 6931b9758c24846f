#include "ui/widgets/menubutton.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/inputhelpers.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QPainter>
#include <QPainterPath>
#include <QPointer>
#include <QProxyStyle>
#include <QSlider>
#include <QStyleOption>
#include <QWheelEvent>
#include <QWindow>

#include <utility>

// Draws the mark of the menu as a small triangle in a corner of the button.
class DropdownArrowStyle : public QProxyStyle
{
    Q_OBJECT

public:
    QColor arrowColor = Qt::transparent;
    QPoint arrowOffset;
    int arrowKind = MenuButton::BottomRightArrow;

    void drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                       const QWidget *widget) const override
    {
        if (element != PE_IndicatorArrowDown)
            QProxyStyle::drawPrimitive(element, option, painter, widget);
        else if (arrowColor != QColor(Qt::transparent))
            drawArrow(painter, widget ? widget->size() : option->rect.size());
    }

    int pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const override
    {
        return metric == PM_MenuButtonIndicator ? 0 : QProxyStyle::pixelMetric(metric, option, widget);
    }

private:
    void drawArrow(QPainter *painter, const QSize &size) const
    {
        const int longSide = qMax(size.width(), size.height());
        QPointF origin;
        QPolygonF triangle;
        if (arrowKind == MenuButton::TopRightCorner) {
            const double side = longSide / 5.0;
            origin = QPointF(size.width(), 0);
            triangle = {{0, side}, {0, 0}, {-side, 0}};
        } else {
            const double side = longSide / 9.0;
            origin = QPointF(size.width() - side, size.height() - qRound(side));
            triangle = {{-side, 0}, {0, side}, {side, 0}};
        }
        QPainterPath path;
        path.addPolygon(triangle);
        path.closeSubpath();
        painter->save();
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setWorldTransform(
            QTransform::fromTranslate(origin.x() + arrowOffset.x(), origin.y() + arrowOffset.y()));
        painter->fillPath(path, arrowColor);
        painter->restore();
    }
};

namespace {

constexpr int closeCheckInterval = 30; // ms
constexpr int closeDelay = 210;

} // namespace

MenuButton::MenuButton(QWidget *parent) : WheelableButton(parent), m_arrowStyle(new DropdownArrowStyle)
{
    setAttribute(Qt::WA_Hover);
    m_arrowStyle->setParent(this);
    setStyle(m_arrowStyle);
    m_autoCloseTimer.setInterval(closeCheckInterval);
    connect(&m_autoCloseTimer, &QTimer::timeout, this, &MenuButton::watchPointer);
}

void MenuButton::setArrow(const QColor &color, const QPoint &offset)
{
    m_arrowStyle->arrowColor = color;
    m_arrowStyle->arrowOffset = offset;
    update();
}

void MenuButton::setArrowKind(int kind)
{
    m_arrowStyle->arrowKind = kind;
    update();
}

bool MenuButton::event(QEvent *event)
{
    switch (event->type()) {
    case QEvent::HoverEnter:
        event->accept();
        if (!m_hovered)
            enterHover();
        break;
    case QEvent::HoverLeave:
        m_hovered = false;
        event->accept();
        break;
    case QEvent::Hide:
        if (menu())
            menu()->close();
        break;
    default:
        break;
    }
    return WheelableButton::event(event);
}

void MenuButton::enterHover()
{
    if (showMenuOnHover) {
        startWatch();
        if (!isCheckable() || isChecked()) {
            m_openedByHover = true;
            QTimer::singleShot(0, this, &QPushButton::showMenu);
        }
    }
    m_hovered = isCursorOverWidget(this);
}

void MenuButton::startWatch()
{
    if (!autoCloseMenu || m_autoCloseTimer.isActive())
        return;
    m_autoCloseCountdown = closeDelay;
    m_autoCloseTimer.start();
}

// Ends also when the menu was closed by other means or taken away: the pointer may then rest there for hours.
void MenuButton::watchPointer()
{
    const bool isMenuOpen = menu() && menu()->isVisible();
    // The framework takes the button of a quick click that closed another menu for held until the next click.
    const bool isMenuUsed = isMenuOpen && (isCursorOverWidget(menu()) || isMouseButtonDown());
    if (isMenuUsed || (isVisible() && isCursorOverWidget(this))) {
        m_autoCloseCountdown = closeDelay;
        return;
    }
    m_autoCloseCountdown -= closeCheckInterval;
    if (m_autoCloseCountdown > 0)
        return;
    m_autoCloseTimer.stop();
    m_hovered = false;
    if (isMenuOpen)
        menu()->close();
}

bool MenuButton::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::Wheel)
        return filterWheel(watched, static_cast<QWheelEvent *>(event));
    return watched == menu() && menu() && filterMenuEvent(event);
}

bool MenuButton::filterWheel(QObject *watched, QWheelEvent *event)
{
    if (!wheelEnabled)
        return false;
    if (auto *slider = watched->property("WheelProxy").value<QSlider *>()) {
        if (const int step = wheelStepFromEvent(m_proxyWheelAccumulator, event))
            slider->setValue(slider->value() + step * slider->singleStep());
    } else {
        wheelEvent(event);
    }
    return true;
}

bool MenuButton::filterMenuEvent(QEvent *event)
{
    switch (event->type()) {
    case QEvent::KeyPress:
        if (static_cast<QKeyEvent *>(event)->key() == Qt::Key_Escape) {
            menu()->close();
            return true;
        }
        [[fallthrough]];
    case QEvent::KeyRelease:
        // While the menu is open, shortcuts work and typing goes on.
        if (parent())
            QCoreApplication::postEvent(parent(), event->clone());
        return true;
    case QEvent::MouseButtonPress:
        return showMenuOnHover && passPressOn(static_cast<QMouseEvent *>(event));
    case QEvent::Resize:
        placeMenu();
        return false;
    case QEvent::Show:
        placeMenu();
        startWatch(); // while another menu was open, the pointer could come here unseen
        return false;
    case QEvent::Close:
        if (isChecked() && !autoExclusive() && isCursorOverWidget(this))
            setChecked(false);
        return false;
    default:
        return false;
    }
}

// Nobody has asked for a menu that opens on hover: a press beside it is meant for what
// lies there, not for closing the menu. The first one on the button asks for it.
bool MenuButton::passPressOn(const QMouseEvent *press)
{
    const bool isFirst = std::exchange(m_openedByHover, false);
    const QPointF position = press->globalPosition();
    if (menu()->geometry().contains(position.toPoint()))
        return false;
    if (isCursorOverWidget(this))
        return isFirst && !isCheckable(); // else it switches the button
    menu()->close();
    const QWidget *target = QApplication::widgetAt(position.toPoint());
    QWindow *window = target ? target->window()->windowHandle() : nullptr;
    if (!window)
        return true;
    // Not before the event loop of the menu has ended.
    QTimer::singleShot(0, window, [window, position, button = press->button(), modifiers = press->modifiers()] {
        const auto send = [&](QEvent::Type type, Qt::MouseButtons buttons) {
            const QPointF local = window->mapFromGlobal(position);
            QMouseEvent event(type, local, local, position, button, buttons, modifiers);
            QCoreApplication::sendEvent(window, &event);
        };
        const QPointer<QWindow> alive(window);
        const bool isReleased = !QGuiApplication::mouseButtons().testFlag(button);
        send(QEvent::MouseButtonPress, button);
        if (alive && isReleased)
            send(QEvent::MouseButtonRelease, Qt::NoButton);
    });
    return true;
}

void MenuButton::placeMenu()
{
    menu()->adjustSize();
    QPoint position(mapToGlobal(QPoint(0, 0)).x(), menu()->y());
    if (menuAlignment == Qt::AlignRight)
        position.rx() += width() - menu()->width();
    menu()->move(keepRectOnScreen({position + menuOffset, menu()->size()}));
    menu()->adjustSize();
}

#include "menubutton.moc"
