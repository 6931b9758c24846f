/*
 * Builds a real options dialog in test after test, changes settings or works controls, and
 * compares what the dialog shows with what Settings holds. The two sides meet in
 * SettingBinder::options, a static table from setting key to widget and type, so a dialog has to
 * exist before the table is read. Settings is one shared instance for the whole run, which is why
 * several tests reset what they changed. The later tests measure layout: they turn through the
 * pages in search of texts with too little room, and a child process repeats this at higher DPI.
 */
#include "binding/settingbinder.h"
#include "hotkey/hotkeyregistry.h"
#include "hotkey/mouseactionedit.h"
#include "preferences/optionsdialog.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/colordialog.h"
#include "support/dialogs.h"
#include "support/longtexts.h"
#include "support/testsettings.h"
#include "ui/theme/appstyles.h"
#include "utils/files/pathutils.h"
#include "utils/system/screens.h"
#include "utils/text/translations.h"

#include <QAbstractButton>
#include <QAccessible>
#include <QApplication>
#include <QBuffer>
#include <QCheckBox>
#include <QComboBox>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QProcess>
#include <QPushButton>
#include <QRadioButton>
#include <QScrollArea>
#include <QScrollBar>
#include <QSettings>
#include <QSpinBox>
#include <QStackedWidget>
#include <QStyleOptionComboBox>
#include <QTabWidget>
#include <QTest>
#include <QTranslator>
#include <QWheelEvent>

namespace {

using Option = SettingBinder::Option;

// What the user sees of the value
QVariant shownValue(const Option &option)
{
    // The widget's class is asked before the option's type, because a combo box's user property is
    // its visible text, while the value to compare is the data of the entry.
    if (auto *box = qobject_cast<QComboBox *>(option.widget))
        return box->currentData();
    if (auto *edit = qobject_cast<MouseActionEdit *>(option.widget))
        return edit->value();
    // A colour button shows its value only as an icon. Drawn into an image of fixed size, two such
    // icons can be compared pixel by pixel.
    if (option.type == Option::Color)
        return qobject_cast<QAbstractButton *>(option.widget)->icon().pixmap(15, 15).toImage();
    if (option.type == Option::Font)
        return qobject_cast<QAbstractButton *>(option.widget)->text();
    // The user property is the one that Qt marks as the widget's main value: checked for a check
    // box, value for a spin box, text for a line edit.
    return option.widget->metaObject()->userProperty().read(option.widget);
}

// A value that the control can show, different from the one that it has
QVariant otherValue(const Option &option, const QVariant &value)
{
    // A box with a single entry at index 0 has no entry 1, so itemData gives an invalid QVariant.
    // showsAndRestores takes that as a sign to skip the setting.
    if (auto *box = qobject_cast<QComboBox *>(option.widget))
        return box->itemData(box->currentIndex() == 0 ? 1 : 0);
    // The ends of the range are surely accepted by the box. With a range of 1 to 10, a value of 1
    // gives 10 and any other value gives 1.
    if (auto *box = qobject_cast<QSpinBox *>(option.widget))
        return box->value() == box->minimum() ? box->maximum() : box->minimum();
    // Not every code is allowed, so the search goes upwards from the next one. It ends only at an
    // allowed code, so one must exist above the present value.
    if (auto *edit = qobject_cast<MouseActionEdit *>(option.widget)) {
        qlonglong code = edit->value() + 1;
        while (!edit->isValueAllowed(code))
            ++code;
        return code;
    }
    // What is left is chosen by type. For both kinds of Bool the stored value is negated, not the
    // state of the check box, so the inverted kind needs no case of its own.
    switch (option.type) {
    case Option::Bool:
    case Option::InvertedBool:
        return !value.toBool();
    case Option::Color:
        return "#ff12ab34";
    case Option::Font:
        return QFont("Monospace", 17).toString();
    default:
        return "other $yyyy$.jpg";
    }
}

// Unlike what lies on another page
bool isNeverShown(const QWidget *widget)
{
    // Climbs from the widget to its window. A tab widget keeps its pages in a QStackedWidget and
    // hides all but the current one, so a hidden widget directly inside such a stack is merely on
    // another page and does not count.
    for (; !widget->isWindow(); widget = widget->parentWidget()) {
        if (widget->isHidden() && !qobject_cast<QStackedWidget *>(widget->parentWidget()))
            return true;
    }
    return false;
}

int widthOf(const QString &text, const QWidget *widget) { return widget->fontMetrics().horizontalAdvance(text); }

// Texts that the widget shows, or would show after a choice, with less room than they need
QStringList cutTextsOf(const QWidget *widget)
{
    // Texts that fit are added as empty strings and taken out together at the end, so an empty
    // result means that nothing is cut.
    QStringList texts;
    if (const auto *box = qobject_cast<const QComboBox *>(widget)) {
        // The style computes the room for the text alone, without frame and arrow. Each entry is
        // measured against it, not just the current one, since a longer one may be chosen later.
        QStyleOptionComboBox option;
        option.initFrom(box);
        const int room =
            box->style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, box).width();
        for (int i = 0; i < box->count(); ++i)
            texts << (widthOf(box->itemText(i), box) > room ? box->itemText(i) : QString());
    } else if (const auto *line = qobject_cast<const QLineEdit *>(widget)) {
        // Only the placeholder is measured. What a user types may be longer than the field, which
        // then scrolls.
        texts << (widthOf(line->placeholderText(), line) > line->width() ? line->placeholderText() : QString());
    } else if (widget->width() < widget->minimumSizeHint().width()) {
        // A widget without a text property gives an empty string here and so drops out below,
        // however narrow it is.
        texts << widget->property("text").toString();
    }
    texts.removeAll(QString());
    return texts;
}

