/*
 * Has the shared PictureReader decode the pictures of a stored group and makes it forget them when
 * the last share goes. The state of a picture isn't kept here but asked from the reader each time,
 * so after readAgain() it can change from unread to awaited.
 */
#include "pins/preparedgroup.h"

#include "paster/picturereader.h"
#include "utils/async/futurechain.h"

#include <algorithm>

PreparedGroup::PreparedGroup(const StoredGroup &stored)
    : stored(stored), decoding(PictureReader::instance()->prepare(stored.picturePaths(), stored.detour))
{
}

PreparedGroup::~PreparedGroup() { PictureReader::instance()->forget(stored.picturePaths()); }

QFuture<PreparedGroup::Share> PreparedGroup::decode(const StoredGroup &stored)
{
    const Share group = std::make_shared<const PreparedGroup>(stored);
    // The continuation holds the group, or its destructor would drop the pictures during the
    // decoding.
    return FutureChain::observe(group->decoding).subscribe([group] { return group; }).future();
}

bool PreparedGroup::isAnyUnread() const
{
    const QStringList names = stored.pictures + stored.detourPictures;
    return std::any_of(names.begin(), names.end(),
                       [this](const QString &name) { return stateOf(name) == Picture::Unread; });
}

PreparedGroup::Picture PreparedGroup::stateOf(const QString &name) const
{
    const QString path = stored.folder + u'/' + name;
    // Tested first: a name without a file is never prepared here and would seem awaited for ever.
    if (!stored.pictures.contains(name) && !stored.detourPictures.contains(name))
        return Picture::Missing;
    if (!PictureReader::instance()->isPrepared(path))
        return Picture::Awaited;
    const PictureFile file = PictureReader::instance()->prepared(path);
    return file.image.isNull() && file.animation.isEmpty() ? Picture::Unread : Picture::Read;
}

void PreparedGroup::readAgain(const QString &name) const
{
    // The decoding future isn't renewed; only stateOf() tells how this reading went.
    const QStringList paths{stored.folder + u'/' + name};
    PictureReader::instance()->forget(paths);
    std::ignore = PictureReader::instance()->prepare(paths, stored.detour);
}
