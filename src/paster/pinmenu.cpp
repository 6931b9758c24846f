/*
 * Builds the context menu of a pinned window, and a short one for drawing, out of groups of
 * entries that follow the order of calls in the constructor. What appears, and what is checked, is
 * settled from the window's state while the menu is built; a later change to the window doesn't
 * update these entries. Handlers act on the window alone, through its bulk methods, or through
 * forSelection(); a few just fill the clipboard. They hold plain pointers, so the window has to
 * outlive the menu.
 */
#include "paster/pinmenu.h"

#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "platform/clipboard/clipboard.h"
#include "platform/services/virtualdesktop.h"
#include "settings/globals.h"
#include "ui/widgets/movielabel.h"
#include "ui/widgets/outputoptionswidget.h"
#include "ui/windows/menubackdrop.h"
#include "utils/images/colorvalues.h"
#include "utils/system/externalcommands.h"
#include "utils/system/mimemap.h"

#include <QLocale>
#include <QMovie>
#include <QWidgetAction>

#include <algorithm>
#include <cmath>

namespace {

// A default combination is Qt::Key_unknown, which no entry uses as a real key, so it can stand for
// none.
constexpr QKeyCombination noKey;

// One decimal at the most: 0.3333 becomes 333 thousandths and then 33.3, while 1.0 gives 100. The
// locale chooses the decimal sign.
QString percent(double fraction) { return QStringLiteral("%L1 %").arg(std::round(1000 * fraction) / 10); }

int visibleWindowCount()
{
    const QList<Paster *> all = Paster::allByStacking();
    return int(std::count_if(all.cbegin(), all.cend(), std::mem_fn(&Paster::isVisible)));
}

} // namespace

// Pairs in a list and not a map, since RGB and HEX occur twice with different values. Pure red
// gives 255, 0, 0 and 1.00, 0.00, 0.00, then #FF0000 and FF0000 at the end.
QList<std::pair<QString, QString>> colorNotations(const QColor &color)
{
    const auto threeNumbers = [](auto a, auto b, auto c) { return QStringLiteral("%1, %2, %3").arg(a).arg(b).arg(c); };
    // QString::number() writes a decimal point in any locale; a comma would be mixed up with those
    // between the numbers.
    const auto fraction = [](double value) { return QString::number(value, 'f', 2); };
    const auto split = [&](void (*read)(const QColor &, int *, int *, int *)) {
        int a = 0;
        int b = 0;
        int c = 0;
        read(color, &a, &b, &c);
        return threeNumbers(a, b, c);
    };
    const QString hex = color.name().toUpper();
    return {{"RGB", threeNumbers(color.red(), color.green(), color.blue())},
            {"RGB", threeNumbers(fraction(color.redF()), fraction(color.greenF()), fraction(color.blueF()))},
            {"HSV", split(toHsvValues)},
            {"HSL", split(toHslValues)},
            {"HSI", split(toHsiValues)},
            {"HEX", hex},
            {"HEX", hex.mid(1)}};
}

PinMenu::PinMenu(Paster *window) : m_window(window), m_pin(window->state())
{
    MenuBackdrop::addTo(this);
    addThumbnailEntries();
    addMovieEntries();
    addOutputEntries();
    addSeparator();
    addTextEntries();
    addColorEntries();
    addSeparator();
    addLookEntries();
    addSelectionEntries();
    addSeparator();
    addZoomMenu();
    addBackgroundMenu();
    addImageMenu();
    addSeparator();
    addContentEntries();
    addSeparator();
    addClosingEntries();
    addSeparator();
    addInformationMenu();
}

// Static, as it needs no PinMenu: the caller owns the menu, and the handlers hold the window
// directly.
std::unique_ptr<CvMenu> PinMenu::forDrawing(Paster *window)
{
    auto menu = std::make_unique<CvMenu>();
    MenuBackdrop::addTo(menu.get());
    addPaintBarEntry(menu.get(), window);
    add(menu.get(), tr("Put the tool away"), Qt::Key_Escape, [window] { window->paintBar()->resetShape(); });
    return menu;
}

// The keys themselves belong to the window: here they are only shown.
QAction *PinMenu::add(QMenu *menu, const QString &text, QKeyCombination key, const Run &run)
{
    if (key == noKey)
        return menu->addAction(text, run);
    // QMenu shows what follows the tab in the column for shortcuts. As the action itself gets no
    // shortcut here, the key can't become ambiguous with the window's own.
    return menu->addAction(text + '\t' + QKeySequence(key).toString(QKeySequence::NativeText), run);
}

