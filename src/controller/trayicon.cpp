#include "controller/trayicon.h"

#include "controller/desktopnotices.h"
#include "controller/panelwatcher.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "platform/x11/launchfeedback.h"
#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "utils/images/appicon.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QCursor>
#include <QLabel>
#include <QPainter>
#include <QPixmapCache>
#include <QPushButton>
#include <QToolTip>

#include <algorithm>

namespace {

constexpr int frameInterval = 80;
constexpr int leastFrames = 5; // so that a short work doesn't flicker
constexpr int monochromeAlpha = 1;
constexpr int longestTurn = 2500; // ms, of a notice while others wait
constexpr int dockingTime = 500;  // until a new icon has its place, which a balloon points to

QColor panelTextColor() { return Themer::isSystemDarkMode() ? Qt::white : Qt::black; }

// Panels differ in height, and a picture that is drawn larger than it is looks blurred.
QList<int> panelIconExtents()
{
    QList<int> extents{22, 24, 32, 48};
    if (const int usual = defaultSmallIconExtent(); !extents.contains(usual))
        extents.prepend(usual);
    return extents;
}

QPixmap paintRim(const QPixmap &marks)
{
    constexpr double rimOpacity = 0.5;
    const QPixmap shade = tintedPixmap(marks, Qt::black);
    QPixmap pixmap(marks.size());
    pixmap.setDevicePixelRatio(marks.devicePixelRatio());
    pixmap.fill(Qt::transparent);
    QPainter painter(&pixmap);
    for (const int x : {-1, 0, 1}) {
        for (const int y : {-1, 0, 1})
            painter.drawPixmap(x, y, shade);
    }
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.fillRect(pixmap.rect(), QColor::fromRgbF(0, 0, 0, rimOpacity));
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter.drawPixmap(0, 0, marks);
    return pixmap;
}

// No desktop tells the colour of its panel: on a light one, white marks are seen by their dark rim.
QPixmap withRim(const QPixmap &marks)
{
    const QString key = QStringLiteral("trayRim%1").arg(marks.cacheKey());
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = paintRim(marks);
        QPixmapCache::insert(key, pixmap);
    }
    return pixmap;
}

bool tellsMoreThanSuccess(const Bubble &bubble)
{
    return bubble.icon != QSystemTrayIcon::Information || bubble.onClicked;
}

QWidget *openBalloon()
{
    const QWidgetList windows = QApplication::topLevelWidgets();
    const auto balloon = std::find_if(windows.begin(), windows.end(), [](const QWidget *window) {
        return window->isVisible() && window->inherits("QBalloonTip");
    });
    return balloon == windows.end() ? nullptr : *balloon;
}

// A balloon has an icon and a button for usual screens, and can't grow once it is open: blanks behind its title hold
// the room for larger ones.
constexpr int balloonIconExtent = 18;
constexpr int balloonButtonExtent = 15;

QString roomForLargerParts()
{
    const int growth = scaled(balloonIconExtent + balloonButtonExtent) - balloonIconExtent - balloonButtonExtent;
    const int blank = QFontMetrics(QApplication::font("QLabel")).horizontalAdvance(QChar::Nbsp);
    return growth > 0 ? QString(growth / qMax(1, blank) + 2, QChar::Nbsp) : QString();
}

void enlargeParts(const QWidget *balloon, const QString &room)
{
    const QList<QLabel *> labels = balloon->findChildren<QLabel *>();
    const auto title = std::find_if(labels.begin(), labels.end(),
                                    [&room](const QLabel *label) { return label->text().endsWith(room); });
    const auto icon =
        std::find_if(labels.begin(), labels.end(), [](const QLabel *label) { return !label->pixmap().isNull(); });
    auto *button = balloon->findChild<QPushButton *>();
    if (title == labels.end() || icon == labels.end() || !button)
        return;
    const int lineHeight = (*title)->sizeHint().height();
    (*title)->setText((*title)->text().chopped(room.size()));
    (*icon)->setPixmap(appIconPixmap(qMin(scaled(balloonIconExtent), lineHeight)));
    const int extent = qMin(scaled(balloonButtonExtent), lineHeight);
    constexpr double crossPart = 0.7;
    button->setFixedSize(extent, extent);
    button->setIcon(icons::cross(qRound(crossPart * extent), QToolTip::palette().color(QPalette::ToolTipText)));
    button->setIconSize(button->size());
}

} // namespace

