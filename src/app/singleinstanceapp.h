#pragma once

#include "app/instancelink.h"

#include <QApplication>
#include <memory>

class SingleInstanceAppPrivate;

// Who may take the place of an instance that ends
enum class Successor { Anybody, OwnProcess }; // the latter is started as its last act

// The application object. It finds out whether this process is the first running instance (the primary), and
// carries messages of later starts to it and the answers back.
class SingleInstanceApp : public QApplication
{
    Q_OBJECT

public:
    // Ends the process when it is the second and may not be.
    SingleInstanceApp(int &argc, char **argv, bool allowSecondary, int options, const QByteArray &extraKeyData,
                      int timeoutMs);
    ~SingleInstanceApp() override;

    void findRole();                 // once more, when the running instance has ended meanwhile
    void leave(Successor successor); // the end begins: no further message is taken

    bool isPrimary() const;
    bool isSecondary() const;
    uint instanceId() const;
    qint64 runningInstancePid() const;
    QString runningInstanceUser() const;

    InstanceLink *link() const;                                 // of a later start, to the running instance
    bool sendMessage(const QByteArray &message, int timeoutMs); // true when all of it is on its way
    bool takeMessage(uint instanceId);                          // before it is acted on; false: it is for the successor
    bool sendReply(uint instanceId, const QByteArray &reply, int timeoutMs);
    QByteArray waitForReply(int timeoutMs); // -1 waits without limit

protected:
    bool event(QEvent *event) override;

signals:
    void instanceStarted();
    void receivedMessage(uint instanceId, QByteArray message);

private:
    std::unique_ptr<SingleInstanceAppPrivate> d;
    friend class SingleInstanceAppPrivate;
};
