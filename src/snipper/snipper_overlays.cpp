#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/broadcaster.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/areacontrols.h"
#include "snipper/areamarkers.h"
#include "snipper/axisitems.h"
#include "snipper/cornertipitem.h"
#include "snipper/overlayorder.h"
#include "snipper/textitems.h"
#include "ui/theme/themer.h"
#include "utils/system/inputhelpers.h"
#include "utils/system/screens.h"

#include <QMouseEvent>
#include <QSignalBlocker>
#include <QWindow>

#include <limits>
#include <utility>

// What lies over the screenshot: the mask with its border, the markers on it, lines, tips and barcodes.

// Mask

void Snipper::setBorderColor(const QColor &color)
{
    m_settings.borderColor = color;
    updateBorderColor();
}

void Snipper::updateBorderColor()
{
    m_mask->borderColor = m_settings.borderColor.isValid() ? m_settings.borderColor : Themer::themeColor();
    m_markers->updateLook();
}

void Snipper::setMaskColor(const QColor &color)
{
    if (color.isValid())
        m_mask->maskColor = color;
}

void Snipper::enableMaskInMagnifier(bool on) { m_mask->maskInMagnifier = on; }

void Snipper::enableBorderInMagnifier(bool on) { m_mask->borderInMagnifier = on; }

void Snipper::setBorderWidth(int width)
{
    constexpr int widest = 100;
    m_mask->borderWidth = qBound(0, width, widest);
    m_controls->setSpacingMode(m_mask->borderWidth);
    m_markers->updateLook();
}

void Snipper::enableMarkersInMagnifier(bool on)
{
    m_settings.showAnchorsInMagnifier = on;
    m_markers->setInMagnifier(on);
}

void Snipper::showBorders(bool show) { m_mask->showBorders(show); }

void Snipper::setGuideLines(GuideLineTypes lines)
{
    m_mask->setGuideLines(m_capture->options.type == SnipType::SuperSnip ? GuideLineTypes() : lines);
}

void Snipper::onMaskRectChanged(const QRectF &rect)
{
    const QRect area = rect.toAlignedRect();
    if (area != m_controls->area()) {
        m_controls->setArea(area);
        {
            const QSignalBlocker blocker(m_controls->resolution); // else the row is laid out twice
            m_controls->resolution->setNativeSize(area.size());
        }
        m_controls->adjust();
    }
    if (m_cornerTips) {
        m_cornerTips->setControls(m_controls->globalGeometry());
        m_cornerTips->setArea(area);
    }
    if (m_stats)
        m_stats->setArea(area);
    m_tooltip->setArea(area);
    m_markers->follow(area, m_capture->area);
}

// Rounded corners

int Snipper::cornerRadius() const { return m_capture->isWhiteboard() ? 0 : m_settings.cornerRadius; }

// Also square corners remember a radius that the buttons can return to.
void Snipper::setCornerRadius(int radius)
{
    const int size = m_controls->cornerRadius->bounded(qAbs(qMax(radius, -std::numeric_limits<int>::max())));
    radius = radius > 0 ? size : -size;
    if (radius == m_settings.cornerRadius)
        return;
    m_settings.cornerRadius = radius;
    Settings::instance()->setValue(keys::snipCornerRadius, radius);
    if (m_controls->roundedCorner->isCheckable())
        m_controls->roundedCorner->setChecked(radius > 0);
    m_controls->cornerRadius->setValue(size);
    m_mask->setCornerRadius(cornerRadius());
    m_markers->follow(m_capture->area, m_capture->area);
}

void Snipper::enableRoundedCorner(bool on)
{
    setCornerRadius(on ? qAbs(m_settings.cornerRadius) : -qAbs(m_settings.cornerRadius));
}

void Snipper::toggleRoundedCorner() { enableRoundedCorner(m_settings.cornerRadius < 1); }

// Lines through the pointer

void Snipper::showCrossLines(bool show)
{
    if (!show) {
        m_horizontalLine.reset();
        m_verticalLine.reset();
        return;
    }
    for (std::unique_ptr<AxisLineItem> *line : {&m_horizontalLine, &m_verticalLine}) {
        if (*line)
            continue;
        *line = std::make_unique<AxisLineItem>(true);
        (*line)->width = 1;
        (*line)->setZValue(overlayorder::crossLines);
        paintScene()->addItem(line->get());
    }
    updateCrossLinePositions();
}

void Snipper::updateCrossLinePositions()
{
    if (!m_horizontalLine)
        return;
    const QRect &desktop = m_capture->desktopRect;
    m_horizontalLine->setLine(QPoint(desktop.left(), m_capture->cursorPos.y()),
                              QPoint(desktop.right(), m_capture->cursorPos.y()));
    m_verticalLine->setLine(QPoint(m_capture->cursorPos.x(), desktop.top()),
                            QPoint(m_capture->cursorPos.x(), desktop.bottom()));
}

void Snipper::updateCrossLineVisibility()
{
    const bool isAiming = m_state == State::Hovering || m_state == State::Dragging;
    const bool isWanted =
        (m_capture->guideToggle && !m_settings.disableAuxiliaryLines) || (m_settings.autoCrossLines && isAiming);
    showCrossLines(isWanted && m_capture->options.type != SnipType::SuperSnip);
}

// Tips