QAction *PinMenu::addChecked(QMenu *menu, const QString &text, QKeyCombination key, bool isChecked, const Run &run)
{
    QAction *action = add(menu, text, key, run);
    action->setCheckable(true);
    // setChecked() emits toggled() but not triggered(), to which the handler is connected, so
    // setting the mark doesn't run it.
    action->setChecked(isChecked);
    return action;
}

PinMenu::Run PinMenu::forSelection(const Change &change) const
{
    // The selection is looked up when the entry is triggered, not when the menu is built. Window
    // and change are captured by value, so the handler doesn't refer to this menu.
    return [window = m_window, change] { Paster::selectedWindows.apply(window, change); };
}

void PinMenu::addThumbnailEntries()
{
    if (!m_pin.thumbnail)
        return;
    add(this, tr("Show the whole image"), noKey, [this] { m_window->setThumbnail(false); });
    if (!m_window->isMovie())
        add(this, tr("Turn the thumbnail into an image"), noKey, [this] { m_window->pinThumbnailAsImage(); });
    addSeparator();
}

void PinMenu::addMovieEntries()
{
    if (!m_window->isMovie())
        return;
    MovieLabel *label = m_window->movieLabel();
    const bool isRunning = label->isPlaying();
    add(this, isRunning ? tr("Pause") : tr("Play"), Qt::Key_Space, [label] { label->togglePause(); });
    // The same operations turn still pictures in addImageMenu(), with the same keys. They don't
    // collide, since that menu is left out for movies.
    add(this, tr("Previous frame"), Qt::Key_1, [this] { m_window->processImageBulk(Paster::PreviousOrLeft); });
    add(this, tr("Next frame"), Qt::Key_2, [this] { m_window->processImageBulk(Paster::NextOrRight); });
    addSeparator();
}

// Output

void PinMenu::addOutputEntries()
{
    // A thumbnail shows a part, so the entries at 100 % are kept for a whole picture that is shown
    // at another size.
    const bool isResized = !m_pin.thumbnail && m_window->isShownResized();
    add(this, tr("Copy"), Qt::CTRL | Qt::Key_C, [this] { m_window->output(DestinationFlag::Clipboard); });
    if (isResized)
        add(this, tr("Copy at 100 %"), noKey, [this] { m_window->outputUnzoomed(DestinationFlag::Clipboard); });
    add(this, tr("Save as..."), Qt::CTRL | Qt::Key_S, [this] { m_window->output(DestinationFlag::FileDialog); });
    if (isResized)
        add(this, tr("Save at 100 % as..."), noKey, [this] { m_window->outputUnzoomed(DestinationFlag::FileDialog); });
    if (Paster::selectedWindows.size() > 1)
        add(this, tr("Export the selected images..."), noKey, [this] { m_window->exportSelected(); });
    addOutputOptions();
}

void PinMenu::addOutputOptions()
{
    PaintBar *bar = m_window->paintBar();
    QMenu *menu = addMenu(QString());
    // The star tells without opening the submenu that shadow or border is on for output. This runs
    // once here and again on each toggle.
    const auto updateTitle = [menu, bar] {
        const bool isDecorated = bar->isShadowForOutputEnabled() || bar->isBorderForOutputEnabled();
        menu->setTitle(tr("Output options") + (isDecorated ? QStringLiteral(" *") : QString()));
    };
    updateTitle();

    auto *options = new OutputOptionsWidget(menu);
    options->setTitleHidden(true);
    options->setMetricsDevice(menu);
    // Set before the signals are connected, so that filling in the current state isn't sent back
    // to the bar.
    options->enableShadow(bar->isShadowForOutputEnabled());
    options->enableBorder(bar->isBorderForOutputEnabled());
    connect(options, &OutputOptionsWidget::shadowToggled, bar, &PaintBar::enableShadowForOutput);
    connect(options, &OutputOptionsWidget::borderToggled, bar, &PaintBar::enableBorderForOutput);
    // Connected after the bar's own slots: Qt calls them in the order of connection, so the bar
    // has been told the new value when the title asks for it.
    connect(options, &OutputOptionsWidget::shadowToggled, menu, updateTitle);
    connect(options, &OutputOptionsWidget::borderToggled, menu, updateTitle);
    auto *action = new QWidgetAction(menu);
    action->setDefaultWidget(options);
    menu->addAction(action);
}

// What the content is made of

