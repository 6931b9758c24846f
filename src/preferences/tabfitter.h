#pragma once

#include <QObject>

class QTabWidget;
class QVariantAnimation;

// Gives a tab widget the height of the page that is shown, in a short animation while it can be seen. Rows that
// don't fit on the screen are scrolled, with the last row of buttons always in sight. Owned by the dialog.
class TabFitter : public QObject
{
public:
    explicit TabFitter(QTabWidget *tabs); // the outermost one, with all its pages

    void fit(); // at once

private:
    QSize room() const;
    void fitWidth();
    int wantedHeight() const;
    void onPageChanged(const QTabWidget *tabs);

    QTabWidget *m_tabs;
    QVariantAnimation *m_animation;
};
