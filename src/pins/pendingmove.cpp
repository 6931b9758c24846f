#include "pins/pendingmove.h"

#include "paster/paster.h"
#include "pins/groupfolder.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"

#include <QTimer>

PendingMove::PendingMove(const QList<QPointer<Paster>> &windows, const QString &targetId, QObject *parent)
    : QObject(parent), windows(windows), targetId(targetId)
{
}

// A disk may not answer. Should the windows come to the other group later all the same, they are in both.
void PendingMove::start(const QString &targetFolder, const QString &formerFolder)
{
    constexpr int longestAnswer = 5000; // ms
    PinSnapshots pins;
    for (const QPointer<Paster> &window : windows)
        pins << window->snapshot();
    FutureChain::observe(runInBackground(WaitsFor::History, addToGroup, targetFolder, pins, formerFolder))
        .context(this, [this](bool isMoved) { end(isMoved); });
    QTimer::singleShot(longestAnswer, this, [this] { end(false); });
}

void PendingMove::end(bool isMoved)
{
    if (std::exchange(m_hasEnded, true))
        return;
    emit ended(isMoved);
    deleteLater();
}