// How far the icon of a button without a text lies from its middle
int iconOffset(QAbstractButton *button)
{
    // The button's own border is left out of the picture, or its dark pixels would count as part
    // of the icon.
    const int frame = scaled(4);
    const QImage inside = button->grab(button->rect().adjusted(frame, frame, -frame, -frame)).toImage();
    // Gathers the dark pixels of the middle row only. In a picture 20 pixels wide with ink from 6
    // to 13, the middle of the ink is 9 and that of the picture is 9 as well, so the offset is 0.
    QRegion ink;
    for (int x = 0; x < inside.width(); ++x)
        ink += qGray(inside.pixel(x, inside.height() / 2)) < 128 ? QRect(x, 0, 1, 1) : QRect();
    // Without any ink the whole width is returned, so that a missing icon fails the caller's limit
    // of one pixel instead of passing as centred.
    return ink.isEmpty() ? inside.width() : qAbs(ink.boundingRect().center().x() - inside.rect().center().x());
}

} // namespace

// Settings without a control: kept by the program itself, shown elsewhere, or for those who edit the file
const QStringList otherGroups{"Annotate", "Hotkey", "Internal", "Log", "Misc"};
// Keys are listed here in full and compared exactly. A new setting without a control has to be
// entered here, or bindsEverySetting fails. The entries of Hotkey2 are needed although Hotkey is
// among the groups, because a group matches only as a whole word.
const QStringList otherKeys{
    "first_run",
    "font_dialog_size",
    "gpu_acceleration",
    "history_dir",
    "language",
    "last_save_folder",
    "last_save_suffix",
    "read_tips",
    "Control/tray_miday_middle_click",
    "Hotkey2/allow_simple_hotkeys",
    "Hotkey2/exchange_wasd_and_arrow_keys",
    "Interface/auto_theme_color",
    "Interface/color_space",
    "Interface/color_values",
    "Interface/hide_output_options",
    "Interface/hide_tray_icon",
    "Interface/palette",
    "OCR/mac_lang",
    "OCR/sound_file",
    "OCR/win_lang",
    "Output/auto_alpha_channel_removal",
    "Output/border_color",
    "Output/border_width",
    "Output/commands",
    "Output/copy_as_file_trigger",
    "Output/copy_as_windows_bitmap_for_paste",
    "Output/image_quality_bmp",
    "Output/image_quality_jpeg",
    "Output/image_quality_jpg",
    "Output/image_quality_png",
    "Output/image_quality_webp",
    "Output/shadow_color",
    "Output/shadow_width",
    "Paste/debug_html",
    "Paste/disable_frame_resize",
    "Paste/force_html_wrap",
    "Paste/include_active_window_for_multiselection",
    "Paste/magnetic_attach_threshold",
    "Paste2/custom_background_color",
    "Snip/animated_region_transition",
    "Snip/anchors_threshold",
    "Snip/color_color",
    "Snip/corner_radius",
    "Snip/crashes",
    "Snip/ctrl_c_min_interval",
    "Snip/custom_snip_args",
    "Snip/draw_outside_area",
    "Snip/hdr_color_correction",
    "Snip/preset_regions",
    "Snip/preset_sizes",
    "Update/changelog",
    "Update/fake_version",
    "Update/force_feed",
    "Update/last_feed",
    "Update/last_upack",
    "Update/status",
};

