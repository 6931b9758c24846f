/*
 * Keeps the image groups in order and tracks the current and the previous one. The current group
 * is held as an index, which has to be adjusted whenever groups are removed or sorted, while the
 * previous one is held as an id and only has to be cleared when its group goes. Groups come in
 * through append(), which refuses unusable and repeated ids.
 */
#include "pins/grouplist.h"

#include "app/applog.h"

#include <algorithm>

namespace {

// The folder of a group is deleted with it.
bool isPlainFolderName(const QString &name)
{
    return !name.isEmpty() && name != QLatin1String(".") && name != QLatin1String("..") && !name.contains('/') &&
           !name.contains(QChar::Null);
}

} // namespace

GroupList::GroupList(const QList<ImageGroup> &groups, int current, const QString &previousId)
{
    for (const ImageGroup &group : groups) {
        if (append(group) < 0)
            logging::warn("The image group {} is left out: its id can't be used", group.title);
    }
    const bool isKnown = current >= 0 && current < groups.size();
    // Groups left out above shift the index: if the second of three is refused, a current index of
    // 2 becomes 1. When the current one itself was refused, the given number is limited to the
    // list instead; an empty list gives -1.
    m_current = isKnown ? indexOf(groups.at(current).id) : -1;
    if (m_current < 0)
        m_current = std::min(std::max(current, 0), size() - 1);
    if (indexOf(previousId) >= 0)
        m_previousId = previousId;
}

int GroupList::indexOf(const QString &id) const
{
    const auto found =
        std::find_if(m_groups.begin(), m_groups.end(), [&id](const ImageGroup &group) { return group.id == id; });
    return found == m_groups.end() ? -1 : int(found - m_groups.begin());
}

void GroupList::setCurrent(int index)
{
    // Choosing the current group again must not make it its own predecessor.
    if (index == m_current || !contains(index))
        return;
    m_previousId = currentId();
    m_current = index;
}

int GroupList::append(const ImageGroup &group)
{
    if (!isPlainFolderName(group.id) || indexOf(group.id) >= 0)
        return -1;
    m_groups.append(group);
    setPasterCount(size() - 1, group.pasterCount);
    return size() - 1;
}

void GroupList::remove(int index)
{
    if (!contains(index))
        return;
    const QString removedId = m_groups.takeAt(index).id;
    if (index < m_current) {
        --m_current;
    } else if (index == m_current) {
        // Looked up after the removal, so the index fits the shortened list. Without a previous
        // group it is 0, and -1 when the list is empty.
        m_current = std::min(std::max(indexOf(m_previousId), 0), size() - 1);
        m_previousId.clear();
    }
    if (removedId == m_previousId)
        m_previousId.clear();
}

bool GroupList::reorder(const QStringList &ids)
{
    const QList<ImageGroup> former = m_groups;
    const QString current = currentId();
    const auto place = [&ids](const ImageGroup &group) {
        // For the ids c, a and the groups a, b, c, d the places are 1, 2, 0, 2. The stable sort
        // gives c, a, b, d.
        const qsizetype index = ids.indexOf(group.id);
        return index < 0 ? ids.size() : index;
    };
    std::stable_sort(m_groups.begin(), m_groups.end(),
                     [&place](const ImageGroup &a, const ImageGroup &b) { return place(a) < place(b); });
    m_current = indexOf(current);
    return !std::equal(former.begin(), former.end(), m_groups.begin(),
                       [](const ImageGroup &a, const ImageGroup &b) { return a.id == b.id; });
}

void GroupList::setTitle(int index, const QString &title)
{
    if (contains(index))
        m_groups[index].title = title;
}

void GroupList::setPasterCount(int index, int count)
{
    if (contains(index))
        m_groups[index].pasterCount = std::max(count, 0);
}
