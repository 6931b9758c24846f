#pragma once

#include "paster/pastesources.h"
#include "paster/pintypes.h"

#include <QObject>
#include <QPoint>
#include <QPointer>
#include <memory>
#include <optional>
#include <vector>

class Paster;
class Snipper;

// The pinned windows of the current group: makes, places and keeps them, and the last ones that were closed. Owned by
// the controller.
class PinnedWindows : public QObject
{
    Q_OBJECT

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
    void setFolder(const QString &folder) { m_folder = folder; } // for the pictures of new windows
    void setCaptureWindow(Snipper *snipper);

    // The windows
    QList<Paster *> windows() const; // without the closed ones
    std::unique_ptr<Paster> createPaster(const CV::PasterOptions &options) const;
    Paster *add(std::unique_ptr<Paster> window);
    bool reopenLast(); // false when none is left
    void destroy(Paster *window);

    // Pinning (pinnedwindows_pin). True when a window has appeared.
    bool paste(const QPoint &pos = CV::PinOptions::noPosition); // what the clipboard holds
    bool pasteText(const QString &text, const QPoint &pos = CV::PinOptions::noPosition);
    bool pasteHtml(const QString &html, const QPoint &pos = CV::PinOptions::noPosition);
    bool pasteFiles(const QStringList &paths, const QPoint &pos = CV::PinOptions::noPosition);
    bool pasteImage(const QImage &image, const CV::PinOptions &pin = {});
    bool pinMimeData(const QMimeData *data, CV::PinOptions pin, const CV::PasterOptions &options);

signals:
    void countChanged();
    void changed();    // what the records hold
    void saveNeeded(); // the same, and it shouldn't wait

public slots:
    void updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos);
    bool pasteImageFromSnipper(const QImage &image, const QPoint &pos, int cornerRadius);
    void pinOK(const QMimeData *md, CV::PinOptions pinOpt, CV::PasterOptions options, bool &ok);
    void close(Paster *window);

private:
    bool fill(Paster &window, PasteCandidate item) const;
    void place(Paster &window, CV::PinOptions &pin) const;
    void showNewPaster(Paster *window);
    void retire(std::unique_ptr<Paster> window);
    void reap();

    std::vector<std::unique_ptr<Paster>> m_live;
    std::vector<std::unique_ptr<Paster>> m_closed;  // by the user, the last one at the end
    std::vector<std::unique_ptr<Paster>> m_retired; // until they can be deleted
    QString m_folder;
    QPointer<Snipper> m_snipper; // null before the first capture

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