// Qt Test runs initTestCase first and then the other slots in the order of their declaration. A
// slot ending in _data fills the table of rows for the slot of the same name, which then runs once
// for each row.
class TestOptionsDialog : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void keepsTheSettingsFile();
    void bindsEveryControl();
    void bindsEverySetting();
    void showsAndRestores();
    void leavesForeignFilesAlone_data();
    void leavesForeignFilesAlone();
    void switchesTheSettingsFile();
    void keepsTheBackgroundWithoutAColor();
    void leavesTheWheelToThePage();
    void switchesHotCorners();
    void leadsByTheKeyboard();
    void leavesEnterToTheFields();
    void comesBackWhereItWas();
    void followsTheFont();
    void givesHighSignsRoom();
    void showsPagesWhole();
    void showsTextsWhole_data();
    void showsTextsWhole();
    void showsPagesWholeWhenScaled_data();
    void showsPagesWholeWhenScaled();

private:
    // Loaded once in initTestCase and lent to each dialog. As a member it outlives the dialogs,
    // which are local to the tests.
    HotkeyRegistry m_hotkeys;
};

void TestOptionsDialog::initTestCase()
{
    // While this attribute is on, Qt reckons fonts at 96 dpi. The QT_FONT_DPI that
    // showsPagesWholeWhenScaled sets for its child process would then not reach them.
    QCoreApplication::setAttribute(Qt::AA_Use96Dpi, false); // which the test library sets
    uiScale = uiScaleOf(QGuiApplication::primaryScreen());
    QApplication::setStyle(new GlobalAppStyle);
    Settings::instance()->addDefault(keys::config, "config.ini");
    Settings::instance()->addDefault(keys::logLevel, 2);
    initTestSettings(QDir::tempPath());
    configPathText = "config.ini";
    // Tests write to Settings directly and expect the controls to follow. This connection is what
    // carries such a change to the binder.
    connect(Settings::instance(), &Settings::settingUpdated, SettingBinder::instance(),
            &SettingBinder::onSettingUpdated);
    m_hotkeys.load();
}

void TestOptionsDialog::keepsTheSettingsFile()
{
    // Building and showing the dialog must not change a setting. The values are therefore taken
    // before the dialog exists and compared after its window is on the screen, so that both steps
    // are covered.
    const QStringList known = Settings::instance()->keys;
    QVariantHash before;
    for (const QString &key : known)
        before.insert(key, Settings::instance()->value(key));
    OptionsDialog dialog(m_hotkeys);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    for (const QString &key : known)
        QVERIFY2(Settings::instance()->value(key) == before.value(key), qUtf8Printable(key));
}

void TestOptionsDialog::bindsEveryControl()
{
    // Bound in another way
    const QStringList others{
        "cbb_language",       "cbb_colorBoardCanditateSize",
        "rb_defaultTray",     "rb_colorfulTray",
        "rb_customTray",      "rb_copyAsFile_always",
        "rb_copyAsFile_off",  "rb_copyAsFile_shortcut",
        "le_fileNamePreview", "le_quickSavePreview",
        "le_autoSavePreview", "le_tesseract_preview",
        "cbb_winLang",        "cbb_macLang",
    };
    // The dialog comes first, since the options in the table point to its widgets. The test then
    // goes the other way, from the widgets to the table, and finds controls that nobody has bound.
    OptionsDialog dialog(m_hotkeys);
    QSet<QObject *> bound;
    for (const Option &option : std::as_const(SettingBinder::options))
        bound << option.widget;
    const QList<QWidget *> widgets = dialog.findChildren<QWidget *>();
    for (QWidget *widget : widgets) {
        const auto *group = qobject_cast<QGroupBox *>(widget);
        const bool takesInput = (group && group->isCheckable()) || qobject_cast<QCheckBox *>(widget) ||
                                qobject_cast<QRadioButton *>(widget) || qobject_cast<QComboBox *>(widget) ||
                                qobject_cast<QSpinBox *>(widget) || qobject_cast<QLineEdit *>(widget) ||
                                qobject_cast<MouseActionEdit *>(widget);
        // Inner parts of compound widgets, such as the line edit within a spin box, have no name
        // or one that starts with qt_. The dialog's own controls have an underscore, as in
        // sp_borderWidth; a control named without one would be passed over.
        const bool isPart = !widget->objectName().contains('_') || widget->objectName().startsWith("qt_");
        bool isHidden = false;
        // Looks for a hidden ancestor up to the page or the dialog. The climb ends at a page
        // before asking whether that page is hidden, so controls on pages not in front are still
        // checked.
        for (const QWidget *parent = widget;
             parent != &dialog && !qobject_cast<const QStackedWidget *>(parent->parent());
             parent = parent->parentWidget())
            isHidden |= parent->isHidden();
        if (takesInput && !isPart && !isHidden && !others.contains(widget->objectName()))
            QVERIFY2(bound.contains(widget), qUtf8Printable(widget->objectName()));
    }
}

