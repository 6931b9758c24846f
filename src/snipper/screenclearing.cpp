#include "snipper/screenclearing.h"

#include "paintview/colorpicker.h"
#include "platform/grab/screengrabber.h"
#include "ui/widgets/tipsdialog.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/windowhiding.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"

#include <QApplication>
#include <algorithm>

namespace {

constexpr int repaintTime = 80; // of the windows below, or until the compositor shows its next frame
constexpr int frameTime = 20;
constexpr int longestFading = 500;
constexpr int usualFading = 300; // where looking at it would take too long

} // namespace

int ScreenClearing::nextStep(bool includesDialogs)
{
    const bool hadNotices = withdrawNotices && withdrawNotices();
    if (uncoverWindows(includesDialogs) || hadNotices) {
        waitForRest();
        m_mayFade = true;
    }
    if (m_sinceHidden.isValid() && !m_sinceHidden.hasExpired(repaintTime))
        return repaintTime - int(m_sinceHidden.elapsed()) + 1;
    if (m_sinceHidden.isValid() && !isAtRest())
        return frameTime;
    m_sinceHidden.invalidate();
    m_picture = {};
    return 0;
}

void ScreenClearing::waitForRest()
{
    m_sinceHidden.start();
    m_picture = {};
    m_mayFade = false;
}

void ScreenClearing::finish()
{
    m_uncovered.clear();
    fillPins();
}

// They leave open what the program's own dialogs cover.
void ScreenClearing::fillPins() const
{
    QList<const QWidget *> windows;
    for (const UncoveredWindow &uncovered : m_uncovered)
        windows << uncovered.widget();
    OpenWindows::instance()->leaveOut(windows);
}

bool ScreenClearing::uncoverWindows(bool includesDialogs)
{
    bool wasThere = false;
    const QWidgetList windows = QApplication::topLevelWidgets();
    for (QWidget *window : windows) {
        auto *picker = qobject_cast<ColorPicker *>(window);
        const bool isTip = picker || window->windowType() == Qt::ToolTip || qobject_cast<TipsDialog *>(window);
        const bool isUncovered = std::any_of(m_uncovered.begin(), m_uncovered.end(),
                                             [window](const auto &known) { return known.widget() == window; });
        if (!window->isVisible() || isUncovered || !(isTip || (includesDialogs && window->isModal())))
            continue;
        wasThere = true;
        if (picker) { // is shown again, and compositors overlook that a hidden window gets its shape back
            picker->hide();
            continue;
        }
        m_uncovered.emplace_back(window);
        if (isTip)
            window->close();
    }
    fillPins();
    return wasThere;
}

// Compositors and the services of desktops let windows fade: two equal pictures tell that it is over.
bool ScreenClearing::isAtRest()
{
    if (isWaylandSession())
        return !m_mayFade || m_sinceHidden.hasExpired(usualFading);
    if (m_sinceHidden.hasExpired(longestFading))
        return true;
    const QImage picture = ScreenGrabber::instance()->grab(virtualDesktopRect()).toImage();
    return picture == std::exchange(m_picture, picture);
}
