/*
 * Keeps the monitors and the text resolution of the desktop, and reports changes after a pause.
 * The signals of Qt's screens lead to noticeChange(), which marks a change and restarts the timer
 * m_rest. When that runs out, settle() takes the new layout, adapts scale, settings and fonts if
 * the resolution differs, and only then emits changed(). On Wayland, monitors that can be matched
 * to an output of the desktop also get their connector and pixel size from it.
 */
#include "utils/system/desktoplayout.h"

#include "app/applog.h"
#include "settings/globals.h"
#include "settings/settings.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"
#include "utils/system/waylandoutputs.h"

#include <QApplication>
#include <QPixmapCache>
#include <QScreen>
#include <QWidget>

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// A font measures texts for the resolution that it was made for, and the same one isn't taken again.
QFont renewed(const QFont &font)
{
    static const QPixmap device(1, 1);
    return {font, &device};
}

QFont slightlyLarger(QFont font)
{
    // pointSizeF() is -1 for a font whose size was set in pixels.
    if (font.pointSizeF() > 0)
        font.setPointSizeF(font.pointSizeF() + 1);
    else
        font.setPixelSize(font.pixelSize() + 1);
    return font;
}

void renewFonts()
{
    const QFont font = renewed(QApplication::font());
    QApplication::setFont(slightlyLarger(font));
    QApplication::setFont(font);
    const QWidgetList widgets = QApplication::allWidgets();
    for (QWidget *widget : widgets) {
        // Asked before setFont(), which changes the attribute. A widget without a font of its own
        // gets QFont() in the end, so that it goes on inheriting.
        const bool isOwn = widget->testAttribute(Qt::WA_SetFont);
        const QFont former = widget->font();
        widget->setFont(slightlyLarger(former));
        widget->setFont(isOwn ? former : QFont());
    }
}

// XWayland calls its monitors by the names of the desktop, else it numbers them in the desktop's order.
const WaylandOutput *outputOf(const Monitor &monitor, const QList<Monitor> &all, const QList<WaylandOutput> &outputs)
{
    const auto named = std::find_if(outputs.cbegin(), outputs.cend(),
                                    [&monitor](const WaylandOutput &output) { return output.name == monitor.name; });
    if (named != outputs.cend())
        return &*named;
    // Shorter names come first, so that a number 2 sorts before 10. The count of earlier names is
    // the index of the output: among names numbered 0 to 10, number 2 has two before it. The index
    // stays in range because the monitor is in the list itself and isn't earlier than itself.
    const auto isEarlier = [&monitor](const Monitor &other) {
        return std::pair(other.name.size(), other.name) < std::pair(monitor.name.size(), monitor.name);
    };
    return all.size() == outputs.size() ? &outputs.at(std::count_if(all.cbegin(), all.cend(), isEarlier)) : nullptr;
}

// A monitor of another resolution shows more, one of another scale shows the same larger: only the desktop knows.
void addWhatTheDesktopTells(QList<Monitor> &monitors)
{
    const QList<WaylandOutput> outputs = isWaylandSession() ? waylandOutputs() : QList<WaylandOutput>();
    const QList<Monitor> all = monitors;
    for (Monitor &monitor : monitors) {
        const WaylandOutput *const output = outputOf(monitor, all, outputs);
        if (!output || output->pixels.isEmpty() || monitor.geometry.isEmpty())
            continue;
        const auto area = [](const QSize &size) { return double(size.width()) * size.height(); };
        // The root turns a ratio of areas into one of lengths: 3840x2160 pixels shown as 1920x1080
        // give the root of 4, which is 2. Turned to 1080x1920, the area and the result are the
        // same.
        monitor.pixelSize = std::sqrt(area(output->pixels) / area(monitor.geometry.size())); // it may be turned
        monitor.connector = output->name;
    }
}

} // namespace

ScreenLayout ScreenLayout::current()
{
    ScreenLayout layout;
    layout.dpi = logicalDpiOf(nullptr);
    for (const QScreen *screen : QGuiApplication::screens())
        layout.monitors.append({.name = screen->name(), .geometry = screen->geometry()});
    addWhatTheDesktopTells(layout.monitors);
    return layout;
}

// The result points into the list of this layout, so it holds only while the layout lives and its
// list is unchanged. The same goes for nearestTo().
const Monitor *ScreenLayout::find(const QString &name) const
{
    const auto found = std::find_if(monitors.cbegin(), monitors.cend(),
                                    [&name](const Monitor &monitor) { return monitor.name == name; });
    return found == monitors.cend() ? nullptr : &*found;
}

const Monitor *ScreenLayout::nearestTo(const QPoint &point) const
{
    const auto nearest =
        std::min_element(monitors.cbegin(), monitors.cend(), [&point](const Monitor &a, const Monitor &b) {
            return distanceTo(a.geometry, point) < distanceTo(b.geometry, point);
        });
    return nearest == monitors.cend() ? nullptr : &*nearest;
}

// The first call needs the application object, which owns the instance and deletes it at the end.
DesktopLayout *DesktopLayout::instance()
{
    static auto *const layout = new DesktopLayout(QCoreApplication::instance());
    return layout;
}

// m_layout is filled by currentLayout() before this body runs, and that uses m_names, so m_names
// must stay declared before m_layout.
DesktopLayout::DesktopLayout(QObject *parent) : QObject(parent)
{
    using namespace std::chrono_literals;
    m_rest.setInterval(300ms);
    m_rest.setSingleShot(true);
    m_rest.callOnTimeout(this, &DesktopLayout::settle);
    for (const QScreen *screen : QGuiApplication::screens())
        watch(screen);
    connect(qGuiApp, &QGuiApplication::screenAdded, this, [this](const QScreen *screen) {
        watch(screen);
        emit screensChanging();
    });
    connect(qGuiApp, &QGuiApplication::screenRemoved, this, &DesktopLayout::screensChanging);
    connect(qGuiApp, &QGuiApplication::primaryScreenChanged, this, &DesktopLayout::screensChanging);
    // Connected before anyone else can be, so isChanging() is already true when other listeners
    // hear of the step.
    connect(this, &DesktopLayout::screensChanging, this, &DesktopLayout::noticeChange);
}

ScreenLayout DesktopLayout::currentLayout()
{
    ScreenLayout layout = ScreenLayout::current();
    m_names.replaceIn(layout.monitors);
    return layout;
}

void DesktopLayout::watch(const QScreen *screen)
{
    connect(screen, &QScreen::geometryChanged, this, &DesktopLayout::screensChanging);
    connect(screen, &QScreen::logicalDotsPerInchChanged, this, &DesktopLayout::noticeChange);
}

void DesktopLayout::noticeChange()
{
    m_isChanging = true;
    // Starts the wait anew: steps at 0, 100 and 250 ms lead to one settle() at 550 ms.
    m_rest.start();
}

void DesktopLayout::expectMore() { m_rest.start(); }

void DesktopLayout::settle()
{
    // Cleared first, so that a change noticed while the listeners below run starts a new round. It
    // is unset here when only expectMore() started the timer.
    if (!std::exchange(m_isChanging, false)) {
        emit rested();
        return;
    }
    const ScreenLayout former = std::exchange(m_layout, currentLayout());
    if (former.dpi != m_layout.dpi) {
        setInterfaceScale(uiScaleOf(nullptr), qGuiApp->devicePixelRatio());
        Settings::instance()->followScale();
        QPixmapCache::clear();
        renewFonts();
        logging::info("The scale of the interface is {} now", uiScale);
        emit scaleChanged();
    }
    emit changed(former, m_layout);
}
