/*
 * Opens a small frameless popup with a tip's text beside the mouse. popup creates, sizes and
 * places the dialog; from then on it stands alone and deletes itself when it closes, be it by its
 * button, Escape, a click in or outside it, or a switch to another program. A filter on the whole
 * application catches the clicks outside, while the dialog's own mouse handlers drag it. A timer
 * animates the button's border, and a move to a screen of another scale adapts icon, border and
 * height.
 */
#include "ui/widgets/tipsdialog.h"

#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QBoxLayout>
#include <QCursor>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QPushButton>
#include <QTimer>
#include <QWindow>

namespace {

constexpr int frameCount = 17;
constexpr int frameMs = 117;
// The grey level climbs to 8 * 24 = 192 in frames 8 and 9 and is down to 24 in frame 16; a round
// takes 17 * 117 = 1989 ms.
constexpr int greyPerFrame = 24;

double scaleAt(const QPoint &pos) { return uiScaleOf(screenNearestTo(pos)); }

// The 0.01 makes exact halves round down: 1 at a scale of 1.5 gives 1, not 2.
int scaledBy(double scale, double length) { return qRound(length * scale - 0.01); }

} // namespace

TipsDialog::TipsDialog(const QString &text, double scale)
    : QWidget(nullptr, Qt::Tool | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint |
                           Qt::NoDropShadowWindowHint), // the keyboard stays where it is
      m_scale(scale)
{
    // This comes first because it creates m_button, which the calls below use.
    setupUi(text);
    setObjectName("tipsPopup");
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_DeleteOnClose);
    QPalette colors = palette();
    colors.setColor(QPalette::WindowText, Themer::textColor());
    setPalette(colors);

    connect(m_button, &QPushButton::clicked, this, &TipsDialog::done);
    updateIcon();
    auto *timer = new QTimer(this);
    connect(timer, &QTimer::timeout, this, &TipsDialog::updateButtonFrame);
    updateButtonFrame();
    timer->start(frameMs);
    setFixedHeight(sizeHint().height());

    qApp->installEventFilter(this);
    connect(qApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        if (state != Qt::ApplicationActive) // a click on another program
            close();
    });
}

void TipsDialog::setupUi(const QString &text)
{
    auto *captionColumn = new QVBoxLayout;
    captionColumn->setContentsMargins(0, 4, 0, -1);
    captionColumn->addWidget(new QLabel(QCoreApplication::translate("tipsdialog", "Tips:")));
    captionColumn->addStretch();

    m_button = new QPushButton;
    m_button->setAutoDefault(false);
    m_button->setFlat(true);
    auto *buttonColumn = new QVBoxLayout;
    buttonColumn->setContentsMargins(0, 0, 0, -1);
    buttonColumn->addWidget(m_button);
    buttonColumn->addStretch();

    auto *header = new QHBoxLayout;
    header->setSpacing(0);
    header->addLayout(captionColumn);
    header->addStretch();
    header->addLayout(buttonColumn);

    auto *textRow = new QHBoxLayout;
    textRow->setSpacing(0);
    textRow->setContentsMargins(-1, -1, 4, 0);
    textRow->addWidget(new QLabel(text));
    textRow->addStretch();

    auto *layout = new QVBoxLayout(this);
    layout->setSpacing(4);
    layout->setContentsMargins(6, 1, 1, 4);
    // The labels and the button were made without a parent; adding their layouts here makes them
    // children of the dialog, which then deletes them.
    layout->addLayout(header);
    layout->addLayout(textRow);
}

void TipsDialog::popup(const QString &text, const QObject *subject)
{
    const double scale = scaleAt(QCursor::pos());
    auto *dialog = new TipsDialog(text, scale);
    connect(dialog, &TipsDialog::done, dialog, &QWidget::close);
    if (subject)
        connect(subject, &QObject::destroyed, dialog, &QWidget::close);
    dialog->resize(dialog->sizeHint()); // or it would be shown wider than it is placed
    const QPoint beside = QCursor::pos() + QPoint(scaledBy(scale, 10), scaledBy(scale, 20));
    dialog->move(keepRectOnScreen(QRect(beside, dialog->size())));
    dialog->show();
}

