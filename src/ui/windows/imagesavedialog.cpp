#include "ui/windows/imagesavedialog.h"

#include "app/constants.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/filedialog.h"
#include "ui/windows/hostwindow.h"
#include "ui/windows/windowhiding.h"
#include "utils/files/diskguard.h"
#include "utils/files/filenamepattern.h"
#include "utils/system/screens.h"

#include <QCoreApplication>
#include <QCursor>
#include <QFileInfo>
#include <QImageWriter>
#include <QMessageBox>
#include <QPointer>
#include <QRegularExpression>
#include <QScreen>
#include <algorithm>

namespace {

const QStringList &filters()
{
    static const QStringList list{QStringLiteral("PNG (*.png)"), QStringLiteral("JPEG (*.jpg *.jpeg)"),
                                  QStringLiteral("WebP (*.webp)"), QStringLiteral("BMP (*.bmp)")};
    return list;
}

QString filterOfSuffix(const QString &suffix)
{
    const QString search = QStringLiteral("*.%1").arg(suffix);
    const auto it = std::find_if(filters().begin(), filters().end(),
                                 [&](const QString &filter) { return filter.contains(search, Qt::CaseInsensitive); });
    return it == filters().end() ? QString() : *it;
}

QString firstSuffixOf(const QString &filter)
{
    static const QRegularExpression suffix(QStringLiteral("\\*\\.(\\w+)"));
    return suffix.match(filter).captured(1);
}

QString proposedName()
{
    const Settings *settings = Settings::instance();
    const auto expanded = [](const QVariant &pattern) {
        return expandFileNamePattern(pattern.toString(), false, true, true, true);
    };
    QString name = expanded(settings->value(keys::outputFileNamePattern));
    if (name.isEmpty())
        name = expanded(settings->defaultValue(keys::outputFileNamePattern));

    const QString lastSuffix = settings->value(keys::lastSaveSuffix).toString();
    const qsizetype dot = name.lastIndexOf(u'.');
    if (dot >= 0 && !lastSuffix.isEmpty() && settings->value(keys::outputRememberImageExtension).toBool())
        name.replace(dot + 1, name.size(), lastSuffix);
    return name;
}

// The capture window covers all screens: a dialog of its own would open in the middle of them.
QWidget *createAnchor(QWidget *captureWindow)
{
    auto *anchor = new QWidget(captureWindow, Qt::Window | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint);
    anchor->setWindowOpacity(0.1);
    anchor->resize(1, 1);
    if (const QScreen *screen = screenNearestTo(QCursor::pos())) {
        const QRect area = screen->geometry();
        anchor->move((area.left() + area.right()) / 2, (area.top() + area.bottom()) / 2);
    }
    anchor->show();
    return anchor;
}

// What follows the dot of "Version 1.2" or "Mr.Miller" is part of the name.
bool hasImageSuffix(const QString &path)
{
    return QImageWriter::supportedImageFormats().contains(QFileInfo(path).suffix().toLower().toLatin1());
}

// The dialog may return a name without suffix, and has then asked about another file.
QString withSuffix(const QString &path, const QString &suffix, QWidget *parent)
{
    if (path.isEmpty() || suffix.isEmpty() || hasImageSuffix(path))
        return path;
    const QString complete = path + u'.' + suffix;
    if (!askDisk(complete, [complete] { return QFileInfo::exists(complete); }).value_or(true))
        return complete;
    const QString question =
        QCoreApplication::translate("Corvella", "%1 already exists.\nDo you want to replace it?").arg(complete);
    const QPointer<QMessageBox> box =
        new QMessageBox(QMessageBox::Warning, QCoreApplication::translate("Corvella", "Save Image"), question,
                        QMessageBox::Yes | QMessageBox::No, parent);
    const bool replace = box->exec() == QMessageBox::Yes && box;
    delete box;
    return replace ? complete : QString();
}

// The parent may be closed while the dialog is open, and takes it along: that counts as cancelled.
QString runDialog(QWidget *parent, const QStringList &folders, const QString &name)
{
    const QPointer<QWidget> guardedParent = parent;
    const QPointer<QFileDialog> dialog =
        new FileDialog(parent, QCoreApplication::translate("Corvella", "Save Image"), folders);
    dialog->setAcceptMode(QFileDialog::AcceptSave);
    dialog->setFileMode(QFileDialog::AnyFile);
    dialog->setNameFilters(filters());
    // Known before the dialog asks about replacing a file
    QObject::connect(dialog, &QFileDialog::filterSelected, dialog,
                     [dialog](const QString &filter) { dialog->setDefaultSuffix(firstSuffixOf(filter)); });
    const QString filter = filterOfSuffix(QFileInfo(name).suffix());
    if (!filter.isEmpty())
        dialog->selectNameFilter(filter);
    dialog->setDefaultSuffix(firstSuffixOf(dialog->selectedNameFilter()));
    dialog->selectFile(name);

    // Whoever keeps the existing file wants another name, not to lose the picture.
    QString path;
    while (dialog && path.isEmpty() && dialog->exec() == QDialog::Accepted) {
        const QString suffix = firstSuffixOf(dialog->selectedNameFilter());
        path = withSuffix(dialog->selectedFiles().value(0), suffix, guardedParent);
    }
    delete dialog;
    return path;
}

} // namespace

static QString defaultSaveFolder() { return Settings::instance()->defaultValue(keys::lastSaveFolder).toString(); }

QString getImageSavePath(QWidget *parent)
{
    const auto *host = dynamic_cast<HostWindow *>(parent);
    const bool isCapture = host && host->isCaptureWindow();
    const bool hideWindows =
        Settings::instance()->value(isCapture ? keys::snipHiddenOnFileDialog : keys::pasteHiddenOnFileDialog).toBool();
    if (hideWindows)
        hideOrRestoreTopLevelWindows(false);
    const QPointer<QWidget> anchor = isCapture ? createAnchor(parent) : nullptr;
    QWidget *dialogParent = isCapture ? anchor.data() : parent;

    const QString path = runDialog(dialogParent, {lastSaveFolder(), defaultSaveFolder()}, proposedName());

    if (anchor)
        anchor->deleteLater();
    if (hideWindows)
        hideOrRestoreTopLevelWindows(true);
    return path;
}

void rememberSavePath(const QString &path)
{
    Settings *settings = Settings::instance();
    const QFileInfo info(path);
    settings->setValue(keys::lastSaveFolder, info.absolutePath());
    if (settings->value(keys::outputRememberImageExtension).toBool() &&
        outputImageSuffixes.contains(info.suffix().toLower()))
        settings->setValue(keys::lastSaveSuffix, info.suffix());
}

QString lastSaveFolder()
{
    const QString folder = Settings::instance()->value(keys::lastSaveFolder).toString();
    return folder.isEmpty() ? defaultSaveFolder() : folder;
}
