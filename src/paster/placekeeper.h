#pragma once

#include <QObject>
#include <QRect>
#include <QString>
#include <QTimer>

#include <optional>

class Paster;

// Wayland desktops count the pixels of X11 programs anew when the scale of a screen changes, and KWin moves and resizes
// their windows meanwhile. This brings a pinned window back to where it was on its screen, as large as it was. Owned by
// the window.
class PlaceKeeper : public QObject
{
public:
    explicit PlaceKeeper(Paster *window);

    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    struct Place
    {
        QRect image;
        double zoom = 1.0;
        QString screenName;
        QRect screen;
    };

    void settle();
    void returnToPlace(const Place &place);

    Paster *m_window;
    std::optional<Place> m_place; // that the user or the program has chosen
    QRect m_returned;             // the picture, when the window was brought back
    bool m_isDisturbed = false;   // by a change of the screens
    QTimer m_rest;
};
