#include "pins/pendingswitch.h"

#include "utils/async/futurechain.h"
#include "utils/async/pools.h"

#include <QFileInfo>

namespace {

constexpr int longestAnswer = 5000; // ms; of a disk that may be slow
constexpr int longestWork = 60000;  // with many large pictures, to be read here and saved in the former group

} // namespace

PendingSwitch::PendingSwitch(const QString &folder, QObject *parent) : QObject(parent), m_folder(folder)
{
    m_patience.setSingleShot(true);
    connect(&m_patience, &QTimer::timeout, this, &PendingSwitch::timedOut);
}

QString PendingSwitch::targetId() const { return QFileInfo(m_folder).fileName(); }

void PendingSwitch::read()
{
    constexpr int mostTries = 4;
    read(mostTries);
}

void PendingSwitch::read(int tries)
{
    constexpr int pauseBetweenTries = 500;
    m_group.reset();
    m_patience.start(longestAnswer);
    const auto decode = [this](const StoredGroup &stored) {
        m_patience.start(longestWork);
        return PreparedGroup::decode(stored);
    };
    const auto finish = [this, tries, reading = ++m_reading](const PreparedGroup::Share &group) {
        if (reading != m_reading)
            return;
        if (tries > 1 && !group->stored.isAway && group->isAnyUnread()) {
            QTimer::singleShot(pauseBetweenTries, this, [this, tries, reading] {
                if (reading == m_reading)
                    read(tries - 1);
            });
            return;
        }
        m_group = group;
        m_patience.start(longestWork);
        emit ready();
    };
    FutureChain::observe(runInBackground(WaitsFor::History, readGroup, m_folder))
        .context(this, decode)
        .context(this, finish);
}
