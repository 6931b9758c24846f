#pragma once

#include <QDeadlineTimer>
#include <QList>
#include <QString>
#include <memory>

// One thing that the program has taken on, such as a command. Whatever is begun in its scope has a share in it, on any
// thread and however many steps later: FutureChain and runInBackground() see to that. It is done once nobody has a
// share any more, and the program ends when no work is left.
class Work
{
public:
    using Share = std::shared_ptr<Work>;

    static Share begin(const QString &name);
    static Share current(const QString &name = {}); // that of the scope; outside of all scopes a new one
    static QList<Share> left();

    const QString name;                       // to tell the user that it wasn't done
    QDeadlineTimer pause = QDeadlineTimer(0); // it goes on by itself then
    bool isForUser = false;                   // who is to carry it on: the end of the program doesn't wait for it

private:
    explicit Work(const QString &name) : name(name) {}
};

// What its thread begins meanwhile belongs to the work.
class WorkScope
{
public:
    explicit WorkScope(Work::Share work);
    ~WorkScope();
    Q_DISABLE_COPY_MOVE(WorkScope)

private:
    friend Work;

    const Work::Share m_work;
    const WorkScope *const m_outer;
};