void TestOptionsDialog::bindsEverySetting()
{
    OptionsDialog dialog(m_hotkeys);
    const QStringList known = Settings::instance()->keys;
    for (const QString &key : known) {
        // The first section of Snip/border_width is Snip. A key without a slash, such as
        // first_run, is its own first section.
        if (!otherGroups.contains(key.section('/', 0, 0)) && !otherKeys.contains(key))
            QVERIFY2(SettingBinder::options.contains(key), qUtf8Printable(key));
    }
}

// Works in two rounds: first each bound setting gets another value, which must be stored and
// shown, then the restore buttons must bring back the defaults. Both rounds use one dialog, since
// the widgets in the table belong to it.
void TestOptionsDialog::showsAndRestores()
{
    Settings *settings = Settings::instance();
    OptionsDialog dialog(m_hotkeys);
    const QStringList bound = SettingBinder::options.keys();
    for (const QString &key : bound) {
        const Option option = SettingBinder::options.value(key);
        // Another value for the config key would switch the settings file in the middle of the
        // loop; switchesTheSettingsFile covers that.
        if (key == keys::config || option.type == Option::Shortcut)
            continue;
        const QVariant before = shownValue(option);
        const QVariant other = otherValue(option, settings->value(key));
        if (!other.isValid())
            continue; // a language of a service that knows only one
        settings->setValue(key, other);
        QVERIFY2(settings->value(key) == other, qUtf8Printable(key));
        QVERIFY2(shownValue(option) != before, qUtf8Printable(key));
    }
    settings->setValue(keys::lastSaveSuffix, "jpg"); // the next save would begin with it
    // Buttons are found by the beginning of their names. A click from code also works on pages
    // that are not in front, so no page has to be opened, but a disabled button would ignore it.
    const QList<QAbstractButton *> buttons = dialog.findChildren<QAbstractButton *>();
    for (QAbstractButton *button : buttons) {
        if (button->objectName().startsWith("pb_restore"))
            button->click();
    }
    QCOMPARE(settings->value(keys::lastSaveSuffix), QVariant("png"));
    for (const QString &key : bound) {
        // These settings are not compared with their defaults, but the reset below applies to them
        // too, so that the next tests do not start with the values set above.
        const bool hasNoButton =
            key == keys::config || key.startsWith("OCR/") || SettingBinder::options.value(key).type == Option::Shortcut;
        if (!hasNoButton)
            QVERIFY2(settings->value(key) == settings->defaultValue(key), qUtf8Printable(key));
        settings->reset(key);
    }
}

void TestOptionsDialog::leavesForeignFilesAlone_data()
{
    QTest::addColumn<QByteArray>("content");
    QByteArray picture;
    QBuffer buffer(&picture);
    QVERIFY(QPixmap(50, 50).toImage().save(&buffer, "PNG"));
    QTest::newRow("picture") << picture;
    // The second line has an equals sign and could pass for an entry of an ini file. Finding one
    // such line must not be enough to accept the file.
    QTest::newRow("text") << QByteArray("Dear diary,\ntoday nothing = happened.\nAgain.\n");
}

