/*
 * Animates the opacity of widgets: windows through their own opacity, child widgets through a
 * graphics effect that is removed afterwards. startOpacityAnimation settles the cases that need no
 * animation, and otherwise re-aims the running fade or creates one; configure turns the options
 * into key values. Widget and fade are linked by an OpacityAnimator pointer in a dynamic property,
 * which the query functions read. finish clears it when the animation stops.
 */
#include "ui/windows/windowfade.h"

#include <QGraphicsOpacityEffect>
#include <QPropertyAnimation>
#include <QWidget>

namespace {

constexpr char animatorProperty[] = "opacityAnimator";
constexpr char windowOpacityProperty[] = "windowOpacity";
constexpr char effectOpacityProperty[] = "opacity";

// -1 stands for no fade, since 0 is a valid end.
double endOpacity(const OpacityAnimator *animator)
{
    return animator && animator->animation ? animator->animation->endValue().toDouble() : -1.0;
}

QList<double> opacitiesFor(const OpacityAnimator &animator)
{
    switch (animator.options.kind) {
    case FadeOptions::FadeIn:
        return {0.0, 1.0};
    case FadeOptions::FadeOut:
        return {1.0, 0.0};
    case FadeOptions::Blink:
        // A blink ends where the widget was. When it takes over a running fade, the old end value
        // still decides, so a blink during a fade-out ends at 0 again.
        return isWidgetFullyFadedIn(animator.widget) ? QList<double>{1.0, 0.0, 1.0} : QList<double>{0.0, 1.0, 0.0};
    case FadeOptions::FadeTo:
        return {0.0, animator.options.target};
    default:
        return {};
    }
}

void configure(OpacityAnimator &animator)
{
    QWidget *widget = animator.widget;
    animator.animation->setDuration(animator.options.duration);
    QList<double> opacities = opacitiesFor(animator);
    if (!opacities.isEmpty()) {
        if (animator.options.fromCurrent)
            opacities.first() = currentOpacity(widget);
        QVariantAnimation::KeyValues values;
        // Spreads them evenly over the duration: three opacities fall on 0, 0.5 and 1.
        for (int i = 0; i < opacities.size(); ++i)
            values.append({double(i) / (opacities.size() - 1), opacities[i]});
        animator.animation->setKeyValues(values);
        if (widget->isWindow() && (widget->isHidden() || !animator.options.fromCurrent))
            widget->setWindowOpacity(opacities.first()); // or it would flash up when it is shown
    }
    if (widget->isHidden())
        widget->show();
}

// Runs after a natural end and after an early stop alike, so stopping a fade-out hides the widget
// at once.
void finish(QWidget *widget)
{
    // Has to be read before the property is cleared below.
    const bool isFadedOut = endOpacity(opacityAnimatorOf(widget)) == 0.0;
    if (!widget->isWindow())
        widget->setGraphicsEffect(nullptr);
    widget->setProperty(animatorProperty, QVariant());
    if (isFadedOut) {
        widget->hide();
        if (widget->isWindow())
            widget->setWindowOpacity(1.0); // ready for the next show
    }
}

void applyAtOnce(QWidget *widget, const FadeOptions &options)
{
    const double opacity = options.kind == FadeOptions::FadeTo ? options.target : 1.0;
    // A blink ends as it began, so without a duration there is nothing to apply.
    if (options.kind == FadeOptions::Blink)
        return;
    if (options.kind == FadeOptions::FadeOut)
        widget->hide();
    if (widget->isWindow())
        widget->setWindowOpacity(opacity);
    if (options.kind != FadeOptions::FadeOut)
        widget->show();
}

// Leaves FadeTo only for targets strictly between 0 and 1: 1.0 becomes FadeIn and 0 becomes
// FadeOut, while 0.4 stays and takes a fully opaque window from 1.0 to 0.4.
FadeOptions normalised(FadeOptions options)
{
    if (options.kind == FadeOptions::FadeTo) {
        if (options.target >= 1)
            options.kind = FadeOptions::FadeIn;
        else if (options.target <= 0)
            options.kind = FadeOptions::FadeOut;
        else
            options.fromCurrent = true;
    }
    return options;
}

void startAnimation(QWidget *widget, const FadeOptions &options)
{
    QPropertyAnimation *animation;
    if (widget->isWindow()) {
        animation = new QPropertyAnimation(widget, windowOpacityProperty);
    } else {
        auto *effect = new QGraphicsOpacityEffect;
        // currentOpacity reads this back in configure when the fade starts from the current state.
        effect->setOpacity(widget->isHidden() ? 0.0 : 1.0);
        widget->setGraphicsEffect(effect);
        animation = new QPropertyAnimation(effect, effectOpacityProperty);
    }

    auto *animator = new OpacityAnimator{widget, animation, options};
    // The animator lives as long as the animation, which deletes itself once stopped; finish can
    // therefore still read it.
    QObject::connect(animation, &QObject::destroyed, [animator] { delete animator; });
    QObject::connect(animation, &QAbstractAnimation::stateChanged, widget, [widget](QAbstractAnimation::State state) {
        if (state == QAbstractAnimation::Stopped)
            finish(widget);
    });
    // Has to come before the property is set: a blink asks isWidgetFullyFadedIn, which would
    // otherwise find this animator without an end value and take a visible widget for a faded-out
    // one.
    configure(*animator);
    widget->setProperty(animatorProperty, QVariant::fromValue(quint64(reinterpret_cast<quintptr>(animator))));
    animation->start(QAbstractAnimation::DeleteWhenStopped);
}

} // namespace

