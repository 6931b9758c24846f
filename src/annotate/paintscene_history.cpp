/*
 * Steps through the scene's command stack for undo and redo, and writes, reads and shifts the
 * whole history. While m_executing or m_loading is set, checkUndoRedoAvailability() returns at
 * once, so m_canUndo and m_canRedo, the states the buttons were last told, are compared with the
 * stack only after the work is done. Reading pushes the commands one by one, which runs each of
 * them, then sets the undo index and at last the selection. Saving and loading must keep the same
 * field order.
 */
#include "annotate/paintscene.h"

#include "annotate/paintcommand.h"
#include "annotate/sceneview.h"
#include "annotate/toolbox.h"
#include "utils/images/pngencoder.h"

#include <QDataStream>
#include <QGraphicsItem>
#include <QGuiApplication>
#include <QPainter>
#include <QScopedValueRollback>
#include <QUndoStack>

// Undo and redo

// Meanwhile, items change without new commands, and the buttons wait for the outcome.
void PaintScene::changeStack(const std::function<void()> &change)
{
    {
        // The inner block ends before the check below, because a flag still set would make that
        // check return. When calls are nested, the flag falls back to true, and the check is left
        // to the outermost call.
        const QScopedValueRollback executing(m_executing, true);
        change();
    }
    checkUndoRedoAvailability();
}

void PaintScene::undo()
{
    if (isBusy() || !m_canUndo)
        return;
    endComposition();
    // Comes before the stack index is read below, so that a command added by this snapshot would
    // be the one undone.
    pushSelectedItemState();
    const PaintItem *former = m_currentItem;
    keepWriting([this] {
        // The command last done is at index() - 1. If it is a DeleteCommand that counts commands
        // redone before it, those go back in the same step: with index 5 and redoneBefore 2, the
        // new index is 5 - 1 - 2 = 2.
        const auto *cleared = dynamic_cast<const DeleteCommand *>(m_undoStack->command(m_undoStack->index() - 1));
        m_undoStack->setIndex(m_undoStack->index() - 1 - (cleared ? cleared->redoneBefore : 0));
    });
    // The former pointer is only compared and never followed, as the undo may have removed that
    // item. If the item stayed current, its look may have changed under it, so the toolbar takes
    // over its parameters.
    if (m_currentItem && m_currentItem == former && canSyncToolbar())
        m_view->neededToolBox()->syncParamsFromItem(m_currentItem);
}

void PaintScene::redo()
{
    if (isBusy() || !m_canRedo)
        return;
    const PaintItem *former = m_currentItem;
    // Goes one command forward, even where undo() went back several: from index 2 it takes three
    // calls to reach 5 again.
    keepWriting([this] { m_undoStack->redo(); });
    if (m_currentItem && m_currentItem == former && canSyncToolbar())
        m_view->neededToolBox()->syncParamsFromItem(m_currentItem);
}

// Shift turns the undo button, and the key that also ends up here, into deleting all. Only that
// branch needs its own busy check, since undo() has one.
void PaintScene::onUndo()
{
    if (!QGuiApplication::queryKeyboardModifiers().testFlag(Qt::ShiftModifier))
        undo();
    else if (!isBusy())
        deleteAll();
}

void PaintScene::onRedo() { redo(); }

void PaintScene::redoAll()
{
    if (isBusy())
        return;
    // The whole loop runs in one change, so the buttons hear of the result once and not after each
    // command.
    changeStack([this] {
        while (m_undoStack->canRedo())
            m_undoStack->redo();
    });
}

void PaintScene::checkUndoRedoAvailability()
{
    if (m_loading || m_executing)
        return;
    // Signals go out only on a difference, and since both values are booleans, flipping the copy
    // makes it equal to the stack's.
    if (m_canUndo != m_undoStack->canUndo()) {
        m_canUndo = !m_canUndo;
        emit canUndoChanged(m_canUndo);
    }
    if (m_canRedo != m_undoStack->canRedo()) {
        m_canRedo = !m_canRedo;
        emit canRedoChanged(m_canRedo);
    }
}

// During a drag nothing is recorded, so the drag becomes one state at its end. mouseReleaseEvent()
// therefore clears m_dragging before it calls this.
void PaintScene::pushSelectedItemState()
{
    if (isCurrentItemSelected() && !m_dragging)
        m_currentItem->takeSnapshot();
}

