#include "annotate/paintscene.h"

#include "annotate/erasermosaic.h"
#include "annotate/numbercounter.h"
#include "annotate/numberpaintitem.h"
#include "annotate/paintcommand.h"
#include "annotate/sceneview.h"
#include "annotate/toolbox.h"
#include "ui/gpu/effectsurfaces.h"

#include <QDateTime>
#include <QScopedValueRollback>
#include <QTimer>
#include <QUndoStack>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace {

// One annotation can be copied from any scene to any other.
struct CopyBuffer
{
    QByteArray itemData;
    int groupId = -1;                                // of a numbered marker
    QPointF center;                                  // in the scene
    QHash<const PaintScene *, QPointF> pasteOffsets; // of the last paste into each scene
};
CopyBuffer copyBuffer;

} // namespace

PaintScene::PaintScene(SceneView *view, bool unclipped)
    : QGraphicsScene(view), m_view(view), m_undoStack(new QUndoStack(this)), m_unclipped(unclipped),
      m_numberCounter(std::make_unique<NumberCounter>())
{
    Q_CHECK_PTR(view);
    setItemIndexMethod(NoIndex);

    connect(m_numberCounter.get(), &NumberCounter::numbersAdjusted, this, &PaintScene::refreshSourcesOverNumbers);
    connect(m_numberCounter.get(), &NumberCounter::currentGroupIdChanged, this,
            &PaintScene::syncPaintBarWithNumberGroup);
    connect(this, &PaintScene::backgroundChanged, this, &PaintScene::updateTimestamp);
    connect(this, &PaintScene::paintChanged, this, &PaintScene::updateTimestamp);
    connect(this, &PaintScene::selectionChanged, this, &PaintScene::checkUndoRedoAvailability);
    connect(m_undoStack, &QUndoStack::canUndoChanged, this, &PaintScene::checkUndoRedoAvailability);
    connect(m_undoStack, &QUndoStack::canRedoChanged, this, &PaintScene::checkUndoRedoAvailability);
    connect(m_undoStack, &QUndoStack::indexChanged, this, &PaintScene::paintChanged);
    connect(this, &PaintScene::itemParamChanged, this, &PaintScene::paintChanged);
    connect(this, &PaintScene::itemParamChanged, this, &PaintScene::pushSelectedItemState);
}

PaintScene::~PaintScene()
{
    // The view is no longer one, and neither is the scene for those who listen.
    m_view = nullptr;
    blockSignals(true);
    m_undoStack->disconnect();
    m_numberCounter->disconnect();
    m_currentItem = nullptr;
    m_hoverItem = nullptr;

    // The commands first: they own the items that are in no scene.
    m_undoStack->clear();
    clear();
    copyBuffer.pasteOffsets.remove(this);
}

ToolBox *PaintScene::toolBox() const { return m_view ? m_view->toolBox() : nullptr; }

double PaintScene::backgroundPixelRatio() const
{
    return m_background.isNull() ? 1.0 : m_background.devicePixelRatio();
}

bool isItemSceneLacking(const QGraphicsItem *item, int displayFlags)
{
    const auto *scene = item ? qobject_cast<const PaintScene *>(item->scene()) : nullptr;
    if (!scene)
        return false;
    return displayFlags ? (scene->displayFlags() & displayFlags) != displayFlags : scene->displayFlags() != 0;
}

void PaintScene::updateTimestamp() { m_timestamp = QDateTime::currentMSecsSinceEpoch(); }

void PaintScene::setTooltip(const QString &tooltip) { emit tooltipChanged(tooltip); }

void PaintScene::setTooltips(const QStringList &tooltip) { emit tooltipChanged(tooltip); }

// The toolbar's changes go to the selected item, unless they come from it.

bool PaintScene::isSyncingFromItem() const { return !toolBox() || toolBox()->isSyncingFromItem(); }

bool PaintScene::isCurrentItemSelected() const { return m_currentItem && m_currentItem->graphicsItem()->isSelected(); }

void PaintScene::setColor(const QColor &color)
{
    if (isSyncingFromItem())
        return;
    if (isCurrentItemSelected()) {
        m_currentItem->setColor(color);
        emit itemParamChanged();
    }
    updateCursor();
}

