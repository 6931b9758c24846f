#include "annotate/paintscene.h"
#include "paintview/scenebutton.h"
#include "platform/grab/screengrabber.h"
#include "platform/services/virtualdesktop.h"
#include "platform/x11/x11helpers.h"
#include "snipper/snipper.h"

#include <QTimer>
#include <QWindow>

void Snipper::createWindow()
{
    // Without a compositor nothing shines through, but the X server would keep all pixels twice.
    setAttribute(Qt::WA_TranslucentBackground, isCompositingActive());
    createWinId();
    for (BaseGraphicsButton *button : paintScene()->findChildren<BaseGraphicsButton *>())
        connect(windowHandle(), &QWindow::screenChanged, button, &BaseGraphicsButton::updateSceen);
    setSkipTaskbar(this, true);
    VirtualDesktop::instance()->setWindowDesktop(this, -1);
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

// A hidden window keeps its pixels, which are as many as the screen's.
void Snipper::renewWindowLater()
{
    QTimer::singleShot(keptAfterCapture, this, [this, rest = std::weak_ptr(m_capture)] {
        if (isCurrent(rest))
            renewWindow();
    });
}