void PaintScene::pushModifiedItem(PaintItem *item)
{
    // Changes made by a running command are its own work. Pushing another command from inside it
    // would discard those that can still be redone.
    if (m_executing || !item)
        return;
    // An empty box enters the history only with its first change. The pointer is cleared first, so
    // that the next change of the same item becomes a ModifyCommand and not a second AddCommand.
    if (item == m_emptyBox) {
        m_emptyBox = nullptr;
        m_undoStack->push(new AddCommand(this, item));
    } else if (item->stateIndex() > 0) {
        if (item == m_currentItem)
            raiseCurrentItem();
        m_undoStack->push(new ModifyCommand(this, {item}, {item->stateIndex()}));
    }
}

PaintItem *PaintScene::lastDrawnItem() const
{
    // The newest command counts only if it is still done. With 3 commands, last is 2 and the index
    // must be 3; after one undo the index is 2 and the result is null. An AddCommand with several
    // items gives null too.
    const int last = m_undoStack->count() - 1;
    if (last < 0 || m_undoStack->index() <= last)
        return nullptr;
    const auto *command = static_cast<const PaintCommand *>(m_undoStack->command(last));
    return command->type() == PaintCommand::Add && command->items().size() == 1 ? command->items().first() : nullptr;
}

void PaintScene::undoAndDrop()
{
    if (m_executing)
        return;
    // Between these two steps the undone command could be redone. In a single change the redo
    // button never gets to show that.
    changeStack([this] {
        m_undoStack->undo();
        m_undoStack->push(new ObsoleteCommand); // drops what could be redone, without a word
    });
}

// The saved history
//
//   qint64   time of the last change, ms since the epoch
//   bool     pointer shown, then its qint32 composition mode, QRectF target,
//            QPixmap mask and QPixmap image
//   qint32   number of commands, then the commands, each after its type
//   qint32   undo index
//   qint32   number of selected items, then their positions

void PaintScene::saveHistory(QDataStream &stream) const
{
    stream << m_timestamp << m_showCursorLayer << qint32(m_cursorImage.compositionMode) << m_cursorImage.target;
    for (const QPixmap &pixmap : {m_cursorImage.mask, m_cursorImage.image})
        PngEncoder::write(stream, pixmap.toImage()); // the framework would first load what it knows of other formats

    // Writing the commands fills the table with their items, and the selection is then stored as
    // positions in it. The commands must therefore be written first.
    PaintItemTable table;
    stream << qint32(m_undoStack->count());
    for (int i = 0; i < m_undoStack->count(); ++i)
        writePaintCommand(static_cast<const PaintCommand *>(m_undoStack->command(i)), stream, table);
    stream << qint32(m_undoStack->index());

    const QList<PaintItem *> selected = selectedPaintItems();
    stream << qint32(selected.size());
    // An invalid item still takes its place as -1, so that the count written before stays right.
    for (PaintItem *item : selected)
        stream << qint32(item->isValid() ? table.indexOf(item) : -1);
}

void PaintScene::loadHistory(QDataStream &stream, int version)
{
    // Held back until the end, so that the saved time wins over whatever clearing and replaying do
    // to m_timestamp.
    qint64 timestamp = 0;
    {
        const QScopedValueRollback loading(m_loading, true);
        clearPaintItems();
        stream >> timestamp;
        if (version > 190) {
            stream >> m_showCursorLayer;
            m_cursorImage = readCursorImage(stream, version);
        }
        if (version > 164)
            loadCommands(stream, version);
        else
            loadOldestHistory(stream, version);
        if (m_currentItem && m_currentItem->shapeCode() != currentTool())
            finish();
    }
    m_timestamp = timestamp;
    checkUndoRedoAvailability();
}

void PaintScene::moveHistory(const QPointF &offset)
{
    const QScopedValueRollback loading(m_loading, true);
    // Runs over the full count and not just to the undo index, so that undone items are in the
    // right place when redone. Only Add commands are followed: the others refer to items already
    // added, which would otherwise move twice.
    for (int i = 0; i < m_undoStack->count(); ++i) {
        const auto *command = static_cast<const PaintCommand *>(m_undoStack->command(i));
        if (command->type() != PaintCommand::Add)
            continue;
        for (PaintItem *item : command->items())
            item->moveWithStates(offset);
    }
    m_cursorImage.target.translate(offset);
    // The clip moves by whole pixels: an offset of 10.4 shifts the target by 10.4 but the clip by
    // 10.
    m_cursorImage.clip.translate(offset.toPoint());
    updateItemsSources();
}