void PinMenu::addTextEntries()
{
    const QVariantMap &content = m_pin.mimeMap;
    const bool isColor = content.contains(mimetypes::color);
    const bool isFile = m_pin.sourceKind == PasteKind::File;
    const bool hasText = content.contains(mimetypes::plainText);
    const QKeyCombination copyKey = Qt::CTRL | Qt::SHIFT | Qt::Key_C;
    // The copy key goes to a sole text annotation if there is one; the entry for the content's
    // text below then shows no key.
    const QString annotation = m_window->soleTextAnnotation();
    if (!annotation.isEmpty())
        add(this, tr("Copy the text on the image"), copyKey,
            [annotation] { Clipboard::instance()->setText(annotation); });
    // A pinned text needs no recognition. A file gets it even with text, because that text is its
    // path; it then has both this entry and Copy path.
    if (!isColor && (!hasText || isFile))
        add(this, tr("Recognize text"), Qt::CTRL | Qt::SHIFT | Qt::Key_T,
            [this] { m_window->output(DestinationFlag::OcrToClipboard); });
    if (!isColor && hasText)
        add(this, isFile ? tr("Copy path") : tr("Copy text"), annotation.isEmpty() ? copyKey : noKey,
            [this] { m_window->copyText(copiedtext::path); });
    if (content.contains(mimetypes::html))
        add(this, tr("Copy HTML"), noKey, [this] { m_window->copyText(copiedtext::html); });
}

void PinMenu::addColorEntries()
{
    if (m_pin.sourceKind != PasteKind::Color)
        return;
    add(this, tr("Change the color..."), noKey, [this] { m_window->editPinnedColor(); });
    addSeparator();
    // Without a stored color space the value is invalid, its byte array empty and the number 0.
    const int space = m_pin.mimeMap.value(mimetypes::colorSpace).toByteArray().toInt();
    const QColor color = colorForColorSpace(m_pin.mimeMap.value(mimetypes::color).value<QColor>(), space);
    const auto notations = colorNotations(color);
    for (const auto &[name, value] : notations)
        add(this, tr("Copy %1: %2").arg(name, value), noKey,
            [value = value] { Clipboard::instance()->setText(value); });
}

// Look

void PinMenu::addPaintBarEntry(QMenu *menu, Paster *window)
{
    // Written as text and not through the key parameter, so the word stays the same in every
    // language.
    const bool takesSpace = PasterOptions::instance()->mnemonicsOnContextMenu;
    const QString text = tr("Annotation toolbar") + (takesSpace ? "\tSpace" : ""); // the menu looks for this word
    addChecked(menu, text, noKey, window->isPaintBarWanted(), [window] { window->togglePaintBar(); });
}

void PinMenu::addLookEntries()
{
    if (!m_window->isMovie()) {
        addPaintBarEntry(this, m_window);
        addChecked(this, tr("Show annotations"), noKey,
                   m_window->paintScene()->displayFlags() & PaintScene::ShowAnnotations,
                   [this] { m_window->toggleAnnotations(); });
    }
    if (m_pin.mimeMap.contains(mimetypes::html) && !m_pin.thumbnail)
        addChecked(this, tr("Ignore the text's format"), noKey, m_pin.ignoreFormat,
                   forSelection([on = !m_pin.ignoreFormat](Paster *window) { window->setIgnoreFormat(on); }));
    // The new value comes from this window and applies to the whole selection: if this one has a
    // shadow and another has none, both end without.
    addChecked(this, tr("Shadow"), noKey, m_pin.shadowShown,
               forSelection([on = !m_pin.shadowShown](Paster *window) { window->showShadow(on); }));
    addChecked(this, tr("Always on top"), noKey, m_pin.topmost,
               forSelection([on = !m_pin.topmost](Paster *window) { window->setTopmost(on); }));
}

void PinMenu::addSelectionEntries()
{
    // Outside the selection, the window stands for itself. Of five visible windows with two
    // selected, this one among them, 2 differs from 5 and there are others to hide; a single
    // visible window gives 1 and 1, and the entries to hide others and to select all are left out.
    const int coveredCount = m_window->isSelected() ? Paster::selectedWindows.size() : 1;
    const bool isPartOfAll = coveredCount != visibleWindowCount();
    if (isPartOfAll)
        add(this, tr("Hide all others"), noKey, [this] { m_window->soloSelection(); });
    if (m_pin.solo)
        add(this, tr("Show the others again"), noKey, [this] { m_window->toggleSolo(); });
    if (isPartOfAll)
        add(this, tr("Select all"), Qt::CTRL | Qt::Key_A, [] { Paster::selectAllVisible(); });
}

