#pragma once

#include <QColor>
#include <QObject>

// The colours of the program. The object carries the signals; the state is
// process-wide and is read and set through static functions. GUI thread only.
class Themer : public QObject
{
    Q_OBJECT

public:
    ~Themer() override;

    // Null once it has been destroyed at exit.
    static Themer *instance();

    static void setThemeColor(const QColor &color);
    static void setAutoThemeColor(bool automatic);
    static QColor customThemeColor();
    static QColor themeColor();
    static QColor highlightColor();
    static bool hasSystemAccentColor();
    static bool autoThemeColor();
    static void updateThemeColor();
    void setEffectiveThemeColor(const QColor &color);

    static void setMarkerBorderColor(const QColor &color);
    static QColor markerBorderColor();
    static void setShadowColor(const QColor &color);
    static QColor shadowColor();

    static void setAppDarkMode(bool dark);
    static bool isAppDarkMode();
    static bool isSystemDarkMode();

    static QColor textColor();
    static QColor iconColor();
    static QColor checkedIconColor();
    static QColor barBackgroundColor();
    static QColor separatorColor();
    static QColor swatchBorderColor();
    static QColor tipBackgroundColor();
    static QColor linkColor();
    static QColor htmlBoxBackgroundColor();
    static QColor htmlBoxTextColor();

signals:
    void themeColorChanged(const QColor &color);
    void markerBorderColorChanged(const QColor &color);
    void shadowColorChanged(const QColor &color);
    void updateLanguage();
    void systemDarkModeChanged(bool darkMode);
    void appDarkModeChanged(bool darkMode);

private:
    Themer() = default;
};
