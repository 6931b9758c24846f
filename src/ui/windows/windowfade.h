#pragma once

class QObject;
class QPropertyAnimation;
class QWidget;

struct FadeOptions
{
    enum Kind : int { FadeIn = 0, FadeOut = 1, Blink = 2, FadeTo = 3 };

    int kind = FadeIn;
    int duration = 0;         // ms; 0 applies the end state at once
    bool fromCurrent = false; // start from the current opacity
    double target = 1.0;      // end opacity of FadeTo
};

// The running fade of a widget; remembered on the widget while it runs.
struct OpacityAnimator
{
    QWidget *widget = nullptr;
    QPropertyAnimation *animation = nullptr;
    FadeOptions options;
};

// Fades the widget, or aims its running fade anew. True when a new animation was started.
bool startOpacityAnimation(QWidget *widget, FadeOptions options);
void stopOpacityAnimation(QWidget *widget);

OpacityAnimator *opacityAnimatorOf(const QObject *widget);
// False for hidden widgets and for those that are on their way to it.
bool isWidgetFullyFadedIn(const QWidget *widget);
// The opacity that the widget has or is heading for.
double fadeTargetOpacity(const QWidget *widget);
double currentOpacity(const QWidget *widget);
