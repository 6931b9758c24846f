#include "controller/cornernotice.h"

#include "settings/globals.h"

#include <QApplication>
#include <QScreen>
#include <QTimer>
#include <QToolTip>

namespace {

constexpr int widestText = 360;
constexpr int gap = 8;

// Its bottom right corner
QPoint freeCorner(const QRect &area)
{
    QPoint corner = area.bottomRight() - QPoint(scaled(gap), scaled(gap));
    for (const QWidget *window : QApplication::topLevelWidgets()) {
        if (window->isVisible() && qobject_cast<const CornerNotice *>(window))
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
    setMargin(scaled(gap));
    setWordWrap(true);
    setTextFormat(Qt::RichText);
    setText(QStringLiteral("<b>%1</b><br>%2")
                .arg(bubble.title.toHtmlEscaped(),
                     bubble.message.trimmed().toHtmlEscaped().replace(QLatin1Char('\n'), QLatin1String("<br>"))));
    setFixedWidth(qMin(sizeHint().width(), scaled(widestText)));
    setFixedHeight(heightForWidth(width()));

    const QRect area = QGuiApplication::primaryScreen()->availableGeometry();
    QRect place(QPoint(), size());
    place.moveBottomRight(freeCorner(area));
    move(place.left(), qMax(place.top(), area.top()));
    QTimer::singleShot(bubble.msecs, this, &QWidget::close);
}

void CornerNotice::mousePressEvent(QMouseEvent *)
{
    close();
    if (m_bubble.onClicked)
        m_bubble.onClicked();
}
