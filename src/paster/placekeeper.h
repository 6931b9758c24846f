#pragma once

#include <QObject>
#include <QRect>
#include <QString>

#include <optional>

class Paster;
struct ScreenLayout;

// Brings a pinned window back to where it was on its screen when the desktop's layout has changed. Wayland desktops
// count the pixels of X11 programs anew with another scale, and KWin moves and resizes their windows meanwhile. Owned
// by the window.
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
        QString monitor;
        QRect monitorGeometry;
    };

    void notePlace();
    std::optional<Place> placeOf(const QRect &image) const;
    void followLayout(const ScreenLayout &former, const ScreenLayout &present);

    Paster *m_window;
    std::optional<Place> m_place; // that the user or the program has chosen
    QRect m_returned;             // the picture, when the window was brought back
};