void TipsDialog::updateButtonFrame()
{
    // The border goes from black to grey and back.
    const int level = greyPerFrame * qMin(m_frame, frameCount - m_frame);
    const bool isDark = Themer::isAppDarkMode();
    m_button->setStyleSheet(QString("QPushButton { border: %1px solid %2; border-radius: %3px; background: %4; }"
                                    "QPushButton:hover { background: %5; }")
                                .arg(scaledBy(m_scale, 1))
                                .arg(QColor(level, level, level).name())
                                .arg(scaledBy(m_scale, 4))
                                .arg(isDark ? "rgba(255, 255, 255, 24)" : "rgba(0, 0, 0, 12)",
                                     isDark ? "rgba(255, 255, 255, 64)" : "rgba(0, 0, 0, 36)"));
    m_frame = (m_frame + 1) % frameCount;
}

void TipsDialog::updateIcon()
{
    const double size = smallIconExtent * m_scale / uiScale;
    setButtonIcon(m_button, icons::tick(qRound(size)));
    m_button->setFixedSize(qRound(1.25 * size), qRound(1.25 * size));
}

void TipsDialog::paintEvent(QPaintEvent *event)
{
    QWidget::paintEvent(event);
    // Clearing the lowest bit makes the width even, 3 becoming 2, so that half of it is whole
    // device pixels; 1 becomes 0, which Qt draws as a line one pixel wide.
    const double penWidth = (scaledBy(m_scale, 1) & ~1) / appDevicePixelRatio;
    // The pen is centred on the outline, so without the inset its outer half would be cut off.
    const double inset = penWidth / 2;
    const int radius = scaledBy(m_scale, 4);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(Qt::black, penWidth));
    painter.setBrush(Themer::tipBackgroundColor());
    painter.drawRoundedRect(QRectF(rect()).adjusted(inset, inset, -inset, -inset), radius, radius);
}

void TipsDialog::moveEvent(QMoveEvent *event)
{
    // The top left corner decides which screen's scale applies.
    const double scale = scaleAt(pos());
    if (scale != m_scale) {
        m_scale = scale;
        updateIcon();
        updateButtonFrame();
        setFixedHeight(sizeHint().height());
    }
    QWidget::moveEvent(event);
}

// Escape closes the tip, and so does a click wherever it is. They do nothing else.
bool TipsDialog::eventFilter(QObject *watched, QEvent *event)
{
    // A closed dialog still gets events until it is deleted and must let them pass.
    if (!isVisible())
        return false;
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent *>(event)->key() == Qt::Key_Escape)
        return close();
    // Mouse events reach the QWindow before its widgets, so stopping them there keeps the whole
    // click from the other window. The dialog's own window is left out for the button and for
    // dragging.
    if (!watched->isWindowType() || watched == windowHandle())
        return false;
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
        // Closing waits for the release, because a hidden dialog filters nothing and the release
        // would then reach the other window.
        m_isClickedAway = true;
        return true;
    case QEvent::MouseButtonRelease:
        return m_isClickedAway && close(); // else it belongs to the click that opened the tip
    default:
        return false;
    }
}

void TipsDialog::mousePressEvent(QMouseEvent *event)
{
    m_pressPos = event->globalPosition().toPoint();
    m_windowPos = pos();
    QWidget::mousePressEvent(event);
}

void TipsDialog::mouseMoveEvent(QMouseEvent *event)
{
    // Pressed at x = 500 with the window at 480, a mouse at 510 puts the window at 490. Global
    // positions are needed because the window itself moves.
    move(event->globalPosition().toPoint() - m_pressPos + m_windowPos);
    QWidget::mouseMoveEvent(event);
}

void TipsDialog::mouseReleaseEvent(QMouseEvent *event)
{
    QWidget::mouseReleaseEvent(event);
    if (pos() == m_windowPos) // it wasn't dragged
        close();
}