template <typename Value>
void PaintScene::changeItem(void (PaintItem::*set)(Value), const std::remove_cvref_t<Value> &value)
{
    if (isSyncingFromItem() || !m_currentItem)
        return;
    (m_currentItem->*set)(value);
    emit itemParamChanged();
}

void PaintScene::setBackgroundColor(const QColor &color)
{
    if (isCurrentItemSelected())
        changeItem(&PaintItem::setBackgroundColor, color);
}

void PaintScene::setOutlineColor(const QColor &color)
{
    if (isCurrentItemSelected())
        changeItem(&PaintItem::setOutlineColor, color);
}

void PaintScene::setOutlineWidth(double width)
{
    if (isCurrentItemSelected())
        changeItem(&PaintItem::setOutlineWidth, width);
}

void PaintScene::setPenStyle(Qt::PenStyle style)
{
    if (isCurrentItemSelected())
        changeItem(&PaintItem::setPenStyle, style);
}

void PaintScene::setPenRadius(int radius) { changeItem(&PaintItem::setPenRadius, radius); }

void PaintScene::setShapeStyles(ShapeStyles styles) { changeItem(&PaintItem::setShapeStyles, styles); }

void PaintScene::setShapeFlags(ShapeFlags flags) { changeItem(&PaintItem::setShapeFlags, flags); }

void PaintScene::setOutlineMode(OutlineMode mode) { changeItem(&PaintItem::setOutlineMode, mode); }

void PaintScene::setSubShape(SubShape subShape)
{
    if (m_currentItem && m_currentItem->hasSubShapes())
        changeItem(&PaintItem::setSubShape, subShape);
}

void PaintScene::setFont(const QFont &font)
{
    if (m_currentItem && m_currentItem->shapeCode() == Shape::Text)
        changeItem(&PaintItem::setFontScaled, font);
}

void PaintScene::setEffect(Effect effect)
{
    if (m_currentItem && shapeHasEffect(m_currentItem->shapeCode()))
        changeItem(&PaintItem::setEffect, effect);
}

void PaintScene::setEffectLevel(int itemLevel)
{
    if (m_currentItem && shapeHasEffect(m_currentItem->shapeCode()))
        changeItem(&PaintItem::setEffectLevel, itemLevel);
}

void PaintScene::setPenSlot(int slot)
{
    if (!isSyncingFromItem() && m_currentItem && toolBox()->usesPenWidth())
        m_currentItem->setPenSlot(slot);
}

void PaintScene::setPenWidth(double width)
{
    // The item tells when its width has changed.
    if (!isSyncingFromItem() && m_currentItem && toolBox()->usesPenWidth())
        m_currentItem->setPenWidth(width);
}

void PaintScene::setFillMode(FillMode mode)
{
    if (isSyncingFromItem() || !m_currentItem)
        return;
    if (m_currentItem->setFillMode(mode))
        emit itemParamChanged();
    else
        finish();
}

void PaintScene::onShapeAboutToChangeTo(Shape shape)
{
    if (!m_currentItem || m_currentItem->shapeCode() != shape)
        finish();
}

void PaintScene::onShapeChanged()
{
    clearHoverItem();
    m_hoverBudget = 0;
    if (!isSyncingFromItem())
        QTimer::singleShot(0, this, &PaintScene::updateCursor);
}

// The current item

bool PaintScene::isDrawing() const
{
    return m_currentItem && !m_currentItem->graphicsItem()->isSelected() && m_currentItem->finishTime() == 0;
}

void PaintScene::assignCurrentItem(PaintItem *item)
{
    if (item == m_currentItem)
        return;
    if (m_currentItem && m_currentItem->graphicsItem()->zValue() != m_formerZ)
        keepRaised(m_currentItem);
    if (item && item->shapeCode() == Shape::Number)
        m_numberCounter->setCurrentGroupId(static_cast<NumberPaintItem *>(item)->groupId());
    else if (m_currentItem && m_currentItem->shapeCode() == Shape::Number)
        m_numberCounter->dropEmptyCurrentGroup();
    m_currentItem = item;
    m_isPicking = false;
}

