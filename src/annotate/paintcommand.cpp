/*
 * Carries out, takes back and stores the changes to a scene's items. Commands share the items by
 * pointer, but AddCommand owns those that are in no scene. In a stream an Add command writes the
 * items themselves and enters them in the table; the others write positions in that table, so
 * commands have to be read in the order in which they were written. A command without anything to
 * act on is marked obsolete, and readPaintCommand() drops it.
 */
#include "annotate/paintcommand.h"

#include "annotate/numbercounter.h"
#include "annotate/numberpaintitem.h"
#include "annotate/paintscene.h"

#include <QDataStream>
#include <QGraphicsItem>

#include <cmath>

namespace {

NumberPaintItem *asNumber(PaintItem *item)
{
    // The shape code stands in for a type check, so the cast holds as long as NumberPaintItem
    // alone returns Shape::Number.
    return item && item->shapeCode() == Shape::Number ? static_cast<NumberPaintItem *>(item) : nullptr;
}

qint32 readNumber(QDataStream &stream)
{
    // A failed read gives 0, which is also a valid number, so callers have to look at the stream's
    // status.
    qint32 number = 0;
    stream >> number;
    return number;
}

bool isReadable(const QDataStream &stream) { return stream.status() == QDataStream::Ok; }

} // namespace

void PaintItemTable::append(PaintItem *item)
{
    // The position is the size before appending, so the first item gets 0. Loading has to append
    // in the same order as saving.
    m_positions.insert(item, int(m_items.size()));
    m_items.append(item);
}

PaintCommand::PaintCommand(PaintScene *scene, const QList<PaintItem *> &items) : m_items(items), m_scene(scene) {}

void PaintCommand::saveItems(QDataStream &stream, const PaintItemTable &table) const
{
    stream << qint32(m_items.size());
    for (PaintItem *item : m_items)
        stream << qint32(table.indexOf(item));
}

void PaintCommand::loadItems(QDataStream &stream, const PaintItemTable &table)
{
    m_items.clear();
    const qint32 count = readNumber(stream);
    for (qint32 i = 0; i < count; ++i) {
        const qint32 position = readNumber(stream);
        // A count larger than the data ends here, at the first failed read. Null entries from the
        // table are kept; the load() of the command drops them or becomes obsolete.
        if (!isReadable(stream))
            return;
        m_items.append(table.at(position));
    }
}

void PaintCommand::keepPlaces()
{
    // Both lists run parallel to m_items, so the items have to be final and free of nulls by now.
    // Loaded commands don't come here with items: their lists stay empty and restorePlaces() does
    // nothing.
    for (PaintItem *item : std::as_const(m_items)) {
        m_formerPlaces.append(m_scene->takeFormerZ(item));
        m_places.append(item->graphicsItem()->zValue());
    }
}

static bool setPlaceIn(QList<double> &places, qsizetype position, double zValue)
{
    // The position is -1 for an item that isn't part of the command, and the caller then gets
    // false.
    const bool isPlaced = position >= 0 && position < places.size();
    if (isPlaced)
        places[position] = zValue;
    return isPlaced;
}

bool PaintCommand::setPlace(PaintItem *item, double zValue)
{
    return setPlaceIn(m_places, m_items.indexOf(item), zValue);
}

bool PaintCommand::setFormerPlace(PaintItem *item, double zValue)
{
    return setPlaceIn(m_formerPlaces, m_items.indexOf(item), zValue);
}

void PaintCommand::restorePlaces(const QList<double> &places)
{
    for (qsizetype i = 0; i < places.size(); ++i)
        m_scene->putBack(m_items[i], places[i]);
}

// Add: qint32 n, n item records, n doubles (z values), qint32 group of numbers (format 196 on)

AddCommand::AddCommand(PaintScene *scene) : PaintCommand(scene, {}) {}

// The current group is kept at creation, so that a later redo numbers new markers in the group
// that was current then.
AddCommand::AddCommand(PaintScene *scene, const QPointF &scenePos)
    : PaintCommand(scene, {}), m_groupId(scene->numberCounter()->currentGroupId())
{
    if (PaintItem *item = beginItemAt(scene, scenePos))
        m_items = {item};
    else
        setObsolete(true);
}

