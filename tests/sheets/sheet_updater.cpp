// Saves pictures of the update window into a folder: with release notes, while it downloads and after a failure.
// QT_ENABLE_HIGHDPI_SCALING=0 QT_FONT_DPI=144 shows them at the scale 1.5, "dark" and "long" as further arguments on
// dark ground and with longer texts.

#include "settings/globals.h"
#include "support/longtexts.h"
#include "support/testsettings.h"
#include "support/updateserver.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "updater/updatechecker.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QProgressBar>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>

namespace {

const QByteArray notes = R"(<h3>2.12</h3><ul><li>Arrows can be bent: drag their middle.</li>
<li>The magnifier shows the <a href="https://corvella.invalid">colour names</a>.</li></ul>)";

// Serves the feed at once, the notes after half a second, and the package for any other target.
HttpResponse respond(const HttpRequest &request, const HttpServer &server)
{
    constexpr int slow = 500;
    const QByteArray package(3 << 20, 'p');
    if (request.target == "/feed")
        return {.body = feedOf(
                    {{"2.12", server.url("/package").toString(), package, server.url("/notes").toString() + "/%2%1"}})};
    // The address in the feed goes on after "/notes", so only the beginning is compared.
    if (request.target.startsWith("/notes"))
        return {.body = notes, .delayMs = slow};
    // Claims 5000000 bytes but has 3 * 1024 * 1024 = 3145728 and then closes the connection. The
    // download breaks off, which brings up the failure to be pictured.
    return {.body = package, .delayMs = slow, .claimedLength = "5000000", .closes = true};
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    const QStringList arguments = app.arguments();
    const QTemporaryDir folder;
    initTestSettings(folder.path());
    // Older than the 2.12 of the feed, so that there is an update to offer.
    QCoreApplication::setApplicationVersion("2.11.3");
    uiScale = iconUiScale = uiScaleOf(nullptr);
    QApplication::setStyle(new GlobalAppStyle);
    Themer::setThemeColor(systemAccentColor());
    // Installing a translator doesn't hand over ownership, so it lives as long as main() and not
    // just inside the condition.
    LongTexts texts;
    if (arguments.contains("long"))
        QCoreApplication::installTranslator(&texts);
    if (arguments.contains("dark")) {
        Themer::setAppDarkMode(true);
        QApplication::setPalette(QPalette(QColor(50, 50, 50)));
    }

    HttpServer server;
    server.respond = [&server](const HttpRequest &request) { return respond(request, server); };
    UpdateChecker *checker = UpdateChecker::instance();
    checker->feedUrls = {server.url("/feed")};
    // Saves each visible window as name and class in the folder, which has to be the first
    // argument. The wait of 200 ms lets the window settle and is shorter than the 500 ms of the
    // server, so the loading state is still there.
    const auto save = [&arguments](const QString &name) {
        constexpr int settleTime = 200;
        QTest::qWait(settleTime);
        for (QWidget *window : QApplication::topLevelWidgets()) {
            if (window->isVisible())
                window->grab().save(
                    QStringLiteral("%1/%2-%3.png").arg(arguments.at(1), name, window->metaObject()->className()));
        }
    };

    checker->checkForUpdatesNotSilent();
    // Looked up anew at each call, since the window turns up only after the check has started.
    const auto window = [] { return QApplication::activeWindow(); };
    if (!QTest::qWaitFor([&] { return window() && window()->isVisible(); }))
        return 1;
    save("loading");
    auto *install = window()->findChild<QPushButton *>("pb_install");
    // The button is enabled late, so this waits for it before the notes are pictured and it is
    // clicked. If the wait runs out, the program ends with 1.
    if (!QTest::qWaitFor([install] { return install->isEnabled(); }))
        return 1;
    save("notes");
    install->click();
    // Sets a value by hand, so that the bar is partly filled in the picture.
    window()->findChild<QProgressBar *>()->setValue(40);
    save("downloading");
    if (!QTest::qWaitFor([checker] { return !checker->isUpdating(); }))
        return 1;
    save("failed");
    return 0;
}
