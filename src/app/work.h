#pragma once

#include <QDeadlineTimer>
#include <QFuture>
#include <QList>
#include <QString>
#include <QStringList>
#include <memory>

// One thing that the program has taken on, such as a command. Whoever does a part of it gets it handed over and adds
// what that part waits for. It is done once all of that has ended: then whoever waits for the command gets an answer,
// and the program ends when no work is left.
class Work : public std::enable_shared_from_this<Work>
{
public:
    using Share = std::shared_ptr<Work>;

    static Share begin(const QString &name = {});
    static QList<Share> left(); // that isn't done

    void await(const QFuture<void> &step);
    QList<QFuture<void>> steps(); // that haven't ended

    // Each reason is a line for the user. A step that was given up is a failure, too.
    void fail(const QString &reason = {});
    bool hasFailed();
    QStringList reasons() const;

    const QString name;                       // to tell the user that it wasn't done
    QDeadlineTimer pause = QDeadlineTimer(0); // it goes on by itself then
    bool isForUser = false;                   // who is to carry it on: the end of the program doesn't wait for it

private:
    explicit Work(const QString &name) : name(name) {}

    void forgetEndedSteps();

    QList<QFuture<void>> m_steps;
    QStringList m_reasons;
    bool m_hasFailed = false;
};