TrayIcon::TrayIcon(QObject *parent, TrayMenu *menu) : QObject(parent), m_menu(menu)
{
    connect(menu, &QMenu::aboutToShow, menu, &TrayMenu::updateContent);
    connect(menu, &QMenu::triggered, this, &endLaunchFeedback);
    m_bubbleTimer.setSingleShot(true);
    connect(&m_bubbleTimer, &QTimer::timeout, this, &TrayIcon::showNextBubble);
    connect(&m_balloonTimer, &QTimer::timeout, this, &TrayIcon::closeForgottenBalloon);
    connect(Themer::instance(), &Themer::systemDarkModeChanged, this, &TrayIcon::updateIcon);
}

TrayIcon::~TrayIcon() = default;

void TrayIcon::setToolTip(const QString &text)
{
    m_toolTip = text;
    if (m_docked)
        m_docked->setToolTip(text);
}

QRect TrayIcon::geometry() const { return m_docked ? m_docked->geometry() : QRect(); }

void TrayIcon::setColor(const QColor &color)
{
    if (color == m_color)
        return;
    m_color = color;
    updateIcon();
}

void TrayIcon::setClickThrough(bool on)
{
    m_clickThrough = on;
    updateIcon();
}

void TrayIcon::setIconVisible(bool visible)
{
    if (visible == m_isVisible)
        return;
    if (visible)
        m_sinceShown.start();
    m_isVisible = visible;
    updateIcon();
    if (m_docked) {
        m_docked->setVisible(visible);
    } else if (visible && !m_panelWatcher) {
        m_panelWatcher = std::make_unique<PanelWatcher>();
        connect(m_panelWatcher.get(), &PanelWatcher::found, this, &TrayIcon::dock);
        m_panelWatcher->start();
    }
}

void TrayIcon::dock()
{
    if (m_docked)
        return;
    m_panelWatcher.release()->deleteLater(); // it is the sender
    m_sinceShown.start();
    m_docked = std::make_unique<QSystemTrayIcon>(m_icon);
    m_docked->setToolTip(m_toolTip);
    m_docked->setContextMenu(m_menu);
    connect(m_docked.get(), &QSystemTrayIcon::activated, this, &endLaunchFeedback);
    connect(m_docked.get(), &QSystemTrayIcon::activated, this, &TrayIcon::activated);
    m_docked->setVisible(m_isVisible);
}

void TrayIcon::setStatus(TrayStatus status)
{
    if (status == m_status)
        return;
    m_status = status;
    updateIcon();
}

// A running animation takes the new state over with its next picture.
void TrayIcon::updateIcon()
{
    if (m_animationFrame == 0)
        applyStatus(m_status);
}

QIcon TrayIcon::normalIcon() const
{
    const bool isMonochrome = m_color.alpha() == monochromeAlpha;
    QColor color = panelTextColor();
    if (!isMonochrome)
        color = m_color.alpha() == 0 ? QColor(Qt::transparent) : QColor(m_color.red(), m_color.green(), m_color.blue());
    const QIcon marks = appIconEx(color, false, m_clickThrough, !hotkeysEnabled(), 0, appDevicePixelRatio,
                                  QPoint(0, scaled(1)), panelIconExtents());
    if (!isMonochrome)
        return marks;
    QIcon icon;
    for (const int extent : panelIconExtents())
        icon.addPixmap(withRim(marks.pixmap(extent)));
    return icon;
}

QIcon TrayIcon::busyIcon() const
{
    QIcon icon;
    for (const int extent : panelIconExtents())
        icon.addPixmap(withRim(icons::animatedOcr(extent, panelTextColor(), m_animationFrame).pixmap(extent)));
    return icon;
}