void PaintScene::setCurrentItem(PaintItem *item)
{
    if (item == m_currentItem)
        return;
    finish();
    assignCurrentItem(item);
    if (!item)
        return;
    const double former = item->graphicsItem()->zValue();
    if (!m_loading && !m_executing)
        updateZValue(item);
    m_formerZ = former != 0 ? former : item->graphicsItem()->zValue();
    // A fresh item stays unselected: it is being drawn.
    if (item->finishTime() != 0 || item->isLoadedFromStream() || item->shapeCode() == Shape::Text)
        selectCurrentItem(true);
}

bool PaintScene::pickItemAt(const QPointF &scenePos)
{
    const QList<PaintItem *> items = paintItems();
    const auto picked = std::find_if(items.begin(), items.end(), [&](const PaintItem *item) {
        return item->canBePicked() &&
               item->hitTest(item->graphicsItem()->mapFromScene(scenePos)) != AnchorPos::NoAnchor;
    });
    if (picked == items.end())
        return false;
    setCurrentItem(*picked);
    m_isPicking = true;
    return true;
}

void PaintScene::selectCurrentItem(bool select)
{
    if (!m_currentItem)
        return;
    if (!select || !m_currentItem->isSelectable(true)) {
        finish();
        return;
    }
    PaintItem *item = m_currentItem;
    QGraphicsItem *graphicsItem = item->graphicsItem();
    graphicsItem->setFlag(QGraphicsItem::ItemIsSelectable);
    graphicsItem->setSelected(true);
    if (item->isFinished())
        item->resumeEditing();
    if (canSyncToolbar())
        m_view->neededToolBox()->syncParamsFromItem(item);
    graphicsItem->setFlag(QGraphicsItem::ItemIsFocusable);
    graphicsItem->setFocus(Qt::OtherFocusReason);
    item->setHoverHighlight(false);
    checkUndoRedoAvailability();
}

void PaintScene::finish()
{
    if (!m_currentItem)
        return;
    removeFloatingPoint();
    const bool isText = m_currentItem->shapeCode() == Shape::Text;
    QGraphicsItem *graphicsItem = m_currentItem->graphicsItem();
    if (graphicsItem == mouseGrabberItem()) { // set down in the middle of a drag
        graphicsItem->ungrabMouse();
        m_dragging = false;
    }
    if (m_currentItem->isSelectable(false)) {
        graphicsItem->setSelected(false);
        graphicsItem->setFlag(QGraphicsItem::ItemIsSelectable, false);
    }
    m_currentItem->finishEditing();
    graphicsItem->clearFocus();
    if (m_currentItem == m_emptyBox)
        closeTextBox();
    else if (!m_currentItem->isValid() && !m_loading && lastDrawnItem() == m_currentItem)
        undoAndDrop(); // a click, which has drawn nothing
    assignCurrentItem(nullptr);
    checkUndoRedoAvailability();
    m_hoverBudget = isText ? 0 : -scaled(8); // a click on a text always means its letters
}

void PaintScene::selectCommandItems(const QList<PaintItem *> &items)
{
    if (m_replaying)
        return;
    PaintItem *single = nullptr;
    int count = 0;
    for (PaintItem *item : items) {
        if (item) {
            single = item;
            ++count;
        }
    }
    if (count != 1)
        finish();
    else
        setCurrentItem(single);
}

void PaintScene::clearHoverItem()
{
    if (!m_hoverItem)
        return;
    const bool wasHighlighted = m_hoverItem->hoverHighlight();
    m_hoverItem->setHoverHighlight(false);
    m_hoverItem = nullptr;
    if (wasHighlighted)
        update();
}

// Items in and out

QList<PaintItem *> PaintScene::paintItems() const
{
    QList<PaintItem *> found;
    for (QGraphicsItem *item : items()) { // without an index, they come in the order of their adding
        if (PaintItem *paintItem = paintItemOf(item))
            found.prepend(paintItem);
    }
    std::stable_sort(found.begin(), found.end(), [](const PaintItem *a, const PaintItem *b) {
        return a->graphicsItem()->zValue() > b->graphicsItem()->zValue();
    });
    return found;
}

