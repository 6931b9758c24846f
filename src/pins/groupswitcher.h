#pragma once

#include "ui/widgets/cvmenu.h"

class ImageGroups;
class QTimer;

// Lists the image groups to switch to one of them by the keyboard alone: it stays open as long as the modifier keys of
// its hotkey are held, and switches to the marked group when they are released. Deletes itself.
class GroupSwitcher : public CvMenu
{
    Q_OBJECT

public:
    GroupSwitcher(ImageGroups *groups, QWidget *parent);

    void popupInCenter();
    void markNext();

private:
    void addGroups();
    void startTimer();
    void chooseWhenReleased();

    ImageGroups *m_groups;
    QTimer *m_timer;
};
