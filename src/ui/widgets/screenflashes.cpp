#include "ui/widgets/screenflashes.h"

#include "platform/x11/x11helpers.h"
#include "ui/widgets/smallwidgets.h"
#include "utils/system/screens.h"

#include <QPointer>
#include <QTimer>

namespace {

const QColor cornerColor(32, 128, 240, 144);
const QColor highlightColor(255, 0, 0, 144);
constexpr int cornersPerScreen = 4;

QPointer<CornerWidget> createMarker()
{
    auto *marker = new CornerWidget(nullptr, Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint |
                                                 Qt::NoDropShadowWindowHint);
    marker->setAttribute(Qt::WA_DeleteOnClose);
    marker->setAttribute(Qt::WA_ShowWithoutActivating);
    setTransparentForInput(marker, true);
    return marker;
}

} // namespace

void showScreenFlashes(const QList<QRect> &rects, const QList<int> &cornerKinds, const QList<QColor> &colors, int msecs)
{
    static QList<QPointer<CornerWidget>> markers; // they vanish when something closes all windows

    const bool isComplete = rects.size() == colors.size() && rects.size() == cornerKinds.size();
    const qsizetype count = isComplete ? rects.size() : 0;
    while (markers.size() > count) {
        if (const QPointer<CornerWidget> marker = markers.takeLast())
            marker->close();
    }
    markers.resize(count);

    for (qsizetype i = 0; i < count; ++i) {
        if (!markers[i])
            markers[i] = createMarker();
        CornerWidget *marker = markers[i];
        marker->cornerKind = cornerKinds[i];
        marker->color = colors[i];
        marker->setGeometry(rects[i]);
        marker->update();
        if (msecs > 0)
            QTimer::singleShot(msecs, marker, &QWidget::hide);
        marker->show();
    }
}

void previewHotCorners(int size, int highlighted)
{
    const QList<QRect> rects = hotCornerRects(size);
    QList<int> kinds;
    QList<QColor> colors;
    for (int i = 0; i < rects.size(); ++i) {
        static constexpr int kindOfCorner[cornersPerScreen] = {0, 1, 3, 2};
        kinds << kindOfCorner[i % cornersPerScreen];
        colors << (i % cornersPerScreen == highlighted ? highlightColor : cornerColor);
    }
    showScreenFlashes(rects, kinds, colors, -1);
}