QList<PaintItem *> PaintScene::selectedPaintItems() const
{
    QList<PaintItem *> found;
    for (QGraphicsItem *item : selectedItems()) {
        if (PaintItem *paintItem = paintItemOf(item))
            found.append(paintItem);
    }
    return found;
}

QList<QRectF> PaintScene::itemSceneRects() const
{
    QList<QRectF> rects;
    for (const PaintItem *item : paintItems()) {
        for (const QRectF &rect : item->sourceRects())
            rects.append(item->graphicsItem()->mapRectToScene(rect));
    }
    return rects;
}

void PaintScene::addPaintItem(PaintItem *item)
{
    if (!item || item->graphicsItem()->scene())
        return;
    finish();
    item->ensureConnected(this);
    addItem(item->graphicsItem());
    if (item->graphicsItem()->zValue() != 0) { // it comes back
        updateItemSource(item->graphicsItem());
        refreshSourcesOver(item);
    }
    if (item->shapeCode() == Shape::Number)
        m_numberCounter->addItem(static_cast<NumberPaintItem *>(item));
}

void PaintScene::removePaintItem(PaintItem *item)
{
    if (!item)
        return;
    if (item->shapeCode() == Shape::Number)
        m_numberCounter->removeItem(static_cast<NumberPaintItem *>(item));
    if (item == m_hoverItem)
        clearHoverItem();
    if (item == m_currentItem) {
        assignCurrentItem(nullptr);
        checkUndoRedoAvailability();
    }
    refreshSourcesOver(item);
    if (item->graphicsItem()->scene())
        removeItem(item->graphicsItem());
}

// Not step by step: numbers would close the gap behind each other, and mosaics show what has gone.
void PaintScene::clearPaintItems()
{
    finish();
    clearHoverItem();
    for (int i = 0; i < m_undoStack->count(); ++i) {
        const auto *command = static_cast<const PaintCommand *>(m_undoStack->command(i));
        for (PaintItem *item : command->items()) {
            if (item && item->graphicsItem()->scene())
                removeItem(item->graphicsItem());
        }
    }
    update();
    m_numberCounter->reset();
    changeStack([this] { m_undoStack->clear(); });
    copyBuffer.pasteOffsets.remove(this);
}

bool PaintScene::deleteSelected()
{
    if (m_executing)
        return false;
    if (isCurrentItemSelected())
        m_currentItem->takeSnapshot(); // what was changed last, even in a drag, can be undone by itself
    if (m_currentItem && !m_currentItem->isValid()) {
        finish(); // there is nothing to delete
        return true;
    }
    auto command = std::make_unique<DeleteCommand>(this);
    if (command->isObsolete())
        return false;
    m_undoStack->push(command.release());
    return true;
}

void PaintScene::deleteAll()
{
    if (m_executing)
        return;
    finish();
    if (paintItems().isEmpty())
        return;
    const int shown = m_undoStack->index();
    redoAll(); // or a new step would drop for good what had been undone
    finish();
    auto command = std::make_unique<DeleteCommand>(this, paintItems());
    command->redoneBefore = m_undoStack->index() - shown;
    if (!command->isObsolete())
        m_undoStack->push(command.release());
}

// Order and sources

void PaintScene::updateZValue(PaintItem *item) { updateZValue(item, -1); }

double PaintScene::takeFormerZ(const PaintItem *item)
{
    const double z = item->graphicsItem()->zValue();
    return item == m_currentItem ? std::exchange(m_formerZ, z) : z;
}

void PaintScene::putBack(PaintItem *item, double zValue)
{
    updateZValue(item, zValue);
    if (item == m_currentItem)
        m_formerZ = zValue;
}

// Undoing may have put it back below others, where its changes wouldn't be seen.
void PaintScene::raiseCurrentItem()
{
    constexpr double highest = std::numeric_limits<double>::max();
    if (m_currentItem && std::nextafter(m_currentItem->graphicsItem()->zValue(), highest) < m_nextZ)
        updateZValue(m_currentItem);
}