CursorImage readCursorImage(QDataStream &stream, int version)
{
    // Streams of versions 191 to 194 hold the target as an integer QRect and have no mask. Both
    // must be read exactly as stored, or everything after them is misread.
    const bool isWhole = version <= 190 || version > 194;
    CursorImage cursor;
    qint32 compositionMode = 0;
    stream >> compositionMode;
    // An unknown mode leaves the default in place, and reading goes on, since the stream's
    // position is still right.
    if (compositionMode >= 0 && compositionMode <= QPainter::RasterOp_SetDestination)
        cursor.compositionMode = compositionMode;
    if (isWhole) {
        stream >> cursor.target >> cursor.mask;
    } else {
        QRect target;
        stream >> target;
        cursor.target = target;
    }
    stream >> cursor.image;
    if (isWithinReach(cursor.target))
        return cursor;
    // A target out of reach counts as damage: the status tells the callers, who get an empty
    // cursor.
    stream.setStatus(QDataStream::ReadCorruptData);
    return {};
}

// Damaged data ends the reading; what was complete stays, and the stream tells the reader around it.
void PaintScene::loadCommands(QDataStream &stream, int version)
{
    PaintItemTable table;
    qint32 index = 0;
    qint32 selectionCount = 0;
    replay([&] {
        QList<int> skipped; // commands that would do nothing
        qint32 count = 0;
        stream >> count;
        for (qint32 i = 0; i < count; ++i) {
            PaintCommand *command = readPaintCommand(this, stream, version, table);
            // Pushing also runs the command, so each one finds the scene as its predecessors left
            // it. A null command on a healthy stream is merely skipped, while on a failed one it
            // ends the replay.
            if (command)
                m_undoStack->push(command);
            else if (stream.status() == QDataStream::Ok)
                skipped.append(i);
            else
                return;
        }
        stream >> index >> selectionCount;
        if (stream.status() != QDataStream::Ok)
            return;
        // The saved index still counts the skipped commands. With 1 and 4 skipped and an index of
        // 4, only 1 lies before it, so the index becomes 3.
        index -= qint32(std::count_if(skipped.cbegin(), skipped.cend(), [index](int i) { return i < index; }));
        m_undoStack->setIndex(qBound(0, int(index), m_undoStack->count()));
    });
    if (stream.status() != QDataStream::Ok)
        return;

    QList<PaintItem *> selected;
    for (qint32 i = 0; i < selectionCount; ++i) {
        qint32 position = -1;
        stream >> position;
        if (stream.status() != QDataStream::Ok)
            break;
        PaintItem *item = table.at(position);
        // Items that the undo index left outside the scene can't be selected.
        if (item && item->isValid() && item->graphicsItem()->scene() == this)
            selected.append(item);
    }
    selectCommandItems(selected);
}

// Runs commands without selecting their items one after the other.
void PaintScene::replay(const std::function<void()> &commands)
{
    {
        const QScopedValueRollback replaying(m_replaying, true);
        commands();
    }
    // Items that were saved half drawn are finished here, after the flag is back to its former
    // value.
    for (PaintItem *item : paintItems()) {
        if (!item->isFinished())
            item->finishEditing();
    }
}

// Before there were commands: the items, and how many of them were undone.
void PaintScene::loadOldestHistory(QDataStream &stream, int version)
{
    PaintItem *edited = nullptr;
    replay([&] {
        QList<PaintItem *> items;
        qint32 itemCount = 0;
        stream >> itemCount;
        for (qint32 i = 0; i < itemCount; ++i) {
            PaintItem *item = readPaintItem(stream, version);
            if (!item)
                return;
            item->recordFirstState();
            items.append(item);
            m_undoStack->push(new AddCommand(this, item));
        }
        qint32 undoneCount = 0;
        stream >> undoneCount;
        // The file counts from the end: 5 items with 2 undone give index 3. A count of 9 is cut to
        // 5 and gives 0.
        const int index = int(items.size()) - qBound(0, int(undoneCount), int(items.size()));
        m_undoStack->setIndex(index);
        // Has to be noted inside the replay, since replay() finishes all unfinished items of the
        // scene right afterwards.
        if (index > 0 && !items[index - 1]->isFinished())
            edited = items[index - 1];
    });
    setCurrentItem(edited);

    // These versions carry two more numbers. They are read only to leave the stream where the next
    // reader expects it.
    if (version >= 136 && version <= 139) {
        double unused = 0;
        stream >> unused >> unused;
    }
}
