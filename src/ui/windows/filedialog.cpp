#include "ui/windows/filedialog.h"

#include "settings/globals.h"
#include "utils/files/diskguard.h"
#include "utils/files/markedfolders.h"

#include <QDir>
#include <QFileIconProvider>
#include <QFileSystemModel>
#include <QHeaderView>
#include <QPointer>
#include <QSettings>
#include <QStandardPaths>
#include <QTreeView>
#include <vector>

namespace {

// Whether each folder is there; nothing for one that doesn't answer.
std::vector<std::optional<bool>> lookForFolders(const QStringList &folders)
{
    const DiskQuestion question;
    std::vector<DiskQuestion::Asked<bool>> looks;
    for (const QString &folder : folders)
        looks.push_back(DiskQuestion::ask(folder, [folder] { return QFileInfo(folder).isDir(); }));
    std::vector<std::optional<bool>> answers;
    for (DiskQuestion::Asked<bool> &look : looks)
        answers.push_back(question.answer(std::move(look)));
    return answers;
}

QList<QUrl> without(QList<QUrl> urls, const QList<QUrl> &others)
{
    urls.removeIf([&](const QUrl &url) { return others.contains(url); });
    return urls;
}

// Where the last dialog of this run ended
QString lastFolder;

QString firstThatIsThere(QStringList folders)
{
    folders << lastFolder;
    const std::vector<std::optional<bool>> answers = lookForFolders(folders);
    const auto found = std::find(answers.cbegin(), answers.cend(), true);
    return found == answers.cend() ? QDir::homePath() : folders.at(found - answers.cbegin());
}

// The model waits for the thread that lists its folders, which may wait for a share in one of them. So it stays until
// that thread has come to a last small folder.
void deleteWhenIdle(QFileSystemModel *model)
{
    const QString last = QStringLiteral("/proc/self/task");
    QObject::connect(model, &QFileSystemModel::directoryLoaded, model, [model, last](const QString &folder) {
        if (folder == last)
            model->deleteLater();
    });
    model->fetchMore(model->index(last));
}

// The framework keeps the widths of the columns in pixels, also when texts have become larger.
void widenColumns(const QFileDialog *dialog)
{
    const auto *view = dialog->findChild<QTreeView *>();
    const QFontMetrics metrics = view->fontMetrics();
    const char *const usualTexts[]{"Corvella_2000-01-01_00-00-00.png", "100.00 KB", "png File", "2000-01-01 00:00"};
    for (int column = 0; const char *text : usualTexts) {
        const int width = metrics.horizontalAdvance(QString::fromLatin1(text));
        view->header()->resizeSection(column, qMax(width, view->header()->sectionSize(column)));
        ++column;
    }
}

QString choosePath(QWidget *parent, const QString &caption, const QString &folder, QFileDialog::FileMode mode,
                   const QString &filter)
{
    const QPointer<FileDialog> dialog = new FileDialog(parent, caption, {folder});
    dialog->setFileMode(mode);
    dialog->setOption(QFileDialog::ShowDirsOnly, mode == QFileDialog::Directory);
    if (!filter.isEmpty())
        dialog->setNameFilter(filter);
    const bool isChosen = dialog->exec() == QDialog::Accepted && dialog;
    const QString path = isChosen ? dialog->selectedFiles().value(0) : QString();
    delete dialog;
    return path;
}

} // namespace

KeptPlaces::KeptPlaces()
{
    const QSettings kept(QSettings::UserScope, QStringLiteral("QtProject"));
    const QStringList shortcuts = kept.value(QStringLiteral("FileDialog/shortcuts")).toStringList();
    const QStringList places = shortcuts + kept.value(QStringLiteral("FileDialog/history")).toStringList();
    QStringList paths;
    for (const QString &place : places)
        paths << QUrl(place).toLocalFile();
    const QStringList marked = askDisk(QDir::homePath(), markedFolders).value_or(QStringList());
    const std::vector<std::optional<bool>> answers = lookForFolders(paths + marked);
    const auto endOfPlaces = answers.cbegin() + places.size();
    m_areAllReachable = std::find(answers.cbegin(), endOfPlaces, std::nullopt) == endOfPlaces;
    for (qsizetype i = 0; i < shortcuts.size(); ++i) {
        if (answers[i])
            m_reachable << QUrl(shortcuts.at(i));
    }
    for (qsizetype i = 0; i < marked.size(); ++i) {
        if (endOfPlaces[i].value_or(false))
            m_marked << QUrl::fromLocalFile(marked.at(i));
    }
    setOutOfSight(true);
}

void KeptPlaces::setOutOfSight(bool hidden) const
{
    const QString nowhere = QStringLiteral("/dev/null");
    if (!m_areAllReachable)
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope,
                           hidden ? nowhere : QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation));
}

FileDialog::FileDialog(QWidget *parent, const QString &caption, const QStringList &folders)
    : QFileDialog(parent, caption, firstThatIsThere(folders))
{
    constexpr double width = 624;
    constexpr double height = 412;
    setOutOfSight(false);
    static auto *const icons = new QFileIconProvider; // the dialog's own goes with it, too early for the thread
    setIconProvider(icons);
    setOption(DontUseCustomDirectoryIcons);
    const QList<QUrl> kept = areAllReachable() ? sidebarUrls() : reachable();
    m_added = without(marked(), kept);
    setSidebarUrls(kept + m_added);
    resize(scaled(width), scaled(height)); // the framework's own size doesn't grow with the texts
    widenColumns(this);
}

FileDialog::~FileDialog()
{
    setOutOfSight(true);
    setSidebarUrls(without(sidebarUrls(), m_added)); // the framework keeps the others for all programs
    lastFolder = directory().path();
    auto *model = findChild<QFileSystemModel *>();
    model->setParent(nullptr);
    deleteWhenIdle(model);
}

QString chooseFile(QWidget *parent, const QString &caption, const QString &folder, const QString &filter)
{
    return choosePath(parent, caption, folder, QFileDialog::ExistingFile, filter);
}

QString chooseFolder(QWidget *parent, const QString &caption, const QString &folder)
{
    return choosePath(parent, caption, folder, QFileDialog::Directory, {});
}
