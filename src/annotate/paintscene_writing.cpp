#include "annotate/paintcommand.h"
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"

// Texts that are being written

bool PaintScene::isWriting() const { return isCurrentItemSelected() && m_currentItem->shapeCode() == Shape::Text; }

void PaintScene::endComposition()
{
    if (isWriting())
        static_cast<TextPaintItem *>(m_currentItem)->endComposition();
}

void PaintScene::openTextBox(TextPaintItem *box)
{
    addPaintItem(box);
    updateZValue(box); // also while steps are undone
    m_emptyBox = box;
    setCurrentItem(box);
    box->setCaretPaused(false);
}

void PaintScene::closeTextBox()
{
    auto *box = static_cast<TextPaintItem *>(std::exchange(m_emptyBox, nullptr));
    removePaintItem(box);
    box->setParent(this);
    box->deleteLater(); // it may be handling the key or click that closes it
}

// Whoever writes goes on writing, whatever is undone or redone: else the next letters would choose tools, and Esc would
// end the capture.
void PaintScene::keepWriting(const std::function<void()> &change)
{
    changeStack([&] {
        PaintItem *text = isWriting() ? m_currentItem : nullptr;
        const QByteArray box = text ? writePaintItems({text}) : QByteArray();
        change();
        if (!text || isWriting())
            return;
        if (text->graphicsItem()->scene()) {
            setCurrentItem(text);
        } else if (auto *next = static_cast<TextPaintItem *>(readPaintItems(box).value(0))) {
            next->setPlainText({});
            openTextBox(next);
        }
    });
}
