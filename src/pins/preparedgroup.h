#pragma once

#include "pins/groupfolder.h"

#include <QFuture>
#include <memory>

// What the files of a group hold, with its pictures decoded. They take a lot of memory, and go with it.
class PreparedGroup
{
public:
    using Share = std::shared_ptr<const PreparedGroup>;

    explicit PreparedGroup(const StoredGroup &stored);
    ~PreparedGroup();
    Q_DISABLE_COPY_MOVE(PreparedGroup)

    static QFuture<Share> decode(const StoredGroup &stored);
    bool isAnyUnread() const; // of the files that are there: their disk may have been away just then

    enum class Picture {
        Missing, // no file has its name
        Awaited, // it is being decoded
        Unread,
        Read
    };
    Picture stateOf(const QString &name) const;
    void readAgain(const QString &name) const;

    const StoredGroup stored;
    const QFuture<void> decoding;
};
