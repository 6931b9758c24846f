// Saves pictures of the help window with each of its pages, of the naming rules and of the licences into a folder.
// QT_ENABLE_HIGHDPI_SCALING=0 QT_FONT_DPI=144 shows them at the scale 1.5, "dark" and "zh" as further arguments on
// dark ground and in Chinese.
#include "dialogs/helpdialog.h"
#include "dialogs/licensedialog.h"
#include "dialogs/namingrulesdialog.h"
#include "settings/globals.h"
#include "support/testsettings.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QListWidget>
#include <QLocale>
#include <QScrollBar>
#include <QTemporaryDir>
#include <QTest>
#include <QTextBrowser>

static void save(QWidget &window, const QString &name)
{
    window.show();
    QTest::qWait(100);
    const QString path = QApplication::arguments().at(1) + '/' + name;
    window.grab().save(path + ".png");
    auto *bar = window.findChild<QTextBrowser *>()->verticalScrollBar();
    for (int i = 1; bar->isVisible() && bar->value() < bar->maximum(); ++i) {
        bar->setValue(bar->value() + bar->pageStep());
        window.grab().save(QStringLiteral("%1_%2.png").arg(path).arg(i));
    }
}

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    const QStringList arguments = app.arguments();
    const QTemporaryDir folder;
    initTestSettings(folder.path());
    uiScale = iconUiScale = uiScaleOf(nullptr);
    smallIconExtent = scaled(16);
    QApplication::setStyle(new GlobalAppStyle);
    if (arguments.contains("zh"))
        QLocale::setDefault(QLocale("zh_CN"));
    if (arguments.contains("dark")) {
        Themer::setAppDarkMode(true);
        QApplication::setPalette(QPalette(QColor(50, 50, 50)));
    }

    HelpDialog help;
    auto *list = help.findChild<QListWidget *>();
    for (int i = 0; i < list->count(); ++i) {
        list->setCurrentRow(i);
        save(help, QStringLiteral("help%1").arg(i));
    }
    NamingRulesDialog rules;
    save(rules, "rules");
    LicenseDialog licenses;
    licenses.show();
    QTest::qWait(100);
    licenses.grab().save(arguments.at(1) + "/licenses.png");
    return 0;
}