void TestOptionsDialog::leavesForeignFilesAlone()
{
    QFETCH(QByteArray, content);
    const QString path = QDir::tempPath() + "/foreign";
    QVERIFY(inTest([&] { return replaceFile(path, content); }));
    OptionsDialog dialog(m_hotkeys);
    const QString former = configFilePath;
    // Prepared before the switch, because a message box that waits for its answer within
    // setSetting would keep the lines after it from running.
    whenOpen<QMessageBox>([](QMessageBox *box) { box->accept(); });
    setSetting(keys::config, path);
    // If a write still went to the refused path, the comparison of the file's bytes at the end
    // would show it.
    Settings::instance()->dump();
    QCOMPARE(configFilePath, former);
    QCOMPARE(dialog.findChild<QLineEdit *>("le_configFile")->text(), "config.ini");
    QFile file(path);
    QVERIFY(file.open(QFile::ReadOnly));
    QCOMPARE(file.readAll(), content);
}

void TestOptionsDialog::switchesTheSettingsFile()
{
    // This file holds a single setting. The spin box of the open dialog must show its 7 right
    // after the switch, without a new dialog.
    const QString path = QDir::tempPath() + "/other.ini";
    QVERIFY(inTest([&] { return replaceFile(path, "[Snip]\nborder_width=7\n"); }));
    OptionsDialog dialog(m_hotkeys);
    const auto *border = dialog.findChild<QSpinBox *>("sp_borderWidth");
    const QString former = configFilePath;
    setSetting(keys::config, path);
    QCOMPARE(border->value(), 7);
    QCOMPARE(QSettings(former, QSettings::IniFormat).value(QString(keys::config)).toString(),
             path); // for the next start

    // Back in the former file the 7 must be gone from the dialog, yet still stand in the other
    // file. Together this shows that switching does not carry values from one file into the other.
    // The files are read through a QSettings of their own, not through the shared instance.
    setSetting(keys::config, former);
    QVERIFY(border->value() != 7);
    QVERIFY(QSettings(path, QSettings::IniFormat).value(QString(keys::snipBorderWidth)) == 7);
}

void TestOptionsDialog::keepsTheBackgroundWithoutAColor()
{
    OptionsDialog dialog(m_hotkeys);
    auto *box = dialog.findChild<QComboBox *>("cbb_backgroundMode");
    // First the colour dialog is declined: the box must return to its first entry and the setting
    // must stay at 0. The second round accepts red and expects the last entry.
    answerColorDialog(Qt::red, false);
    // The End key chooses the last entry as a user would. A call of setCurrentIndex would not emit
    // the activated signal of the box.
    QTest::keyClick(box, Qt::Key_End);
    QCOMPARE(box->currentIndex(), 0);
    QCOMPARE(Settings::instance()->value(keys::paste2DefaultBackgroundMode).toInt(), 0);

    answerColorDialog(Qt::red, true);
    QTest::keyClick(box, Qt::Key_End);
    QCOMPARE(Settings::instance()->value(keys::paste2DefaultBackgroundMode).toInt(), box->count() - 1);
    // Compared as colours, since the same red can be written as text in several ways.
    QCOMPARE(QColor(Settings::instance()->value(keys::paste2CustomBackgroundColor).toString()), QColor(Qt::red));
    Settings::instance()->reset(keys::paste2DefaultBackgroundMode);
}

void TestOptionsDialog::leavesTheWheelToThePage()
{
    OptionsDialog dialog(m_hotkeys);
    auto *box = dialog.findChild<QSpinBox *>("sp_borderWidth");
    const int former = box->value();
    // A delta of 120 is one notch of a usual wheel, which would raise a plain QSpinBox by one
    // step. The event goes straight to the box, which has no focus as the dialog is not shown.
    QWheelEvent turn(QPointF(5, 5), QPointF(5, 5), {}, QPoint(0, 120), Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase,
                     false);
    QApplication::sendEvent(box, &turn);
    QCOMPARE(box->value(), former);
}

void TestOptionsDialog::switchesHotCorners()
{
    OptionsDialog dialog(m_hotkeys);
    const auto *size = dialog.findChild<QSpinBox *>("sp_hotCornerSize");
    // Relies on hot corners being off by default. The size field must follow the check box, both
    // when it is clicked and when the restore button turns it off again.
    QVERIFY(!size->isEnabled());
    auto *button = dialog.findChild<QCheckBox *>("cb_enableHotCorner");
    QVERIFY(button->isEnabled());
    button->click();
    QVERIFY(size->isEnabled());
    QVERIFY(Settings::instance()->value(keys::controlEnableHotCorner).toBool());
    dialog.findChild<QAbstractButton *>("pb_restoreHotcorner")->click();
    QVERIFY(!size->isEnabled());
}

