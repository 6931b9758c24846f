#include "controller/cornernotice.h"

#include "settings/globals.h"
#include "utils/system/desktoplayout.h"

#include <QApplication>
#include <QScreen>
#include <QTimer>
#include <QToolTip>

namespace {

constexpr int widestText = 360;
constexpr int gap = 8;

// Its bottom right corner
QPoint freeCornerFor(const CornerNotice *notice, const QRect &area)
{
    QPoint corner = area.bottomRight() - QPoint(scaled(gap), scaled(gap));
    for (const QWidget *window : QApplication::topLevelWidgets()) {
        if (window != notice && window->isVisible() && qobject_cast<const CornerNotice *>(window))
            corner.setY(qMin(corner.y(), window->y() - scaled(gap)));
    }
    return corner;
}

} // namespace

CornerNotice::CornerNotice(const Bubble &bubble) : QLabel(nullptr, Qt::ToolTip), m_bubble(bubble)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setPalette(QToolTip::palette());
    setFrameStyle(QFrame::Box | QFrame::Plain);
    setWordWrap(true);
    setTextFormat(Qt::RichText);
    setText(QStringLiteral("<b>%1</b><br>%2")
                .arg(bubble.title.toHtmlEscaped(),
                     bubble.message.trimmed().toHtmlEscaped().replace(QLatin1Char('\n'), QLatin1String("<br>"))));
    fitIntoCorner();
    connect(DesktopLayout::instance(), &DesktopLayout::scaleChanged, this, &CornerNotice::fitIntoCorner);
    QTimer::singleShot(bubble.msecs, this, &QWidget::close);
}

void CornerNotice::fitIntoCorner()
{
    setMinimumSize(0, 0);
    setMaximumSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX);
    setMargin(scaled(gap));
    setFixedWidth(qMin(sizeHint().width(), scaled(widestText)));
    setFixedHeight(heightForWidth(width()));

    const QRect area = QGuiApplication::primaryScreen()->availableGeometry();
    QRect place(QPoint(), size());
    place.moveBottomRight(freeCornerFor(this, area));
    move(place.left(), qMax(place.top(), area.top()));
}

void CornerNotice::mousePressEvent(QMouseEvent *)
{
    close();
    if (m_bubble.onClicked)
        m_bubble.onClicked();
}
