#include "utils/system/desktoplayout.h"

#include "app/applog.h"
#include "settings/globals.h"
#include "settings/settings.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QPixmapCache>
#include <QScreen>
#include <QWidget>

#include <algorithm>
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
        const bool isOwn = widget->testAttribute(Qt::WA_SetFont);
        const QFont former = widget->font();
        widget->setFont(slightlyLarger(former));
        widget->setFont(isOwn ? former : QFont());
    }
}

} // namespace

ScreenLayout ScreenLayout::current()
{
    ScreenLayout layout;
    layout.dpi = logicalDpiOf(nullptr);
    for (const QScreen *screen : QGuiApplication::screens())
        layout.monitors.append({screen->name(), screen->geometry()});
    return layout;
}

QRect ScreenLayout::geometryOf(const QString &monitor) const
{
    const auto found = std::find_if(monitors.cbegin(), monitors.cend(),
                                    [&monitor](const Monitor &other) { return other.name == monitor; });
    return found == monitors.cend() ? QRect() : found->geometry;
}

DesktopLayout *DesktopLayout::instance()
{
    static auto *const layout = new DesktopLayout(QCoreApplication::instance());
    return layout;
}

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
    connect(this, &DesktopLayout::screensChanging, this, &DesktopLayout::noticeChange);
}

ScreenLayout DesktopLayout::currentLayout()
{
    ScreenLayout layout = ScreenLayout::current();
    m_names.replaceIn(layout.monitors);
    return layout;
}

QString DesktopLayout::nameOf(const QScreen *screen) const { return m_names.firstNameOf(screen->name()); }

void DesktopLayout::watch(const QScreen *screen)
{
    connect(screen, &QScreen::geometryChanged, this, &DesktopLayout::screensChanging);
    connect(screen, &QScreen::logicalDotsPerInchChanged, this, &DesktopLayout::noticeChange);
}

void DesktopLayout::noticeChange()
{
    m_isChanging = true;
    m_rest.start();
}

void DesktopLayout::expectMore() { m_rest.start(); }

void DesktopLayout::settle()
{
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
