#pragma once

#include "paster/pintypes.h"

#include <QObject>
#include <QPoint>
#include <optional>

// What holds for all pinned windows of the current group. Owned by the controller.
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
    using QObject::QObject;

    CV::PasterOptions defaults; // of new windows

    int defaultOpacity() const { return qRound(defaults.opacity * 100); } // percent
    void setDefaultOpacity(int percent) { defaults.opacity = percent / 100.0; }

public slots:
    void updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos);

private:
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
