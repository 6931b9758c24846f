#pragma once

#include <QKeySequence>
#include <QObject>
#include <QStringList>
#include <memory>

enum BindResult { Bound = 0, TooSimple = 1, InUse = 2, GrabFailed = 3, Unrecognized = 4 };

// A key combination that reaches the program whichever window has the focus. Owned by its ShortcutEdit.
class GlobalShortcut : public QObject
{
    Q_OBJECT
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled)
    Q_PROPERTY(QKeySequence shortcut READ shortcut WRITE setShortcut)

public:
    explicit GlobalShortcut(QObject *parent = nullptr);
    explicit GlobalShortcut(const QKeySequence &sequence, QObject *parent = nullptr);
    ~GlobalShortcut() override;

    int setShortcut(const QKeySequence &sequence); // a BindResult; anything but Bound leaves no key
    QKeySequence shortcut() const;
    bool clearShortcut();
    bool isBound() const;
    bool isEnabled() const; // a disabled shortcut keeps its key but sends nothing

    void setLive(bool live); // off: takes a key over from another shortcut of the program
    void setIgnoredList(const QStringList &applications);
    QStringList ignoredList() const;

signals:
    void activated();
    void bound();
    void unbound();

public slots:
    void setEnabled(bool b = true);
    void setDisabled(bool b = true);

private:
    friend class GlobalShortcutPrivate;
    std::unique_ptr<class GlobalShortcutPrivate> d;
};