void TrayIcon::applyStatus(TrayStatus requested)
{
    if (m_animationFrame == 0 || m_animationFrame >= leastFrames)
        requested = m_status;
    if (requested == TrayStatus::Busy) {
        m_icon = busyIcon();
        ++m_animationFrame;
        QTimer::singleShot(frameInterval, this, [this] { applyStatus(TrayStatus::Busy); });
    } else {
        m_icon = normalIcon();
        m_animationFrame = 0;
    }
    if (m_docked)
        m_docked->setIcon(m_icon);
}

// A second balloon replaces the first at once: notices of the same moment wait for each other, and all wait for one
// that has to be read. With others behind it none stays longer than it takes to read it.
void TrayIcon::showBubble(const Bubble &bubble)
{
    const auto isSame = [&bubble](const Bubble &other) {
        return other.title == bubble.title && other.message == bubble.message;
    };
    m_bubbles.removeIf(isSame);
    m_bubbles << bubble;
    if (m_bubbleTimer.isActive())
        return;
    const qint64 sinceShown = m_sinceShown.isValid() ? m_sinceShown.elapsed() : dockingTime;
    const bool isToBeRead = openBalloon() && tellsMoreThanSuccess(m_balloon);
    const int shownFor = m_balloonTimer.interval() - m_balloonTimer.remainingTime();
    const int readingTime = isToBeRead ? std::min(m_balloonTimer.remainingTime(), longestTurn - shownFor) : 0;
    m_bubbleTimer.start(int(std::max<qint64>({0, dockingTime - sinceShown, readingTime})));
}

// An icon without a geometry is drawn by the desktop's panel, which has no place for them.
bool TrayIcon::hasBalloons() const
{
    return isInPanel() && !geometry().isEmpty() && QSystemTrayIcon::isSystemTrayAvailable();
}

void TrayIcon::showNextBubble()
{
    const Bubble bubble = m_bubbles.takeFirst();
    if (!m_bubbles.isEmpty())
        m_bubbleTimer.start(std::min(bubble.msecs, longestTurn));

    if (hasBalloons()) {
        showBalloon(bubble);
        return;
    }
    if (!m_desktopNotices)
        m_desktopNotices = std::make_unique<DesktopNotices>();
    m_desktopNotices->show(bubble);
}

void TrayIcon::showBalloon(const Bubble &bubble)
{
    m_balloon = bubble;
    disconnect(m_docked.get(), &QSystemTrayIcon::messageClicked, nullptr, nullptr);
    const QString room = roomForLargerParts();
    m_docked->showMessage(bubble.title + room, bubble.message, appIconPixmap(balloonIconExtent), bubble.msecs);
    if (const QWidget *balloon = room.isEmpty() ? nullptr : openBalloon())
        enlargeParts(balloon, room);
    constexpr int usualEnd = 200; // after its time
    m_balloonTimer.start(bubble.msecs + usualEnd);
    if (!bubble.onClicked)
        return;
    connect(m_docked.get(), &QSystemTrayIcon::messageClicked, this, [this, onClicked = bubble.onClicked] {
        if (!geometry().contains(QCursor::pos())) // else the click was meant for the icon
            onClicked();
    });
}

// One that the pointer is on when its time ends would stay for ever.
void TrayIcon::closeForgottenBalloon()
{
    QWidget *balloon = openBalloon();
    if (!balloon)
        m_balloonTimer.stop();
    else if (!balloon->geometry().contains(QCursor::pos()))
        balloon->close();
}

bool TrayIcon::withdrawNotices()
{
    QList<Bubble> withdrawn = m_desktopNotices ? m_desktopNotices->withdraw() : QList<Bubble>();
    if (openBalloon())
        withdrawn << m_balloon;
    for (const Bubble &bubble : std::as_const(withdrawn)) {
        const auto isSame = [&bubble](const Bubble &other) { return other.message == bubble.message; };
        if (tellsMoreThanSuccess(bubble) && std::none_of(m_withdrawn.begin(), m_withdrawn.end(), isSame))
            m_withdrawn << bubble;
    }
    return !withdrawn.isEmpty() || (m_desktopNotices && m_desktopNotices->isWithdrawing());
}

void TrayIcon::returnNotices()
{
    const QList<Bubble> withdrawn = std::exchange(m_withdrawn, {});
    for (const Bubble &bubble : withdrawn)
        showBubble(bubble);
}