void PinMenu::addZoomMenu()
{
    constexpr double third = 0.3333;
    if (m_window->isMovie() || m_pin.thumbnail)
        return;
    QMenu *menu = addMenu(tr("Zoom"));
    QList<double> zooms{third, 0.5, 1.0, 2.0};
    const double unscaled = 1 / uiScale; // as large as on a screen that isn't scaled
    // A uiScale of 1.25 puts 0.8 between 0.5 and 1.0. Scales of 1 and 2 give 1.0 and 0.5, which
    // are there already.
    if (!zooms.contains(unscaled))
        zooms.insert(std::upper_bound(zooms.begin(), zooms.end(), unscaled), unscaled);
    for (const double zoom : std::as_const(zooms))
        add(menu, percent(zoom), noKey, [this, zoom] { m_window->setZoomBulk(zoom); });
    add(menu, tr("Other size..."), noKey, [this] { m_window->showResizeDialog(); });
    menu->addSeparator();
    menu->addAction(tr("Now %1").arg(percent(m_pin.zoom)))->setEnabled(false);
    addChecked(menu, tr("Smooth scaling"), Qt::Key_Slash, m_pin.smoothScaling,
               forSelection([on = !m_pin.smoothScaling](Paster *window) { window->enableSmoothScaling(on); }));
}

void PinMenu::addBackgroundMenu()
{
    QMenu *menu = addMenu(tr("Background"));
    // The position in this list is the mode that is set and compared, so the order can't be
    // changed without changing the modes.
    const QStringList names{tr("Transparent"), tr("Transparent, but takes clicks"), tr("Dark checkerboard"),
                            tr("Light checkerboard"), tr("Custom color...")};
    for (int mode = 0; mode < names.size(); ++mode)
        addChecked(menu, names[mode], noKey, mode == m_pin.backgroundMode,
                   [this, mode] { m_window->setBackgroundModeBulk(mode); });
}

void PinMenu::addImageMenu()
{
    if (m_window->isMovie())
        return;
    QMenu *menu = addMenu(tr("Image"));
    const auto change = [this](Paster::ImageOperation operation) {
        return [this, operation] { m_window->processImageBulk(operation); };
    };
    if (!m_pin.thumbnail) {
        add(menu, tr("Rotate left"), Qt::Key_1, change(Paster::PreviousOrLeft));
        add(menu, tr("Rotate right"), Qt::Key_2, change(Paster::NextOrRight));
        add(menu, tr("Mirror horizontally"), Qt::Key_3, change(Paster::MirrorHorizontally));
        add(menu, tr("Mirror vertically"), Qt::Key_4, change(Paster::MirrorVertically));
    }
    addChecked(menu, tr("Grayscale"), Qt::Key_5, m_pin.grayscale, change(Paster::ToggleGrayscale));
    addChecked(menu, tr("Inverted colors"), Qt::Key_6, m_pin.inverted, change(Paster::ToggleInverted));
}

// The window's place

void PinMenu::addContentEntries()
{
    add(this, tr("Replace by the clipboard"), Qt::CTRL | Qt::Key_V, [this] { m_window->replaceByClipboard(); });
    add(this, tr("Replace by a file..."), noKey, [this] { m_window->replaceByOpenFile(); });
    // Without backup neither groups nor the file are offered; with it, a window may still have no
    // file name.
    const bool hasBackup = PasterOptions::isBackupEnabled();
    if (hasBackup)
        addGroupsMenu();
    addDesktopsMenu();
    if (hasBackup && !m_window->backupFileName().isEmpty())
        add(this, tr("Show in folder"), noKey, [this] { showInFileManager(m_window->backupFilePath()); });
}

void PinMenu::addGroupsMenu()
{
    constexpr int newGroup = -1;
    QList<ImageGroupInfo> groups;
    // The signal works as a call that fills the list, so its slot has to be connected directly.
    // With no groups, New group is the entry that remains.
    emit m_window->requestGroupsInfo(groups);
    QMenu *menu = addMenu(tr("Move to group"));
    for (int i = 0; i < groups.size(); ++i) {
        const ImageGroupInfo &group = groups[i];
        const QString text = QStringLiteral("%1 (%2)").arg(asMenuText(group.title)).arg(group.pasterCount);
        // The index is what moveToGroupBulk() gets, so the groups have to be listed in the order
        // that it counts in.
        const Run move = [this, i] { m_window->moveToGroupBulk(i); };
        if (group.isCurrent)
            addChecked(menu, text, noKey, true, move)->setEnabled(false);
        else
            add(menu, text, noKey, move);
    }
    menu->addSeparator();
    add(menu, tr("New group..."), noKey, [this] { m_window->moveToGroupBulk(newGroup); });
}