// It has been picked, but not changed. That is no step, and so those around it have to leave the item where it is.
void PaintScene::keepRaised(PaintItem *item)
{
    const double z = item->graphicsItem()->zValue();
    const auto command = [this](int i) {
        return static_cast<PaintCommand *>(const_cast<QUndoCommand *>(m_undoStack->command(i)));
    };
    int i = m_undoStack->index();
    while (--i >= 0 && !command(i)->setPlace(item, z)) {
    }
    i = m_undoStack->index();
    while (i < m_undoStack->count() && !command(i)->setFormerPlace(item, z))
        ++i;
}

void PaintScene::updateZValue(PaintItem *item, double zValue)
{
    if (!item)
        return;
    QGraphicsItem *graphicsItem = item->graphicsItem();
    const double z = zValue < 0 ? m_nextZ : zValue;
    const double former = graphicsItem->zValue();
    graphicsItem->setZValue(z);
    if (z >= m_nextZ)
        m_nextZ = std::nextafter(z, std::numeric_limits<double>::max());
    if (former != 0 && z != former)
        refreshSources({changeOf(item, qMin(former, z))}); // they show the place without it, or with it again
}

PaintScene::Change PaintScene::changeOf(const PaintItem *item, double z)
{
    const bool isForAll = item->shapeCode() == Shape::Mosaic; // which hides from all lenses
    return {item->graphicsItem()->sceneBoundingRect(), isForAll ? 0 : z};
}

QList<QGraphicsItem *> PaintScene::itemsWithEffect() const
{
    QList<QGraphicsItem *> found = items();
    found.removeIf([](QGraphicsItem *item) {
        const PaintItem *paintItem = paintItemOf(item);
        return !paintItem || !shapeHasEffect(paintItem->shapeCode());
    });
    std::stable_sort(found.begin(), found.end(),
                     [](const QGraphicsItem *a, const QGraphicsItem *b) { return a->zValue() < b->zValue(); });
    return found;
}

// Mosaics and lenses take a new picture when what they show has changed, and so do those that show them in turn.
void PaintScene::refreshSources(QList<Change> changes)
{
    if (m_loading)
        return; // all of them are new
    for (QGraphicsItem *effect : itemsWithEffect()) {
        const auto *mosaic = dynamic_cast<const MosaicPaintItem *>(effect);
        const double reach = mosaic ? mosaic->reach() : 0;
        const QRectF area = effect->sceneBoundingRect();
        const QRectF shown = area.adjusted(-reach, -reach, reach, reach);
        const double z = effect->zValue();
        if (std::none_of(changes.cbegin(), changes.cend(),
                         [&](const Change &change) { return z >= change.z && shown.intersects(change.area); }))
            continue;
        updateItemSource(effect);
        changes.append({area, z});
    }
}

void PaintScene::refreshSourcesOver(const PaintItem *item)
{
    if (item->graphicsItem()->scene() == this)
        refreshSources({changeOf(item, item->graphicsItem()->zValue())});
}

void PaintScene::updateItemSource(QGraphicsItem *item)
{
    if (PaintItem *paintItem = paintItemOf(item))
        paintItem->invalidateSource();
}

void PaintScene::updateItemsSources()
{
    for (QGraphicsItem *item : items())
        updateItemSource(item);
}

void PaintScene::refreshSourcesOverNumbers()
{
    if (itemsWithEffect().isEmpty())
        return;
    QList<Change> changes;
    for (const PaintItem *item : paintItems()) {
        if (item->shapeCode() == Shape::Number)
            changes.append(changeOf(item, item->graphicsItem()->zValue()));
    }
    refreshSources(changes);
}

void PaintScene::refreshSourcesIn(const QRectF &sceneRect)
{
    for (QGraphicsItem *item : items(sceneRect, Qt::IntersectsItemBoundingRect))
        updateItemSource(item);
}

// Copy and paste