AddCommand::AddCommand(PaintScene *scene, const QByteArray &itemBytes, const QPointF &offset)
    : PaintCommand(scene, readPaintItems(itemBytes)), m_groupId(scene->numberCounter()->currentGroupId())
{
    for (PaintItem *item : std::as_const(m_items))
        item->moveBy(offset);
    setObsolete(m_items.isEmpty());
}

AddCommand::AddCommand(PaintScene *scene, PaintItem *item)
    : PaintCommand(scene, {item}), m_groupId(scene->numberCounter()->currentGroupId())
{
    setObsolete(!item);
}

AddCommand::~AddCommand()
{
    // Items in a scene belong to that scene. Those taken out by undo or by a DeleteCommand are
    // freed here and not by the DeleteCommand, which merely refers to them. The list can hold a
    // null from the constructor that takes an item.
    for (PaintItem *item : std::as_const(m_items)) {
        if (item && !item->graphicsItem()->scene())
            delete item;
    }
}

void AddCommand::redo()
{
    const bool isThere = m_items.size() == 1 && m_items.first()->graphicsItem()->scene();
    if (isThere)
        return; // a text, which is being written
    m_scene->clearSelection();
    // Has to come before beginBatch(): within the batch it would wait until the end, and the
    // markers would join whichever group is current now. The batch then holds that group steady
    // while items are added and selected.
    m_scene->numberCounter()->setCurrentGroupId(m_groupId);
    m_scene->numberCounter()->beginBatch();
    for (PaintItem *item : std::as_const(m_items))
        m_scene->addPaintItem(item);
    m_scene->selectCommandItems(m_items);
    m_scene->numberCounter()->endBatch();
}

void AddCommand::undo()
{
    for (PaintItem *item : std::as_const(m_items))
        m_scene->removePaintItem(item);
    m_scene->finish();
    m_scene->update();
}

void AddCommand::save(QDataStream &stream, PaintItemTable &table) const
{
    stream << qint32(m_items.size());
    // Entered before the records are written, in the order in which load() will enter them, so
    // positions match on both sides.
    for (PaintItem *item : m_items)
        table.append(item);
    for (const PaintItem *item : m_items)
        writePaintItem(item, stream);
    for (const PaintItem *item : m_items)
        stream << double(item->graphicsItem()->zValue());
    stream << qint32(m_groupId);
}

void AddCommand::load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table)
{
    m_scene = scene;
    const qint32 count = readNumber(stream);
    for (qint32 i = 0; i < count; ++i) {
        PaintItem *item = readPaintItem(stream, version);
        if (!item)
            return; // the stream has failed
        // Taken over at once, so that the destructor frees the items read so far if a later record
        // fails.
        m_items.append(item);
        table.append(item);
        // The indexes of a ModifyCommand count into the states of an item, so the first state has
        // to be there before such a command is read.
        if (version <= 171)
            item->recordFirstState();
    }
    // The z values follow as a block after the last record, so this can't be joined with the loop
    // above.
    for (PaintItem *item : std::as_const(m_items)) {
        double z = 0;
        stream >> z;
        if (!isWithinReach(QPointF(0, z)))
            stream.setStatus(QDataStream::ReadCorruptData); // nothing would lie above or below it
        if (!isReadable(stream))
            return;
        scene->updateZValue(item, z);
    }
    if (version > 195)
        m_groupId = readNumber(stream);
}

// Delete: qint32 n, n positions of items

DeleteCommand::DeleteCommand(PaintScene *scene) : DeleteCommand(scene, scene->selectedPaintItems()) {}

DeleteCommand::DeleteCommand(PaintScene *scene, const QList<PaintItem *> &items) : PaintCommand(scene, items)
{
    // Comes before keepPlaces(), which uses the items without a test for null.
    m_items.removeAll(nullptr);
    setObsolete(m_items.isEmpty());
    keepPlaces();
}

void DeleteCommand::redo()
{
    for (PaintItem *item : std::as_const(m_items))
        m_scene->removePaintItem(item);
    m_scene->update();
}