void PinMenu::addDesktopsMenu()
{
    constexpr int allDesktops = -1;
    constexpr int digitCount = 9;
    VirtualDesktop *desktops = VirtualDesktop::instance();
    const int current = desktops->currentDesktop();
    if (!desktops->canLeaveDesktops(m_window))
        return;
    const auto moveTo = [this](int desktop) {
        return forSelection([desktop](Paster *window) { window->setDesktopNumber(desktop); });
    };
    QMenu *menu = addMenu(tr("Desktop"));
    const bool isOnAll = m_pin.desktopNumber == allDesktops;
    // Works as a switch: from all desktops the windows go to the current one, from a single
    // desktop to all.
    addChecked(menu, tr("All desktops"), noKey, isOnAll, moveTo(isOnAll ? current : allDesktops));
    menu->addSeparator();
    for (int i = 0; i < desktops->desktopCount(); ++i) {
        // The digit is a mnemonic of one character, so the tenth desktop and later ones get none:
        // i = 0 gives &1, i = 8 gives &9.
        const bool hasDigit = PasterOptions::instance()->mnemonicsOnContextMenu && i < digitCount;
        const QString digit = hasDigit ? QStringLiteral("&%1  ").arg(i + 1) : QString();
        const QString text = digit + (i == current ? tr("This desktop") : tr("Desktop %1").arg(i + 1));
        // A window on all desktops has -1 here and matches no entry, so each desktop can be
        // chosen.
        if (i == m_pin.desktopNumber)
            addChecked(menu, text, noKey, true, moveTo(i))->setEnabled(false);
        else
            add(menu, text, noKey, moveTo(i));
    }
}

void PinMenu::addClosingEntries()
{
    const PasterOptions *options = PasterOptions::instance();
    // Escape wins when both options name the same action; noKey comes back when neither does.
    const auto escapeFor = [options](CV::PasterAction action) -> QKeyCombination {
        if (options->escAction == int(action))
            return Qt::Key_Escape;
        return options->shiftEscAction == int(action) ? Qt::SHIFT | Qt::Key_Escape : QKeyCombination(noKey);
    };
    const auto performs = [this](CV::PasterAction action) -> Run {
        return [window = m_window, action] { window->performDangerousBulkAction(action); };
    };
    add(this, tr("Close"), Qt::CTRL | Qt::Key_W, performs(CV::PasterAction::Hide));
    add(this, tr("Destroy"), escapeFor(CV::PasterAction::Destroy), performs(CV::PasterAction::Destroy));
}

void PinMenu::addInformationMenu()
{
    const QSize size = m_window->pinGeometry().scaledSizeRounded();
    QMenu *menu = addMenu(QStringLiteral("%1 × %2").arg(size.width()).arg(size.height()));
    QPalette readable = menu->palette(); // though nothing can be chosen
    // Disabled entries are normally drawn pale; here they take the color of active ones.
    readable.setBrush(QPalette::Disabled, QPalette::Text, readable.brush(QPalette::Active, QPalette::Text));
    menu->setPalette(readable);
    const auto show = [menu](const QString &label, const QString &value) {
        menu->addAction(tr("%1: %2").arg(label, value))->setEnabled(false);
    };
    const auto showFlag = [&](const QString &label, bool isSet) { show(label, isSet ? tr("yes") : tr("no")); };

    QString group;
    emit m_window->requestCurrentGroupTitle(group);
    show(tr("Group"), asMenuText(group));
    if (m_window->isMovie()) {
        // QMovie gives the speed in percent: 150 is shown as 1.5.
        show(tr("Speed"), QLocale().toString(m_window->movieLabel()->movie()->speed() / 100.0, 'f', 1));
        show(tr("Opacity"), percent(m_pin.imageOpacity));
        return;
    }
    show(tr("Zoom"), percent(m_pin.zoom));
    show(tr("Rotation"), QStringLiteral("%1°").arg(m_pin.rotation));
    show(tr("Opacity"), percent(m_pin.imageOpacity));
    showFlag(tr("Mirrored horizontally"), m_pin.mirroredX);
    showFlag(tr("Mirrored vertically"), m_pin.mirroredY);
    showFlag(tr("Grayscale"), m_pin.grayscale);
    showFlag(tr("Inverted"), m_pin.inverted);
}