void Snipper::updateTips()
{
    if (!m_settings.showTips) {
        m_cornerTips.reset();
        return;
    }
    if (!m_cornerTips) {
        m_cornerTips = std::make_unique<CornerTipItem>(interfaceFont(1.0));
        m_cornerTips->setZValue(overlayorder::tips);
        paintScene()->addItem(m_cornerTips.get());
    }
    if (m_capture->options.type == SnipType::SuperSnip || m_capture->options.type == SnipType::ColorPicking ||
        m_capture->options.type == SnipType::BarcodeScan || m_capture->isWhiteboard())
        return;

    int types = 0;
    switch (m_state) {
    case State::Hovering:
        types = CornerTipItem::MovePointer | CornerTipItem::SelectScreen | CornerTipItem::Refresh;
        if (isWindowDetectionActive())
            types |= CornerTipItem::SwitchDetection;
        break;
    case State::Dragging:
    case State::Adjusting:
        types = CornerTipItem::MovePointer;
        break;
    case State::Drawing:
        types = CornerTipItem::MovePointer | CornerTipItem::MoveArea | CornerTipItem::ChangePenWidth |
                CornerTipItem::FrameElement;
        break;
    case State::Selected:
        types = CornerTipItem::MovePointer | CornerTipItem::MoveArea | CornerTipItem::ResizeArea |
                CornerTipItem::SelectScreen | CornerTipItem::Refresh;
        break;
    default:
        break;
    }
    if (types) {
        if (m_earlierAreas.isStepping())
            types |= CornerTipItem::EarlierAreas;
        if (m_settings.captureCursor || !m_settings.neverCaptureCursor)
            types |= CornerTipItem::ShowPointer;
        if (m_history.maximum > 0 && (m_state == State::Hovering || m_state == State::Selected))
            types |= CornerTipItem::EarlierSnips;
    }
    if (!isX11Session())
        types &= ~CornerTipItem::MovePointer;
    m_cornerTips->setAvoidArea(m_state != State::Starting && m_state != State::Hovering);
    m_cornerTips->setControls(m_controls->globalGeometry());
    m_cornerTips->setTipTypes(types);
    m_cornerTips->layout();
}

// The toolbar and the colour picker come, go and move by themselves, and not every press arrives.
bool Snipper::eventFilter(QObject *watched, QEvent *event)
{
    const QEvent::Type type = event->type();
    if (type == QEvent::MouseMove && watched == windowHandle())
        makeUpForMissedPress(static_cast<QMouseEvent *>(event));
    const bool isPlaced =
        type == QEvent::Show || type == QEvent::Hide || type == QEvent::Move || type == QEvent::Resize;
    if (isPlaced && m_cornerTips && watched != this) {
        const std::pair<const QWidget *, QRect> places[] = {
            {paintBar()->toolBarWindow(), paintBar()->toolBarGlobalRect()},
            {paintBar()->paramBarWindow(), paintBar()->paramBarGlobalRect()},
            {getColorPicker(), QRect(getColorPicker()->mapToGlobal(QPoint()), getColorPicker()->size())},
        };
        QList<QRect> windows;
        for (const auto &[window, place] : places) {
            if (window->isVisible())
                windows.append(place);
        }
        m_cornerTips->setWindowsAbove(windows);
    }
    return PaintView::eventFilter(watched, event);
}

void Snipper::updateStats()
{
    if (!m_stats)
        return;
    const int paintTime = paintScene()->paintTime();
    m_stats->setText(paintTime > 0 ? QString::number(paintTime) : QString());
}

// Barcodes

bool Snipper::isAreaFixed() const { return m_state == State::Selected || m_state == State::Adjusting; }

void Snipper::updateBarcodeDetection()
{
    const bool isRefreshing = !m_capture->screenshotBeforeRefresh.isNull(); // the new picture is still to come
    if (isAreaFixed() && !isRefreshing)
        detectBarcode();
    else
        clearDecodedResult();
}

// A barcode that was found stands for as long as the area holds it.
void Snipper::detectBarcode()
{
    const QRect area(mapFromGlobal(m_capture->area.topLeft()), m_capture->area.size());
    QRect searched = m_capture->decodedResult.region;
    if (!m_capture->decodedResult.results.isEmpty()) {
        const QRect position = m_capture->decodedResult.results.first().position.boundingRect();
        if (position.isValid())
            searched = position;
    }
    if (!searched.isValid() || !area.contains(searched))
        BarcodeDecoder::instance()->decodePixmap(qulonglong(this), m_capture->screenshot, area);
}

void Snipper::handleDecodedResult(const BarcodeDecoder::Result &result, qulonglong id)
{
    if (id != qulonglong(this) || !isAreaFixed()) // the answer may be for a capture that has ended meanwhile
        return;
    setDecodedResult(result);
    if (m_capture->options.type != SnipType::BarcodeScan)
        return;
    const QString text = result.results.isEmpty() ? QString() : result.results.first().text;
    const QString message = result.results.isEmpty()
                                ? tr("No QR code / barcode detected.")
                                : QStringLiteral("%1:\n%2").arg(tr("QR code / barcode scan result"), text);
    Clipboard::instance()->setText(text);
    m_capture->hasCopiedText = !text.isEmpty();
    m_capture->whyGivenUp = QStringLiteral("there is no code in this area");
    closeWithoutOutput();
    showBubble({QStringLiteral("Corvella"), message, QSystemTrayIcon::Information, 3000});
}

void Snipper::setDecodedResult(const BarcodeDecoder::Result &result)
{
    m_capture->decodedResult = result;
    m_controls->barcode->setResult(result);
}

void Snipper::clearDecodedResult()
{
    if (m_capture->decodedResult.results.isEmpty() && !m_capture->decodedResult.region.isValid())
        return; // as at nearly every step of a drag
    showBarcodeMask(false);
    setDecodedResult({});
}

void Snipper::showBarcodeMask(bool show)
{
    m_mask->clearBarcodeOutlines();
    if (show && !m_capture->decodedResult.results.isEmpty())
        m_mask->addBarcodeOutline(m_capture->decodedResult.results.first().position.translated(mapToGlobal(QPoint())));
}
