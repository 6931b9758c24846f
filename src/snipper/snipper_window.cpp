#include "annotate/paintscene.h"
#include "paintview/scenebutton.h"
#include "platform/grab/screengrabber.h"
#include "platform/services/virtualdesktop.h"
#include "platform/services/windowroles.h"
#include "platform/x11/x11helpers.h"
#include "snipper/snipper.h"
#include "ui/windows/openwindows.h"
#include "ui/windows/windowhiding.h"
#include "utils/async/jobpart.h"

#include <QBackingStore>
#include <QTimer>
#include <QWindow>

#include <functional>
#include <utility>

void Snipper::createWindow()
{
    // Without a compositor nothing shines through, but the X server would keep all pixels twice.
    setAttribute(Qt::WA_TranslucentBackground, isCompositingActive());
    createWinId();
    for (BaseGraphicsButton *button : paintScene()->findChildren<BaseGraphicsButton *>())
        connect(windowHandle(), &QWindow::screenChanged, button, &BaseGraphicsButton::updateSceen);
    WindowRoles::instance()->leaveOutOfTaskbar(this);
    VirtualDesktop::instance()->setWindowDesktop(this, -1);
    m_isPlacedFreely = true;
    WindowRoles::instance()->setPlacedFreely(this, true);
    WindowRoles::instance()->keepOthersBelow(this);
}

// Its dialogs are to lie above it, and on all desktops like it. A minimized one comes back: it has the keys and clicks
// of the capture, which still covers the screen.
void Snipper::updatePlacing()
{
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    const bool isFree = std::none_of(windows.cbegin(), windows.cend(), std::mem_fn(&OpenWindows::Area::isModal));
    if (std::exchange(m_isPlacedFreely, isFree) == isFree)
        return;
    WindowRoles::instance()->setPlacedFreely(this, isFree);
    QWidget *dialog = isVisible() ? QApplication::activeModalWidget() : nullptr;
    if (!dialog)
        return;
    VirtualDesktop::instance()->setWindowDesktop(dialog, -1);
    if (isFree && dialog->isVisible() && !areTopLevelWindowsHidden())
        requestActivateWindow(dialog);
}

void Snipper::renewWindow()
{
    destroy();
    createWindow();
}

// A compositor may have started or ended since the last capture.
void Snipper::prepareWindow()
{
    if (testAttribute(Qt::WA_TranslucentBackground) != isCompositingActive())
        renewWindow();
}

// The first picture needs as much new memory as the screen has pixels. Many threads get it sooner than the one that
// paints.
void Snipper::prepareMemory()
{
    constexpr qsizetype pageSize = 4096;
    constexpr qsizetype pagesAtOnce = 64;
    if (isPaintedDirectly() || backingStore()->size() == size())
        return;
    backingStore()->resize(size());
    auto *const image = dynamic_cast<QImage *>(backingStore()->paintDevice());
    if (!image)
        return;
    QList<qsizetype> parts;
    for (qsizetype start = 0; start < image->sizeInBytes(); start += pagesAtOnce * pageSize)
        parts << start;
    finishInParts(parts, [pixels = image->bits(), size = image->sizeInBytes()](qsizetype start) {
        const qsizetype end = std::min(start + pagesAtOnce * pageSize, size);
        for (qsizetype i = start; i < end; i += pageSize)
            const_cast<volatile uchar *>(pixels)[i] = 0;
    });
}

// A hidden window keeps its pixels, which are as many as the screen's.
void Snipper::renewWindowLater()
{
    if (isPaintedDirectly())
        return;
    QTimer::singleShot(keptAfterCapture, this, [this, rest = std::weak_ptr(m_capture)] {
        if (isCurrent(rest))
            renewWindow();
    });
}
