#pragma once

#include <QKeySequence>
#include <QObject>
#include <QStringList>
#include <memory>

enum BindResult { Bound = 0, TooSimple = 1, InUse = 2, GrabFailed = 3, Unrecognized = 4 };

// A key combination that reaches the program whichever window has the focus. It remembers its keys also while they are
// refused or it is paused.
class GlobalShortcut : public QObject
{
    Q_OBJECT
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled)
    Q_PROPERTY(QKeySequence shortcut READ shortcut WRITE setShortcut)

public:
    explicit GlobalShortcut(QObject *parent = nullptr);
    explicit GlobalShortcut(const QKeySequence &sequence, QObject *parent = nullptr);
    ~GlobalShortcut() override;

    QString command; // of its owner

    int setShortcut(const QKeySequence &sequence); // a BindResult; anything but Bound leaves no key
    int takeOver();                                // the same keys once more, also from another shortcut of the program
    QKeySequence shortcut() const;                 // the keys that it holds
    QKeySequence wantedShortcut() const;
    BindResult result() const; // of the last try
    bool clearShortcut();
    bool isBound() const;
    bool isEnabled() const; // a disabled shortcut keeps its key but sends nothing

    void setPaused(bool paused); // lets its keys go until later
    bool isPaused() const;

    void setIgnoredList(const QStringList &applications);
    QStringList ignoredList() const;

    // While an editor records keys, those that are held reach it like all others.
    static void lendKeysToEditor(bool lend);
    static bool areKeysLent();

signals:
    void activated();
    void bound();
    void unbound();
    void changed(); // its keys, or whether it holds them

public slots:
    void setEnabled(bool b = true);
    void setDisabled(bool b = true);

private:
    friend class GlobalShortcutPrivate;
    std::unique_ptr<class GlobalShortcutPrivate> d;
};
