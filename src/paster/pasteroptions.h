#pragma once

#include <QColor>
#include <QObject>
#include <QVariant>

#include <set>

class Paster;

// What pinned windows do by the settings. Each window reads the values at the moment it acts; the controller sets each
// property by the name of its settings key. Process-wide, and there as long as the process.
class PasterOptions : public QObject
{
    Q_OBJECT

    Q_PROPERTY(bool backup MEMBER backup)
    Q_PROPERTY(bool text_to_image MEMBER textToImage)
    Q_PROPERTY(bool zoom_at_cursor MEMBER zoomAtCursor)
    Q_PROPERTY(bool activate_on_pasted MEMBER activateOnPasted)
    Q_PROPERTY(bool translucent_when_flashing MEMBER translucentWhenFlashing)
    Q_PROPERTY(bool drag_n_drop_no_replace MEMBER dragNDropNoReplace)
    Q_PROPERTY(bool reset_on_thumbnail MEMBER resetOnThumbnail)
    Q_PROPERTY(QColor shadow_color READ shadowColor WRITE setShadowColor)
    Q_PROPERTY(int thumbnail_width MEMBER thumbnailWidth)
    Q_PROPERTY(int thumbnail_height MEMBER thumbnailHeight)
    Q_PROPERTY(int mouse_action_for_zoom READ encodedAction WRITE setActionForZoom)
    Q_PROPERTY(int mouse_action_for_opacity READ encodedAction WRITE setActionForOpacity)
    Q_PROPERTY(int wheel_for_zoom MEMBER wheelForZoom)
    Q_PROPERTY(int key_for_zoom MEMBER keyForZoom)
    Q_PROPERTY(int wheel_for_opacity MEMBER wheelForOpacity)
    Q_PROPERTY(int key_for_opacity MEMBER keyForOpacity)
    Q_PROPERTY(int mouse_action_for_close READ encodedAction WRITE setActionForClose)
    Q_PROPERTY(int mouse_action_for_reset READ encodedAction WRITE setActionForReset)
    Q_PROPERTY(int mouse_action_for_thumbnail READ encodedAction WRITE setActionForThumbnail)
    Q_PROPERTY(int mouse_action_for_text_copy READ encodedAction WRITE setActionForTextCopy)
    Q_PROPERTY(int mod_for_selection_thumbnail READ encodedAction WRITE setModForSelectionThumbnail)
    Q_PROPERTY(int mouse_for_selection_thumbnail MEMBER mouseForSelectionThumbnail)
    Q_PROPERTY(int max_window_size MEMBER m_maxWindowSize WRITE setMaxWindowSize)
    Q_PROPERTY(int esc_action MEMBER escAction)
    Q_PROPERTY(int shift_esc_action MEMBER shiftEscAction)
    Q_PROPERTY(bool mnemonics_on_context_menu MEMBER mnemonicsOnContextMenu)

public:
    // What a mouse button does with certain keys held. Without a gesture it never happens.
    struct MouseAction
    {
        Qt::KeyboardModifiers modifiers;
        int gesture = 0; // of MouseGesture

        bool operator==(const MouseAction &) const = default;
    };

    static PasterOptions *instance();
    static void setOption(const char *name, const QVariant &value);
    static bool isBackupEnabled() { return instance()->backup; }

    bool backup = true; // pictures are kept in files, so that windows come back and can change groups
    bool textToImage = true;
    bool zoomAtCursor = false;
    bool activateOnPasted = true;
    bool translucentWhenFlashing = true;
    bool dragNDropNoReplace = false;
    bool resetOnThumbnail = false;
    bool mnemonicsOnContextMenu = false;
    int thumbnailWidth = 50;
    int thumbnailHeight = 50;
    Qt::KeyboardModifiers zoomModifiers;    // for the wheel and the keys
    Qt::KeyboardModifiers opacityModifiers; // the same
    MouseAction closeAction;
    MouseAction resetAction;
    MouseAction thumbnailAction;
    MouseAction textCopyAction;
    Qt::KeyboardModifiers selectionThumbnailModifiers;
    int mouseForSelectionThumbnail = 0; // these five are switches
    int wheelForZoom = 0;
    int keyForZoom = 0;
    int wheelForOpacity = 0;
    int keyForOpacity = 0;
    int escAction = 0; // of CV::PasterAction
    int shiftEscAction = 0;

    QColor shadowColor() const { return m_shadowColor; }
    void setShadowColor(const QColor &color);

    void setActionForZoom(int code);
    void setActionForOpacity(int code);
    void setActionForClose(int code);
    void setActionForReset(int code);
    void setActionForThumbnail(int code);
    void setActionForTextCopy(int code);
    void setModForSelectionThumbnail(int code);
    void setMaxWindowSize(int size);

signals:
    void maxImageSizeChanged(int size);

private:
    PasterOptions() = default;
    int encodedAction() const { return 0; } // only decoded actions are kept

    QColor m_shadowColor;
    int m_maxWindowSize = 0;
};

// Where whoever needs all pinned windows finds them. Process-wide, like the options.
class PasterController : public QObject
{
    Q_OBJECT

public:
    static PasterController *instance();

signals:
    void queryAll(std::set<Paster *> &all); // every pinned window adds itself

private:
    PasterController() = default;
};
