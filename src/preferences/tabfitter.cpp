#include "preferences/tabfitter.h"

#include "preferences/rowsarea.h"
#include "settings/globals.h"
#include "ui/windows/placement.h"
#include "ui/windows/windowfade.h"
#include "utils/system/screens.h"

#include <QLayout>
#include <QPointer>
#include <QProxyStyle>
#include <QScreen>
#include <QTabBar>
#include <QTabWidget>
#include <QTextBrowser>
#include <QVariantAnimation>

namespace {

// The hints of a tab widget itself count all its pages.
int neededHeight(const QTabWidget *tabs)
{
    const QWidget *page = tabs->currentWidget();
    const int aroundPage = tabs->minimumSizeHint().height() - page->parentWidget()->minimumSizeHint().height();
    int height = page->sizeHint().height();
    if (const auto *inner = page->findChild<QTabWidget *>())
        height += neededHeight(inner) - inner->sizeHint().height();
    return aroundPage + height;
}

class NarrowTabsStyle : public QProxyStyle
{
public:
    int pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const override
    {
        const int value = QProxyStyle::pixelMetric(metric, option, widget);
        return metric == PM_TabBarTabHSpace ? value / 3 : value;
    }
};

} // namespace

TabFitter::TabFitter(QTabWidget *tabs) : QObject(tabs), m_tabs(tabs), m_animation(new QVariantAnimation(this))
{
    m_animation->setEasingCurve(QEasingCurve::OutCubic);
    connect(m_animation, &QVariantAnimation::valueChanged, tabs,
            [tabs](const QVariant &height) { tabs->setFixedHeight(height.toInt()); });

    const QList<QTabWidget *> all = tabs->findChildren<QTabWidget *>() << tabs;
    for (QTabWidget *each : all) {
        connect(each, &QTabWidget::currentChanged, this, [this, each] { onPageChanged(each); });
        for (int i = 0; i < each->count(); ++i) {
            QWidget *page = each->widget(i);
            if (!page->findChild<QTabWidget *>() && !page->findChild<QTextBrowser *>())
                new RowsArea(page);
        }
    }
}

void TabFitter::fit()
{
    m_animation->stop();
    fitWidth();
    m_tabs->setFixedHeight(wantedHeight());
}

// What the window can have of the screen
QSize TabFitter::room() const
{
    const QWidget *window = m_tabs->window();
    return window->screen()->availableSize().shrunkBy(window->layout()->contentsMargins() + expectedFrame());
}

// Long titles move closer, and the boxes of a row that is too wide get narrower.
void TabFitter::fitWidth()
{
    QTabBar *titles = m_tabs->tabBar();
    if (titles->sizeHint().width() > room().width()) {
        auto *style = new NarrowTabsStyle;
        style->setParent(titles);
        titles->setStyle(style);
    }
    m_tabs->setMaximumWidth(room().width());
}

int TabFitter::wantedHeight() const
{
    // Hidden pages didn't notice what changed on them.
    const QList<QWidget *> widgets = m_tabs->findChildren<QWidget *>();
    for (QWidget *widget : widgets)
        widget->updateGeometry();
    const QList<QLayout *> layouts = m_tabs->findChildren<QLayout *>();
    for (QLayout *layout : layouts)
        layout->invalidate(); // also those within others, which widgets don't reach
    return qMin(neededHeight(m_tabs), room().height());
}

void TabFitter::onPageChanged(const QTabWidget *tabs)
{
    m_animation->stop();
    const int height = m_tabs->height();
    const int wanted = wantedHeight();
    if (!m_tabs->isVisible() || height == wanted) {
        m_tabs->setFixedHeight(wanted);
        return;
    }
    // A higher page would reach below the screen.
    QWidget *window = m_tabs->window();
    const QRect place = window->frameGeometry().adjusted(0, 0, 0, wanted - height);
    if (const QPoint pos = keepRectOnScreen(place); pos != place.topLeft())
        window->move(pos);

    constexpr double pixelsPerMillisecond = 1.25;
    constexpr int shortestTime = 50;
    m_animation->setStartValue(height);
    m_animation->setEndValue(wanted);
    m_animation->setDuration(qMax(shortestTime, qRound(qAbs(wanted - height) / (pixelsPerMillisecond * uiScale))));
    m_animation->start();

    // Its rows would be squeezed until there is room for them.
    const QPointer<QWidget> page = tabs->currentWidget();
    page->hide();
    const auto show = [tabs, page] {
        constexpr int fadeTime = 150;
        if (page && page == tabs->currentWidget())
            startOpacityAnimation(page, {.duration = fadeTime});
    };
    connect(m_animation, &QVariantAnimation::stateChanged, tabs, show, Qt::SingleShotConnection);
}
