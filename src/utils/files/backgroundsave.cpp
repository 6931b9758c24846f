#include "utils/files/backgroundsave.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/filenamepattern.h"
#include "utils/images/imagefile.h"

#include <QCoreApplication>
#include <QTimer>

namespace {

// To show a notice takes longer than to save a small picture. It comes when no other file has followed for a moment, so
// that it neither holds up a row of pictures nor is seen in them.
class SavedNotice
{
public:
    SavedNotice()
    {
        constexpr int pauseMsecs = 250;
        m_pause->setSingleShot(true);
        m_pause->setInterval(pauseMsecs);
        QObject::connect(m_pause, &QTimer::timeout, m_pause, [this] { show(); });
    }

    void add(const QString &path)
    {
        constexpr qsizetype mostPaths = 3;
        m_paths.append(path);
        if (m_paths.size() > mostPaths)
            m_paths.removeFirst();
        m_pause->start();
    }

private:
    void show()
    {
        constexpr int timeToRead = 3000;
        const QString paths = std::exchange(m_paths, {}).join(QChar(u'\n'));
        showBubble({QCoreApplication::translate("Corvella", "Image saved"),
                    QStringLiteral("%1\n%2").arg(QCoreApplication::translate("Corvella", "Saved to:"), paths),
                    QSystemTrayIcon::Information,
                    timeToRead,
                    {}});
    }

    QTimer *m_pause = new QTimer(qApp);
    QStringList m_paths; // the last ones
};

void announce(const QString &path)
{
    static SavedNotice notice;
    notice.add(path);
}

// Each save waits for a share that is gone, and the user would hear of none.
void watch(const QFuture<bool> &saving, const QString &folder)
{
    constexpr int patience = 5000;
    constexpr int fewestSaves = 3;
    static QHash<QString, int> lateSaves; // by folder
    QTimer::singleShot(patience, qApp, [saving, folder] {
        if (saving.isFinished())
            return;
        const auto forget = [folder] { --lateSaves[folder]; };
        FutureChain::observe(saving).context(qApp, forget, forget);
        if (++lateSaves[folder] != fewestSaves)
            return;
        logging::warn("Saves wait for the folder {}", folder);
        showBubble({QCoreApplication::translate("Corvella", "Images not saved yet"),
                    QCoreApplication::translate("Corvella", "This folder doesn't answer:") + u'\n' + folder,
                    QSystemTrayIcon::Warning,
                    patience,
                    {}});
    });
}

} // namespace

void showSaveFailure(const QString &path, const Work::Share &command, const ShowBubble &show)
{
    constexpr int msecs = 4000;
    const QString reason = QCoreApplication::translate("Corvella", "Can't write the file:");
    if (command)
        command->fail(reason + u' ' + path);
    const QString message = reason + u'\n' + path;
    show({QCoreApplication::translate("Corvella", "Image not saved"), message, QSystemTrayIcon::Warning, msecs, {}});
}

QFuture<bool> backgroundSave(const QImage &image, const QString &path, bool avoidOverwrite, bool notify,
                             const QDateTime &time, const Work::Share &command, const ShowBubble &showFailure)
{
    // The end of the program doesn't wait for a command that waits for the user.
    const bool isPartOfCommand = command && !command->isForUser;
    const QString target = expandFileNamePattern(path, true, true, true, true, time);
    if (target.isEmpty()) {
        logging::warn("Not a valid path for an image: {}", path);
        showSaveFailure(path, command, showFailure);
        return makeFinishedFuture(false);
    }

    // A folder may never answer: by then only the small form of the image is left.
    auto save = [image = image, target, avoidOverwrite]() mutable {
        const QByteArray content = encodeForFile(std::exchange(image, {}), target, false);
        return saveToPath(content, target, avoidOverwrite, true);
    };
    const auto report = [=](const QString &written) {
        if (written.isEmpty()) {
            logging::warn("Failed to save image: {}", target);
            showSaveFailure(target, command, showFailure);
            return false;
        }
        logging::info("Image saved: {}", written);
        if (notify)
            announce(written);
        return true;
    };
    const auto saving =
        FutureChain::observe(runInBackground(WaitsFor::Others, std::move(save))).subscribe(report).future();
    (isPartOfCommand ? command : Work::begin(target))->await(QFuture<void>(saving));
    watch(saving, QFileInfo(target).path());
    return saving;
}
