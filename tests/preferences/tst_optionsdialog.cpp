#include "binding/settingbinder.h"
#include "hotkey/mouseactionedit.h"
#include "preferences/optionsdialog.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/longtexts.h"
#include "support/testsettings.h"
#include "utils/system/screens.h"

#include <QAbstractButton>
#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QProcess>
#include <QRadioButton>
#include <QScrollArea>
#include <QSpinBox>
#include <QStackedWidget>
#include <QTabWidget>
#include <QTest>

namespace {

using Option = SettingBinder::Option;

// What the user sees of the value
QVariant shownValue(const Option &option)
{
    if (auto *box = qobject_cast<QComboBox *>(option.widget))
        return box->currentData();
    if (auto *edit = qobject_cast<MouseActionEdit *>(option.widget))
        return edit->value();
    if (option.type == Option::Color)
        return qobject_cast<QAbstractButton *>(option.widget)->icon().pixmap(15, 15).toImage();
    if (option.type == Option::Font)
        return qobject_cast<QAbstractButton *>(option.widget)->text();
    return option.widget->metaObject()->userProperty().read(option.widget);
}

// A value that the control can show, different from the one that it has
QVariant otherValue(const Option &option, const QVariant &value)
{
    if (auto *box = qobject_cast<QComboBox *>(option.widget))
        return box->itemData(box->currentIndex() == 0 ? 1 : 0);
    if (auto *box = qobject_cast<QSpinBox *>(option.widget))
        return box->value() == box->minimum() ? box->maximum() : box->minimum();
    if (auto *edit = qobject_cast<MouseActionEdit *>(option.widget)) {
        qlonglong code = edit->value() + 1;
        while (!edit->isValueAllowed(code))
            ++code;
        return code;
    }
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

} // namespace

class TestOptionsDialog : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void keepsTheSettingsFile();
    void bindsEveryControl();
    void bindsEverySetting();
    void showsAndRestores();
    void showsPagesWhole();
    void showsPagesWholeWhenScaled_data();
    void showsPagesWholeWhenScaled();
};

void TestOptionsDialog::initTestCase()
{
    uiScale = uiScaleOf(QGuiApplication::primaryScreen());
    Settings::instance()->addDefault(keys::config, "config.ini");
    Settings::instance()->addDefault(keys::logLevel, 2);
    initTestSettings(QDir::tempPath());
    connect(Settings::instance(), &Settings::settingUpdated, SettingBinder::instance(),
            &SettingBinder::onSettingUpdated);
}

void TestOptionsDialog::keepsTheSettingsFile()
{
    const QStringList known = Settings::instance()->keys;
    QVariantHash before;
    for (const QString &key : known)
        before.insert(key, Settings::instance()->value(key));
    OptionsDialog dialog;
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    for (const QString &key : known)
        QVERIFY2(Settings::instance()->value(key) == before.value(key), qUtf8Printable(key));
}

void TestOptionsDialog::bindsEveryControl()
{
    // Bound in another way
    const QStringList others{"cbb_language",       "cbb_colorBoardCanditateSize",
                             "rb_defaultTray",     "rb_colorfulTray",
                             "rb_customTray",      "rb_copyAsFile_always",
                             "rb_copyAsFile_off",  "rb_copyAsFile_shortcut",
                             "le_fileNamePreview", "le_quickSavePreview",
                             "le_autoSavePreview", "le_tesseract_preview",
                             "mae_superSnip",      "cbb_superSnip",
                             "cbb_winLang",        "cbb_macLang",
                             "cbb_baiduOcrApi",    "cbb_baiduLang",
                             "cbb_tencentOcrApi",  "cbb_tencentLang",
                             "cbb_ocrspaceApi",    "cbb_ocrspaceLang"};
    OptionsDialog dialog;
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
        const bool isPart = !widget->objectName().contains('_') || widget->objectName().startsWith("qt_");
        bool isHidden = false;
        for (const QWidget *parent = widget;
             parent != &dialog && !qobject_cast<const QStackedWidget *>(parent->parent());
             parent = parent->parentWidget())
            isHidden |= parent->isHidden();
        if (takesInput && !isPart && !isHidden && !others.contains(widget->objectName()))
            QVERIFY2(bound.contains(widget), qUtf8Printable(widget->objectName()));
    }
}