bool startOpacityAnimation(QWidget *widget, FadeOptions options)
{
    options = normalised(options);
    if (!widget || (options.kind == FadeOptions::FadeOut && widget->isHidden()))
        return false;

    if (OpacityAnimator *running = opacityAnimatorOf(widget)) {
        options.fromCurrent = true;
        running->options = options;
        configure(*running);
        return false;
    }
    // Applies only with fromCurrent; without it, a fade-in of a visible widget starts again from
    // 0.
    const bool isShownAlready = options.kind == FadeOptions::FadeIn && options.fromCurrent && widget->isVisible() &&
                                (!widget->isWindow() || widget->windowOpacity() == 1.0);
    if (isShownAlready)
        return false;
    if (options.duration <= 0) {
        applyAtOnce(widget, options);
        return false;
    }
    startAnimation(widget, options);
    return true;
}

void stopOpacityAnimation(QWidget *widget)
{
    // stop() runs finish through stateChanged, which also clears the property.
    if (OpacityAnimator *animator = opacityAnimatorOf(widget))
        animator->animation->stop();
}

OpacityAnimator *opacityAnimatorOf(const QObject *widget)
{
    // A missing property converts to 0 and so to null.
    return widget ? reinterpret_cast<OpacityAnimator *>(quintptr(widget->property(animatorProperty).toULongLong()))
                  : nullptr;
}

bool isWidgetFullyFadedIn(const QWidget *widget)
{
    if (!widget || widget->isHidden())
        return false;
    const OpacityAnimator *animator = opacityAnimatorOf(widget);
    if (!animator)
        return true;
    if (animator->options.kind == FadeOptions::Blink)
        return endOpacity(animator) == 1.0;
    // A widget still fading in counts already, and so does one on its way to a partial opacity.
    return animator->options.kind != FadeOptions::FadeOut;
}

double fadeTargetOpacity(const QWidget *widget)
{
    if (!widget || widget->isHidden())
        return 0.0;
    const double end = endOpacity(opacityAnimatorOf(widget));
    // During a fade-out this is 0, although the widget can still be seen.
    if (end >= 0)
        return end;
    return widget->isWindow() ? widget->windowOpacity() : 1.0;
}

double currentOpacity(const QWidget *widget)
{
    if (!widget || widget->isHidden())
        return 0.0;
    if (widget->isWindow())
        return widget->windowOpacity();
    const QGraphicsEffect *effect = widget->graphicsEffect();
    return effect ? effect->property(effectOpacityProperty).toDouble() : 0.0;
}
