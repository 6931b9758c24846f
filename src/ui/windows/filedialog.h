#pragma once

#include <QFileDialog>

// The places that the framework keeps for the dialogs of all programs. It looks at each of them: when one doesn't
// answer, they are hidden from a dialog that is made or ends.
class KeptPlaces
{
protected:
    KeptPlaces();
    ~KeptPlaces() { setOutOfSight(false); }
    Q_DISABLE_COPY_MOVE(KeptPlaces)

    void setOutOfSight(bool hidden) const; // unless all answer
    const QList<QUrl> &reachable() const { return m_reachable; }
    bool areAllReachable() const { return m_areAllReachable; }
    const QList<QUrl> &marked() const { return m_marked; }

private:
    QList<QUrl> m_reachable;
    QList<QUrl> m_marked; // folders of the user that are there
    bool m_areAllReachable = true;
};

// The framework's dialog looks at folders on the thread that draws the windows, and when it goes it waits for the
// thread that lists them. This one shows only places that have just answered, and waits for no drive at the end.
class FileDialog : private KeptPlaces, public QFileDialog
{
public:
    // Begins in the first of the folders that is there, else where the last dialog ended, or in the home folder.
    FileDialog(QWidget *parent, const QString &caption, const QStringList &folders);
    ~FileDialog() override;

private:
    QList<QUrl> m_added; // to the places beside the files
};

// Empty when cancelled. The parent may be closed meanwhile, and takes the dialog along.
QString chooseFile(QWidget *parent, const QString &caption, const QString &folder, const QString &filter);
QString chooseFolder(QWidget *parent, const QString &caption, const QString &folder);
