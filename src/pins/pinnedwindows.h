#pragma once

#include "paster/imagegroupinfo.h"
#include "paster/pastesources.h"
#include "paster/pinpicture.h"
#include "paster/pintypes.h"
#include "pins/preparedgroup.h"
#include "utils/async/futurechain.h"

#include <QElapsedTimer>
#include <QFuture>
#include <QObject>
#include <QPoint>
#include <QPointer>
#include <QSet>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

class Paster;
class Snipper;
struct GroupReading;
struct GroupSnapshot;
struct StoredGroup;

// The pinned windows of the current group: makes, places and keeps them, and the last ones that were closed. Owned by
// the controller.
class PinnedWindows : public QObject
{
    Q_OBJECT
    Q_MOC_INCLUDE("paster/paster.h")

    // Each has the name of a settings key and follows it.
    Q_PROPERTY(bool show_shadow MEMBER(defaults.shadow))
    Q_PROPERTY(bool ignore_text_format MEMBER(defaults.ignoreFormat))
    Q_PROPERTY(bool smooth_scaling MEMBER(defaults.smoothScaling))
    Q_PROPERTY(bool pin_over_desktops MEMBER(defaults.onAllDesktops))
    Q_PROPERTY(int default_opacity READ defaultOpacity WRITE setDefaultOpacity)
    Q_PROPERTY(int default_background_mode MEMBER(defaults.backgroundMode))
    Q_PROPERTY(QColor custom_background_color MEMBER(defaults.backgroundColor))
    Q_PROPERTY(bool appear_where_snipped MEMBER m_appearWhereSnipped)
    Q_PROPERTY(bool auto_hide_all MEMBER m_autoHideAll)
    Q_PROPERTY(bool do_not_paste_file_path MEMBER m_doNotPasteFilePath)
    Q_PROPERTY(bool flash_on_pasted MEMBER m_flashOnPasted)
    Q_PROPERTY(bool flash_after_switch MEMBER m_flashAfterSwitch)
    Q_PROPERTY(uint max_hidden MEMBER m_maxHidden)

public:
    explicit PinnedWindows(QObject *parent = nullptr);
    ~PinnedWindows() override;

    CV::PasterOptions defaults; // of new windows

    int defaultOpacity() const { return qRound(defaults.opacity * 100); } // percent
    void setDefaultOpacity(int percent) { defaults.opacity = percent / 100.0; }
    QString folder() const { return m_folder; } // of the current group, for the pictures
    void setCaptureWindow(Snipper *snipper);

    // The windows
    QList<Paster *> windows() const;       // without the closed ones
    QList<Paster *> closedWindows() const; // that can be reopened
    int pasterCount() const { return int(m_live.size()); }
    std::unique_ptr<Paster> createPaster(const CV::PasterOptions &options) const;
    Paster *add(std::unique_ptr<Paster> window);
    bool reopenLast(bool leavesKeyboard = false); // false when none is left
    void reopenClosedPaster(const Paster *window, bool leavesKeyboard = false);
    void destroy(Paster *window);
    static void setAside(const QList<QPointer<Paster>> &windows, bool isAside); // out of sight and reach for a moment

    // What the files of their group hold (pinnedwindows_records)
    GroupSnapshot snapshot() const;
    void setKept(const QString &folder, const QSet<QString> &pictures); // that are there now
    GroupReading restore(const StoredGroup &group);                     // the windows of its record
    // Each appears as soon as its picture is decoded.
    QFuture<GroupReading> restoreGradually(const PreparedGroup::Share &group);
    QSet<QString> pictures() const;          // names
    void unload();                           // the windows go, their files stay
    void adoptFolder(const QString &folder); // of the group that the windows belong to now

    // Showing and hiding all (pinnedwindows_view)
    int visiblePasterCount() const;
    int shownPasterCount() const; // that the user wants to see
    int offScreenPasterCount() const;
    bool isAnyPasterFlashing() const;
    bool isAnyVisiblePasterSolo() const;
    void flashPasters(const QList<Paster *> &windows);
    void flashAfterSwitch();
    int flashTimeAfterSwitch() const; // ms
    bool isCaptureInTheWay() const;   // it takes the input