bool PaintScene::copySelected()
{
    if (!m_currentItem || !m_currentItem->isValid())
        return false;
    const QGraphicsItem *item = m_currentItem->graphicsItem();
    copyBuffer.pasteOffsets = {{this, QPointF()}};
    copyBuffer.center = item->mapToScene(item->boundingRect().center());
    copyBuffer.groupId = m_currentItem->shapeCode() == Shape::Number ? m_numberCounter->currentGroupId() : -1;
    copyBuffer.itemData = writePaintItems({m_currentItem});
    return true;
}

bool PaintScene::paste()
{
    if (m_executing || copyBuffer.itemData.isNull())
        return false;
    finish();
    if (copyBuffer.groupId >= 0)
        m_numberCounter->setCurrentGroupId(copyBuffer.groupId);

    // Beside the copied item and the pastes before, or in the middle of another scene.
    const auto former = copyBuffer.pasteOffsets.constFind(this);
    QPointF offset;
    if (former != copyBuffer.pasteOffsets.cend()) {
        const int step = qRound(12 * uiScale);
        offset = *former + QPointF(step, step);
    } else {
        offset = m_view->paintAreaInScene().center() - copyBuffer.center;
    }
    copyBuffer.pasteOffsets[this] = offset;

    auto command = std::make_unique<AddCommand>(this, copyBuffer.itemData, offset);
    if (command->isObsolete())
        return false;
    m_undoStack->push(command.release());
    if (m_currentItem)
        m_currentItem->takeSnapshot(); // so that the first change to the copy can be undone
    return true;
}

// Numbered markers

void PaintScene::onItemPlusClicked() { pushNumberAdjustment(NumberAdjustCommand::Plus); }

void PaintScene::onItemMinusClicked() { pushNumberAdjustment(NumberAdjustCommand::Minus); }

void PaintScene::onItemRestartClicked() { pushNumberAdjustment(NumberAdjustCommand::Restart); }

void PaintScene::pushNumberAdjustment(int kind)
{
    if (!m_currentItem || m_executing || m_currentItem->shapeCode() != Shape::Number)
        return;
    const int start = m_numberCounter->groupStart(m_numberCounter->effectiveGroupId());
    m_undoStack->push(new NumberAdjustCommand(this, m_currentItem, kind, start));
}

void PaintScene::syncPaintBarWithNumberGroup(int groupId)
{
    if (!toolBox() || currentTool() != Shape::Number)
        return;
    if (const NumberPaintItem *marker = m_numberCounter->representativeItem(groupId))
        toolBox()->syncParamsFromItem(marker);
}

void PaintScene::addQuickRectItem(const QRect &rect, int requestId)
{
    if (requestId != quickRectRequest || m_currentItem)
        return;
    const QRectF area = m_view->paintAreaInScene();
    QRectF box = QRectF(rect).intersected(area);
    if (box.width() <= 1 || box.height() <= 1)
        box = area;

    auto command = std::make_unique<AddCommand>(this, box.topLeft());
    if (command->isObsolete())
        return;
    m_undoStack->push(command.release());
    if (auto *item = dynamic_cast<SimplePaintItem *>(m_currentItem)) {
        const double pixel = 1 / appDevicePixelRatio;
        item->extendTo(box.bottomRight() - QPointF(pixel, pixel));
        item->finishEditing();
        selectCurrentItem(true);
    }
}

// Background and pointer

void PaintScene::resetViewCache() { m_view->resetCachedContent(); }

void PaintScene::setBackgroundImage(const QImage &image, bool clearItems)
{
    m_background = image;
    if (clearItems)
        clearPaintItems();
    else
        updateItemsSources();
    resetViewCache();
    m_view->setViewRectOutdated();
    emit backgroundChanged(m_background);
}

void PaintScene::setBackgroundPixmap(const QPixmap &pixmap, bool clearItems)
{
    setBackgroundImage(pixmap.toImage(), clearItems);
}

void PaintScene::setCursorImage(const CursorImage &image)
{
    m_cursorImage = image;
    refreshSourcesIn(m_cursorImage.target);
    resetViewCache();
    update();
}

void PaintScene::setCursorLayerVisible(bool show)
{
    m_showCursorLayer = show;
    refreshSourcesIn(m_cursorImage.target);
    resetViewCache();
    update();
}