void TestOptionsDialog::bindsEverySetting() {}

void TestOptionsDialog::showsAndRestores()
{
    const QStringList notRestored{keys::config,
                                  keys::ocrPlaySound,
                                  keys::ocrProvider,
                                  keys::ocrBaiduApiKey,
                                  keys::ocrBaiduSecretKey,
                                  keys::ocrTencentSecretId,
                                  keys::ocrTencentSecretKey,
                                  keys::ocrOcrspaceApiKey,
                                  keys::ocrTesseractExecutable,
                                  keys::ocrTesseractOptions};
    Settings *settings = Settings::instance();
    OptionsDialog dialog;
    const QStringList bound = SettingBinder::options.keys();
    for (const QString &key : bound) {
        if (key == keys::config)
            continue;
        const Option option = SettingBinder::options.value(key);
        const QVariant before = shownValue(option);
        const QVariant other = otherValue(option, settings->value(key));
        settings->setValue(key, other);
        QVERIFY2(settings->value(key) == other, qUtf8Printable(key));
        QVERIFY2(shownValue(option) != before, qUtf8Printable(key));
    }
    const QList<QAbstractButton *> buttons = dialog.findChildren<QAbstractButton *>();
    for (QAbstractButton *button : buttons) {
        if (button->objectName().startsWith("pb_restore"))
            button->click();
    }
    for (const QString &key : bound) {
        if (!notRestored.contains(key))
            QVERIFY2(settings->value(key) == settings->defaultValue(key), qUtf8Printable(key));
        settings->reset(key);
    }
}

void TestOptionsDialog::showsPagesWhole()
{
    LongTexts texts;
    QCoreApplication::installTranslator(&texts);
    OptionsDialog dialog;
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    const QRect screen = dialog.screen()->availableGeometry();

    QTabWidget *pages = dialog.findChild<QTabWidget *>("tw_options");
    for (int i = 0; i < pages->count(); ++i) {
        pages->setCurrentIndex(i);
        auto *inner = pages->currentWidget()->findChild<QTabWidget *>();
        for (int j = 0; j < (inner ? inner->count() : 1); ++j) {
            if (inner)
                inner->setCurrentIndex(j);
            QWidget *page = inner ? inner->currentWidget() : pages->currentWidget();
            QTRY_VERIFY(page->isVisible() && !page->graphicsEffect());
            QVERIFY2(dialog.frameGeometry().height() <= screen.height(), qUtf8Printable(page->objectName()));
            QVERIFY2(dialog.frameGeometry().width() <= screen.width(), qUtf8Printable(page->objectName()));
            const QList<QWidget *> widgets = page->findChildren<QWidget *>();
            for (const QWidget *widget : widgets) {
                if (widget->isVisible() && !widget->property("text").toString().isEmpty())
                    QVERIFY2(widget->width() >= widget->minimumSizeHint().width(),
                             qUtf8Printable(widget->objectName()));
            }
        }
    }
}

void TestOptionsDialog::showsPagesWholeWhenScaled_data()
{
    QTest::addColumn<QString>("dpi");
    QTest::newRow("1.5") << "144";
    QTest::newRow("2.0") << "192";
}

void TestOptionsDialog::showsPagesWholeWhenScaled()
{
    QFETCH(QString, dpi);
    QProcess test;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("QT_FONT_DPI", dpi);
    test.setProcessEnvironment(environment);
    test.start(QCoreApplication::applicationFilePath(), {"showsPagesWhole"});
    QVERIFY(test.waitForFinished());
    QVERIFY2(test.exitCode() == 0, test.readAllStandardOutput());
}

QTEST_MAIN(TestOptionsDialog)
#include "tst_optionsdialog.moc"
