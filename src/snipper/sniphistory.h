#pragma once

#include "snipper/sniprecord.h"

#include <QObject>

// The earlier snips, kept as records in the history folder. The capture window owns it.
class SnipHistory : public QObject
{
    Q_OBJECT

public:
    uint maximum = 0; // takes effect with the next record, or by prune()

    void add(const SnipRecord &record);
    void prune() const;
    void clear();

    // The newest one has the position 1. Nothing beyond the oldest.
    std::optional<SnipRecordStatus> read(int position, SnipRecord &record) const;

private:
    std::shared_ptr<const SnipRecord> m_unwritten; // null while there is room on the disk
};
