#pragma once

#include "ui/widgets/cvmenu.h"

#include <QCoreApplication>
#include <QKeyCombination>

#include <functional>
#include <memory>

class Paster;
struct PinState;

// What can be done with a pinned window, with the keys that do the same. Only what fits its content is there. Made
// anew each time it opens.
class PinMenu : public CvMenu
{
    Q_DECLARE_TR_FUNCTIONS(Paster)

public:
    explicit PinMenu(Paster *window);

    // The menu while a tool is chosen and the toolbar is hidden
    static std::unique_ptr<CvMenu> forDrawing(Paster *window);

private:
    using Run = std::function<void()>;
    using Change = std::function<void(Paster *)>;

    static QAction *add(QMenu *menu, const QString &text, QKeyCombination key, const Run &run);
    static QAction *addChecked(QMenu *menu, const QString &text, QKeyCombination key, bool isChecked, const Run &run);
    static void addPaintBarEntry(QMenu *menu, Paster *window);
    Run forSelection(const Change &change) const;

    void addThumbnailEntries();
    void addMovieEntries();
    void addOutputEntries();
    void addOutputOptions();
    void addTextEntries();
    void addColorEntries();
    void addLookEntries();
    void addSelectionEntries();
    void addZoomMenu();
    void addBackgroundMenu();
    void addImageMenu();
    void addContentEntries();
    void addGroupsMenu();
    void addDesktopsMenu();
    void addClosingEntries();
    void addInformationMenu();

    Paster *m_window;
    const PinState &m_pin;
};

// The notations in which a pinned colour is offered, in pairs of name and value
QList<std::pair<QString, QString>> colorNotations(const QColor &color);