void DeleteCommand::undo()
{
    // If 1 and then 2 are removed from 1, 2, 3, the second has become 1 by the time it goes. Put
    // back in reverse it is 1 again, then the first returns as 1 and pushes it to 2. Forwards, the
    // two would change places.
    for (auto item = m_items.crbegin(); item != m_items.crend(); ++item) // numbers come back in turn
        m_scene->addPaintItem(*item);
    m_scene->selectCommandItems(m_items);
    // Comes last, so that the kept z values stand whatever adding and selecting did to them.
    restorePlaces(m_formerPlaces);
    m_scene->update();
}

void DeleteCommand::save(QDataStream &stream, PaintItemTable &table) const { saveItems(stream, table); }

void DeleteCommand::load(PaintScene *scene, QDataStream &stream, int, PaintItemTable &table)
{
    m_scene = scene;
    loadItems(stream, table);
    m_items.removeAll(nullptr);
    // Needed in both directions: the constructor has marked the command obsolete because its list
    // was empty, and items found in the table lift that.
    setObsolete(m_items.isEmpty());
}

// Modify: qint32 n, n positions of items, qint32 m, m state indexes

ModifyCommand::ModifyCommand(PaintScene *scene, const QList<PaintItem *> &items, const QList<int> &stateIndexes)
    : PaintCommand(scene, items), m_stateIndexes(stateIndexes)
{
    setObsolete(!isConsistent());
    if (!isObsolete())
        keepPlaces();
}

bool ModifyCommand::isConsistent() const
{
    if (m_items.isEmpty() || m_items.size() != m_stateIndexes.size())
        return false;
    for (int i = 0; i < m_items.size(); ++i) {
        // The index has to lie within the states the item has now, so when loading, the items must
        // have come with their states.
        if (!m_items[i] || m_stateIndexes[i] < 0 || m_stateIndexes[i] >= m_items[i]->states().size())
            return false;
    }
    return true;
}

void ModifyCommand::redo()
{
    // After a change made by hand the items are in the new state already, and selection and places
    // are left as they are.
    if (!restoreStates(0))
        return;
    m_scene->selectCommandItems(m_items);
    restorePlaces(m_places);
    m_scene->update();
}

void ModifyCommand::undo()
{
    restoreStates(-1);
    m_scene->selectCommandItems(m_items);
    restorePlaces(m_formerPlaces);
    m_scene->update();
}

// Counted from the stored states. False when all items were in their state already.
bool ModifyCommand::restoreStates(int offset)
{
    bool changed = false;
    for (int i = 0; i < m_items.size(); ++i) {
        PaintItem *item = m_items[i];
        // A stored index names the state after the change: with 3, redo restores state 3 and undo
        // state 2.
        const int index = m_stateIndexes[i] + offset;
        if (index == item->stateIndex())
            continue;
        // Called on both sides of the restore, since the item may cover one area before and
        // another after it.
        m_scene->refreshSourcesOver(item);
        // The operator doesn't stop at the first true, so the remaining items are restored too.
        changed |= item->restoreState(index);
        m_scene->refreshSourcesOver(item);
    }
    return changed;
}

void ModifyCommand::save(QDataStream &stream, PaintItemTable &table) const
{
    saveItems(stream, table);
    stream << qint32(m_stateIndexes.size());
    for (int index : m_stateIndexes)
        stream << qint32(index);
}

void ModifyCommand::load(PaintScene *scene, QDataStream &stream, int, PaintItemTable &table)
{
    m_scene = scene;
    loadItems(stream, table);
    const qint32 count = readNumber(stream);
    for (qint32 i = 0; i < count && isReadable(stream); ++i)
        m_stateIndexes.append(readNumber(stream));
    // Judged anew after reading, because the empty lists given to the constructor have made the
    // command obsolete.
    setObsolete(!isReadable(stream) || !isConsistent());
}

ObsoleteCommand::ObsoleteCommand() : PaintCommand(nullptr, {}) { setObsolete(true); }

// Number adjust: qint32 n, n positions of items, qint32 kind, start, and from format 196 on old and new group

NumberAdjustCommand::NumberAdjustCommand(PaintScene *scene, PaintItem *item, int kind, int start)
    : PaintCommand(scene, {item}), m_kind(kind), m_start(start)
{
    if (const NumberPaintItem *marker = asNumber(item)) {
        m_oldGroup = marker->groupId();
        // The id that a new group will get: with groups 0 and 1 it is 2. It is fixed here because
        // undo leaves the emptied group in place, and asking again at redo would give 3.
        m_newGroup = scene->numberCounter()->groupCount();
    }
    setObsolete(!isConsistent());
    if (!isObsolete())
        keepPlaces();
}

