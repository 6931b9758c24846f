#pragma once

#include <QString>
#include <QStringList>
#include <sys/socket.h>
#include <sys/un.h>

// An address that needs no file, which others could clean away: the system frees it with the last process that has it.
// Another user of the machine can take the name, too. Then the instance has a stand-in, which nobody could foresee.
struct InstanceAddress
{
    explicit InstanceAddress(const QString &name);
    const sockaddr *data() const { return reinterpret_cast<const sockaddr *>(&address); }

    sockaddr_un address{};
    socklen_t size = 0;
};
QStringList namesOfThisUser(const QString &name); // the name and its stand-ins, where processes of this user have them

// The place of the first instance, where later starts find it. Who takes the place waits until the former instance has
// ended, which may still be saving. Owned by the application object.
class InstancePlace
{
public:
    explicit InstancePlace(const QString &key) : m_key(key) {}
    ~InstancePlace();
    Q_DISABLE_COPY(InstancePlace)

    bool take(); // false when another process of this user has it
    void waitForFormerInstance() const;
    int listener() const { return m_listener; } // -1: nobody can come here

    void leave();              // whoever comes now may take it
    void keepForNextProcess(); // whoever comes now waits for the process that this one starts at its end
    static bool isInherited(); // this is that process

private:
    QString m_key;
    int m_listener = -1;
    bool m_isKept = false;
};