    // Pinning (pinnedwindows_pin). Files are read first; all else is answered at once, unless an earlier paste still
    // waits for its files.
    QFuture<CV::PinAnswer> paste(CV::PinOptions options = {}); // what the clipboard holds
    QFuture<CV::PinAnswer> pasteText(const QString &text, CV::PinOptions options = {});
    QFuture<CV::PinAnswer> pasteHtml(const QString &html, CV::PinOptions options = {});
    QFuture<CV::PinAnswer> pasteFiles(const QFuture<QStringList> &paths, CV::PinOptions options = {});
    bool pasteImage(const QImage &image, const CV::PinOptions &pin = {}); // true when a window is new
    QFuture<CV::PinAnswer> pinMimeData(const QMimeData *data, const CV::PinOptions &pinOptions,
                                       const CV::PasterOptions &options);
    QFuture<bool> turnClipboardIntoImage();

signals:
    void countChanged();
    void shownChanged();
    void allShown(); // after showAllPasters()
    void clickThroughChanged(bool isOn);
    // Of the windows
    void requestGroupsInfo(QList<ImageGroupInfo> &infos);
    void requestCurrentGroupTitle(QString &title);
    void requestPreferencesDialog();
    void moveToGroupRequest(const QList<Paster *> &windows, int index); // -1: to a new one
    void changed();                                                     // what the records hold
    void saveNeeded();                                                  // the same, and it shouldn't wait
    void drawn();                                                       // the same, but many may follow each other

public slots:
    void updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos);
    bool pasteImageFromSnipper(const QImage &image, const QPoint &pos, int cornerRadius, bool leavesKeyboard);
    void close(Paster *window);

    void activatePasters(bool b, bool forceUpdate = false);
    void showHidePasters();
    void showAllPasters();
    void ensurePastersOnScreen();

    void setImagesClickThrough(bool b);
    void toggleImagesClickThrough() { setImagesClickThrough(!m_isClickThrough); }
    void cancelImagesClickThrough();
    void toggleTransparencyByCursorPosition();

private:
    using Windows = std::vector<std::unique_ptr<Paster>>;
    static constexpr int flashInterval = 250; // ms
    struct Request;                           // to pin something
    struct Outcome;                           // of it
    struct Restoring;

    std::shared_ptr<Restoring> beginRestoring(const StoredGroup &group);
    Paster *restoreNext(Restoring &restoring); // null when no window came of it
    void restoreWhatIsReady(const std::shared_ptr<Restoring> &restoring, const PreparedGroup::Share &group,
                            FutureChain::Deferred<GroupReading> done);
    GroupReading endRestoring(const Restoring &restoring, bool areShown);

    void onSoloChanged(bool isSolo);
    void endSoloWith(const Paster *leaving);
    QList<Paster *> beginStacking() const; // in the order in which they are to be shown
    void showInOrder(Paster *window);
    void showNext();
    void onceAllShown(const QObject *context, const std::function<void()> &goOn);
    void showOnTop(Paster *window);
    QFuture<CV::PinAnswer> inTurn(const QFuture<CV::PinAnswer> &paste);
    QFuture<CV::PinAnswer> pin(const QMimeData *data, Request request);
    CV::PinAnswer carryOut(Request &request);
    bool isPastedAgain();
    bool askForItems(int count) const;
    Paster *findPaster(const Windows &windows, const PasteCandidate &item, double opacity,
                       const QList<Paster *> &made) const;
    bool pinItem(const PasteCandidate &item, Request &request, Outcome &outcome);
    bool pinPath(const PasteCandidate &file, Request &request, Outcome &outcome);
    void place(Paster &window, CV::PinOptions &pin) const;
    static void moveTo(Paster &window, CV::PinOptions &pin);
    void replace(Paster *former, const QMimeData *data, const CV::PinOptions &pin, const CV::PasterOptions &options,
                 QFuture<CV::PinAnswer> &answer);
    void showNewPaster(Paster *window, bool leavesKeyboard);
    void retire(std::unique_ptr<Paster> window);
    void reap();

    Windows m_live;
    Windows m_closed;  // by the user, the last one at the end
    Windows m_retired; // until they can be deleted
    QString m_folder;
    PinSnapshots m_absent;        // of the group, with pictures on a disk that is away
    QList<Paster *> m_shownLater; // one after the other; those that aren't live any more are left out
    QPointer<Snipper> m_snipper;  // null before the first capture

    bool m_isClickThrough = false; // all of them

    QElapsedTimer m_sincePaste; // of the clipboard, by hand
    QFuture<void> m_lastPaste = makeFinishedFuture();

    // The last copy, for a pin that follows it
    std::optional<QPoint> m_lastSnipPos;
    double m_lastCopyScale = 1.0;
    int m_lastCornerRadius = 0;

    // Settings
    bool m_appearWhereSnipped = true;
    bool m_autoHideAll = true;
    bool m_doNotPasteFilePath = true;
    bool m_flashOnPasted = true;
    bool m_flashAfterSwitch = true;
    uint m_maxHidden = 0;
};