bool NumberAdjustCommand::isConsistent() const
{
    return m_kind != Invalid && !m_items.isEmpty() && !m_items.contains(nullptr);
}

void NumberAdjustCommand::redo()
{
    if (NumberPaintItem *marker = asNumber(m_items.first())) {
        NumberCounter *counter = m_scene->numberCounter();
        const int number = marker->number();
        const int group = marker->groupId();
        if (m_kind == Plus)
            counter->increase(marker);
        else if (m_kind == Minus)
            counter->decrease(marker);
        else if (m_kind == Restart)
            counter->moveToGroup(marker, m_newGroup, -1);
        // The counter may refuse a step, such as minus at 1. Undo must not reverse a step that
        // wasn't made.
        m_isEffective = marker->number() != number || marker->groupId() != group;
    }
    m_scene->selectCommandItems(m_items);
    restorePlaces(m_places);
}

void NumberAdjustCommand::undo()
{
    NumberPaintItem *marker = asNumber(m_items.first());
    if (marker && m_isEffective) {
        NumberCounter *counter = m_scene->numberCounter();
        // The stored start brings the group's first number back too. A lone 5 raised to 6 has
        // moved the start to 6; undo asks for 5 with start 5. Since a start is given,
        // adjustNumber() doesn't limit the value.
        if (m_kind == Plus)
            counter->adjustNumber(marker, marker->number() - 1, m_start);
        else if (m_kind == Minus)
            counter->adjustNumber(marker, marker->number() + 1, m_start);
        else if (m_kind == Restart)
            counter->moveToGroup(marker, m_oldGroup, m_start);
    }
    m_scene->selectCommandItems(m_items);
    restorePlaces(m_formerPlaces);
}

void NumberAdjustCommand::save(QDataStream &stream, PaintItemTable &table) const
{
    saveItems(stream, table);
    stream << qint32(m_kind) << qint32(m_start) << qint32(m_oldGroup) << qint32(m_newGroup);
}

void NumberAdjustCommand::load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table)
{
    m_scene = scene;
    loadItems(stream, table);
    m_kind = readNumber(stream);
    m_start = readNumber(stream);
    // Older streams end before the groups, and reading on would take bytes from the next command.
    if (version > 195) {
        m_oldGroup = readNumber(stream);
        m_newGroup = readNumber(stream);
    }
    setObsolete(!isConsistent());
}

void writePaintCommand(const PaintCommand *command, QDataStream &stream, PaintItemTable &table)
{
    stream << qint32(command->type());
    command->save(stream, table);
}

PaintCommand *readPaintCommand(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table)
{
    const qint32 type = readNumber(stream);
    if (!isReadable(stream))
        return nullptr;

    // Frees a command that fails to load, and with an AddCommand the items it has read.
    std::unique_ptr<PaintCommand> command;
    switch (type) {
    case PaintCommand::Add:
        command = std::make_unique<AddCommand>(scene);
        break;
    case PaintCommand::Delete:
        // The empty list is passed on purpose: the constructor that takes just a scene would pick
        // up the current selection.
        command = std::make_unique<DeleteCommand>(scene, QList<PaintItem *>());
        break;
    case PaintCommand::Modify:
        command = std::make_unique<ModifyCommand>(scene, QList<PaintItem *>(), QList<int>());
        break;
    case PaintCommand::NumberAdjust:
        command = std::make_unique<NumberAdjustCommand>(scene, nullptr, NumberAdjustCommand::Invalid, 1);
        break;
    default:
        qCritical("Unidentified PaintCommand: %d", type);
        // Records carry no length, so an unknown one can't be skipped. The error status keeps
        // later bytes from being read as commands.
        stream.setStatus(QDataStream::ReadCorruptData);
        return nullptr;
    }
    command->load(scene, stream, version, table);
    // Null has two meanings, which the stream's status tells apart: if it is still Ok, the record
    // was read to its end but had nothing to act on, and the next one can follow. Otherwise
    // reading has to stop.
    return isReadable(stream) && !command->isObsolete() ? command.release() : nullptr;
}
