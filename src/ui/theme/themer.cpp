/*
 * Holds the program's colours in one process-wide state, with a single object that exists to send
 * the signals. The theme colour has two stages: the setters change the custom colour or the follow
 * flag, updateThemeColor() picks the source, and setEffectiveThemeColor() stores the result and
 * signals a change. The other fixed colours are chosen by the dark mode flag at each call, so
 * callers that keep a copy must ask again after a switch.
 */
#include "ui/theme/themer.h"

#include "settings/globals.h"

namespace {

// The colours start out invalid, and the getters return them so until a valid one has been set.
struct ThemeState
{
    QColor customThemeColor;
    QColor themeColor;
    QColor markerBorderColor;
    QColor shadowColor;
    bool followSystem = false;
    bool appDarkMode = false;
};

// Created at first use, so it can be called while other statics are still being initialised.
ThemeState &state()
{
    static ThemeState instance;
    return instance;
}

// A plain bool outside the object, so it can still be read after the object is gone.
bool instanceDestroyed = false;

// True when the colour was taken over: invalid and equal ones never are.
bool store(QColor &stored, const QColor &color)
{
    // The comparison includes the alpha, so the same colour with another opacity counts as a
    // change.
    if (!color.isValid() || color == stored)
        return false;
    stored = color;
    return true;
}

QColor byMode(const QColor &dark, const QColor &light) { return Themer::isAppDarkMode() ? dark : light; }

} // namespace

Themer::~Themer() { instanceDestroyed = true; }

Themer *Themer::instance()
{
    // Must come before the static: once destroyed it isn't built again, and the address would be
    // that of a dead object.
    if (instanceDestroyed)
        return nullptr;
    static Themer themer;
    return &themer;
}

void Themer::setThemeColor(const QColor &color)
{
    if (store(state().customThemeColor, color))
        updateThemeColor();
}

void Themer::setAutoThemeColor(bool automatic)
{
    // The update follows even if the flag is unchanged; store() then keeps an equal colour from
    // being signalled again.
    state().followSystem = automatic;
    updateThemeColor();
}

QColor Themer::customThemeColor() { return state().customThemeColor; }

QColor Themer::themeColor() { return state().themeColor; }

QColor Themer::highlightColor() { return themeColor(); }

bool Themer::hasSystemAccentColor()
{
    return false; // X11 desktops have no common accent colour
}

// With no system accent colour here this is false whatever the flag says, so the custom colour is
// used.
bool Themer::autoThemeColor() { return state().followSystem && hasSystemAccentColor(); }

void Themer::updateThemeColor()
{
    if (Themer *themer = instance())
        themer->setEffectiveThemeColor(autoThemeColor() ? systemAccentColor() : customThemeColor());
}

void Themer::setEffectiveThemeColor(const QColor &color)
{
    // Stored before the signal, so a slot that calls themeColor() already gets the new colour.
    if (store(state().themeColor, color))
        emit themeColorChanged(color);
}

void Themer::setMarkerBorderColor(const QColor &color)
{
    Themer *themer = instance();
    // store() stands first so that the colour is kept even when there is no object left to signal
    // it.
    if (store(state().markerBorderColor, color) && themer)
        emit themer->markerBorderColorChanged(color);
}

QColor Themer::markerBorderColor() { return state().markerBorderColor; }

void Themer::setShadowColor(const QColor &color)
{
    Themer *themer = instance();
    if (store(state().shadowColor, color) && themer)
        emit themer->shadowColorChanged(color);
}

QColor Themer::shadowColor() { return state().shadowColor; }

void Themer::setAppDarkMode(bool dark) { state().appDarkMode = dark; }

bool Themer::isAppDarkMode() { return state().appDarkMode; }

bool Themer::isSystemDarkMode()
{
    return true; // panels are dark on most desktops, and none tells
}

QColor Themer::textColor() { return byMode(Qt::white, Qt::black); }

QColor Themer::iconColor() { return byMode(QColor(0xF2, 0xF2, 0xF2), QColor(0x32, 0x32, 0x32)); }

QColor Themer::checkedIconColor() { return QColor(0xF2, 0xF2, 0xF2); }

QColor Themer::barBackgroundColor() { return byMode(QColor(40, 40, 40, 234), QColor(242, 242, 242, 242)); }

QColor Themer::separatorColor() { return byMode(QColor(242, 242, 242, 144), QColor(50, 50, 50, 144)); }

QColor Themer::swatchBorderColor() { return byMode(QColor(242, 242, 242, 222), QColor(50, 50, 50, 172)); }

QColor Themer::tipBackgroundColor() { return byMode(QColor(50, 50, 50, 222), QColor(242, 242, 242, 222)); }

QColor Themer::linkColor() { return byMode(QColor(0x93, 0xC8, 0xFA), Qt::blue); }

QColor Themer::htmlBoxBackgroundColor() { return byMode(QColor(0xB1, 0xC3, 0xD4), QColor(0xF5, 0xF5, 0xF5)); }

QColor Themer::htmlBoxTextColor() { return byMode(QColor(0x1F, 0x29, 0x35), Qt::black); }

// With its meta object here, a program that needs the colours needs no other widget.
#include "moc_themer.cpp"
