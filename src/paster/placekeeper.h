#pragma once

#include "paster/pinplace.h"

#include <QObject>

#include <optional>

class Paster;
struct ScreenLayout;

// Brings a pinned window back to where it was on its screen when the desktop's layout has changed, also between two
// starts. Wayland desktops count the pixels of X11 programs anew with another scale, and KWin moves and resizes their
// windows meanwhile. Owned by the window.
class PlaceKeeper : public QObject
{
public:
    explicit PlaceKeeper(Paster *window);

    std::optional<PinPlace> place() const;   // that the user or the program has chosen; nothing without monitors
    void bringBackTo(const PinPlace &place); // as it was kept, maybe on another desktop

    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void notePlace();
    void followLayout(const ScreenLayout &former, const ScreenLayout &present);
    void bringBack();
    std::optional<PinPlace> placeOf(const QRect &image) const;

    Paster *m_window;
    std::optional<PinPlace> m_place; // that was chosen
    QRect m_returned;                // the picture, when the window was brought back
};