// As screen readers tell it
void TestOptionsDialog::leadsByTheKeyboard()
{
    OptionsDialog dialog(m_hotkeys);
    dialog.show();
    QStringList names;
    // The focus chain is a ring, so the walk ends when it is back at the dialog. Widgets that the
    // Tab key does not reach, that pass their focus on or that are never shown are left out, as
    // are tab bars and scroll areas.
    for (const QWidget *widget = dialog.nextInFocusChain(); widget != &dialog; widget = widget->nextInFocusChain()) {
        if (!(widget->focusPolicy() & Qt::TabFocus) || widget->focusProxy() || isNeverShown(widget) ||
            qobject_cast<const QTabBar *>(widget) || qobject_cast<const QAbstractScrollArea *>(widget))
            continue;
        QAccessibleInterface *shown = QAccessible::queryAccessibleInterface(const_cast<QWidget *>(widget));
        names << shown->text(QAccessible::Name);
        // A control without a name may have no object name either, so the message also tells the
        // stop before it. For the first stop value() gives an empty string instead of reading
        // outside the list.
        QVERIFY2(!names.last().isEmpty(),
                 qUtf8Printable(widget->objectName() + " after " + names.value(names.size() - 2)));
    }
    QVERIFY(names.indexOf("Theme color") < names.indexOf("Tray icon"));
    QVERIFY(names.indexOf("Selection thumbnail") < names.indexOf("Copy text"));
}

void TestOptionsDialog::leavesEnterToTheFields()
{
    OptionsDialog dialog(m_hotkeys);
    const QList<QPushButton *> buttons = dialog.findChildren<QPushButton *>();
    // Push buttons in a QDialog are automatic default buttons unless told otherwise, and Enter in
    // a text field would then click one of them.
    for (const QPushButton *button : buttons)
        QVERIFY2(!button->autoDefault(), qUtf8Printable(button->objectName()));
}

void TestOptionsDialog::comesBackWhereItWas()
{
    OptionsDialog dialog(m_hotkeys);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    const QPoint place(90, 70);
    dialog.move(place);
    // The window system may move the window later than the call returns, so the position is asked
    // for repeatedly. The same holds after the dialog is shown again.
    QTRY_COMPARE(dialog.pos(), place);
    dialog.close();
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    QTRY_COMPARE(dialog.pos(), place);
}

void TestOptionsDialog::followsTheFont()
{
    const QFont former = QApplication::font();
    OptionsDialog dialog(m_hotkeys);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    QFont font = former;
    font.setPointSizeF(1.5 * former.pointSizeF());
    // A scroll bar whose maximum is 0 has nothing to scroll, which means that the page in front
    // fits as a whole.
    const auto *rows = dialog.findChild<QTabWidget *>("tw_options")->currentWidget()->findChild<QScrollArea *>();
    const int height = dialog.height();
    // The new font reaches the open dialog through events, hence the repeated checks. The former
    // font is set again at the end for the tests that follow.
    QApplication::setFont(font);
    QTRY_VERIFY(dialog.height() > height);
    QTRY_COMPARE(rows->verticalScrollBar()->maximum(), 0);
    QApplication::setFont(former);
}

// Chinese signs are higher than the letters of the usual font.
void TestOptionsDialog::givesHighSignsRoom()
{
    class Chinese : public QTranslator
    {
    public:
        // Gives the same two signs for whatever text is asked for, so the test needs no
        // translation file.
        QString translate(const char *, const char *, const char *, int) const override
        {
            return QStringLiteral("更改");
        }
        // A translator that has loaded no file counts as empty by default, and installTranslator
        // asks for that.
        bool isEmpty() const override { return false; }
    } texts;
    // The translator is declared before the dialog and so outlives it. Its destructor takes it out
    // of the application, which is why nothing removes it here.
    QCoreApplication::installTranslator(&texts);
    OptionsDialog dialog(m_hotkeys);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    const auto *rows = dialog.findChild<QTabWidget *>("tw_options")->currentWidget()->findChild<QScrollArea *>();
    QCOMPARE(rows->verticalScrollBar()->maximum(), 0);
}

