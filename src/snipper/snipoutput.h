#pragma once

#include "app/broadcaster.h"
#include "app/destination.h"
#include "snipper/sniphistory.h"
#include "utils/async/futurechain.h"

class PaintView;

// A snip on its way to its targets. It has all that it needs: its capture may have ended, and the next one begun. Owned
// by the capture window until it ends.
class SnipOutput : public QObject
{
    Q_OBJECT

public:
    enum class End {
        Served,
        Nothing, // as after a cancelled dialog
        Failed,
    };

    SnipOutput(const Destination &destination, SnipHistory &history, QObject *parent);

    std::function<bool()> isShown = [] { return false; }; // the snip, in a capture from which it can be sent again
    std::shared_ptr<ShownSnip> shown;                     // that is sent
    std::function<void(const QString &)> tellAbove;       // the capture, which covers the notices of the desktop
    bool autoSaves = false;
    bool isKeptUnsent = false; // in the history, when it had no target after all

    static bool opensDialog(const Destination &destination);
    bool opensDialog() const { return opensDialog(m_destination); }
    void expectCopy(); // the user may paste at once
    void record(SnipRecord snip);
    QFuture<End> send(QImage image, PaintView &view);

private:
    void finish(End end);
    void settle(End end);
    void hold();
    void showFailure(Bubble notice);

    Destination m_destination;
    SnipHistory &m_history;
    SnipHistory::Snip m_snip; // null when nothing is to be recorded
    bool m_hasFailed = false; // at one target
    FutureChain::Deferred<End> m_end = FutureChain::deferred<End>();
};