void TestOptionsDialog::showsPagesWhole()
{
    LongTexts texts;
    QCoreApplication::installTranslator(&texts);
    OptionsDialog dialog(m_hotkeys);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    const QRect screen = dialog.screen()->availableGeometry().adjusted(-1, -1, 1, 1); // a scaled pixel is no whole one

    QTabWidget *pages = dialog.findChild<QTabWidget *>("tw_options");
    for (int i = 0; i < pages->count(); ++i) {
        pages->setCurrentIndex(i);
        auto *inner = pages->currentWidget()->findChild<QTabWidget *>();
        // A page without tabs of its own goes through this loop once and is then checked itself;
        // otherwise each inner page is.
        for (int j = 0; j < (inner ? inner->count() : 1); ++j) {
            if (inner)
                inner->setCurrentIndex(j);
            QWidget *page = inner ? inner->currentWidget() : pages->currentWidget();
            // Waits until the page is in front and no graphics effect is left on it, so that the
            // sizes are not taken in the middle of a change.
            QTRY_VERIFY(page->isVisible() && !page->graphicsEffect());
            QTRY_VERIFY2(screen.contains(dialog.frameGeometry()), qUtf8Printable(page->objectName()));
            const QList<QWidget *> widgets = page->findChildren<QWidget *>();
            for (const QWidget *widget : widgets) {
                // Boxes get narrower where the screen is too small for a row.
                const bool isBox =
                    qobject_cast<const QAbstractSpinBox *>(widget) || qobject_cast<const QLineEdit *>(widget);
                if (widget->isVisible() && !isBox && !widget->property("text").toString().isEmpty())
                    QVERIFY2(widget->width() >= widget->minimumSizeHint().width(),
                             qUtf8Printable(widget->objectName()));
            }
        }
    }
}

void TestOptionsDialog::showsTextsWhole_data()
{
    QTest::addColumn<QString>("language");
    for (const char *language : {"en", "de", "es", "fr", "ja", "zh_cn"})
        QTest::newRow(language) << language;
}

void TestOptionsDialog::showsTextsWhole()
{
    QFETCH(const QString, language);
    // Loaded before the dialog is built, so that its texts are in this language from the
    // beginning.
    QVERIFY(loadTranslations(language));
    OptionsDialog dialog(m_hotkeys);
    QTabWidget *pages = dialog.findChild<QTabWidget *>("tw_options");
    QStringList cut;
    for (int i = 0; i < pages->count(); ++i) {
        pages->setCurrentIndex(i);
        auto *inner = pages->currentWidget()->findChild<QTabWidget *>();
        for (int j = 0; j < (inner ? inner->count() : 1); ++j) {
            if (inner)
                inner->setCurrentIndex(j);
            // The dialog is not shown in this test, so its size has to be fitted by hand before
            // grab forces the layout. For the same reason isVisibleTo is asked below: it tells
            // what would be visible if the dialog were.
            dialog.fitSize();
            dialog.grab(); // lays the page out
            const QList<QWidget *> widgets = pages->currentWidget()->findChildren<QWidget *>();
            for (const QWidget *widget : widgets)
                cut << (widget->isVisibleTo(&dialog) ? cutTextsOf(widget) : QStringList());
        }
    }
    // Joined into one string, so that a failure prints the cut texts themselves.
    QCOMPARE(cut.join('|'), "");
    for (const char *button : {"pb_pushColorValue", "pb_popColorValue"})
        QVERIFY(iconOffset(dialog.findChild<QAbstractButton *>(button)) <= 1);
    loadTranslations("en");
}

void TestOptionsDialog::showsPagesWholeWhenScaled_data()
{
    QTest::addColumn<QString>("dpi");
    // Measured against 96 dpi: 144 / 96 = 1.5 and 192 / 96 = 2.
    QTest::newRow("1.5") << "144";
    QTest::newRow("2.0") << "192";
}

void TestOptionsDialog::showsPagesWholeWhenScaled()
{
    QFETCH(QString, dpi);
    // Qt reads these variables when an application starts, so another scale needs another process.
    // The program calls itself with the names of two tests only; without them it would run this
    // test again and start itself without end.
    QProcess test;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("QT_FONT_DPI", dpi);
    environment.insert("QT_ENABLE_HIGHDPI_SCALING", "0"); // the program scales its windows itself
    test.setProcessEnvironment(environment);
    test.start(QCoreApplication::applicationFilePath(), {"showsPagesWhole", "showsTextsWhole"});
    QVERIFY(test.waitForFinished());
    // The exit code of a Qt test program is 0 only if nothing failed. The output of the child
    // becomes the message, or its failures would remain unseen.
    QVERIFY2(test.exitCode() == 0, test.readAllStandardOutput());
}

QTEST_MAIN(TestOptionsDialog)
#include "tst_optionsdialog.moc"
