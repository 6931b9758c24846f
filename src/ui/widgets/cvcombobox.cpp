#include "ui/widgets/cvcombobox.h"

#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "ui/widgets/barcomboboxstyle.h"
#include "utils/system/inputhelpers.h"

#include <QCoreApplication>
#include <QFontDatabase>
#include <QFontInfo>
#include <QLineEdit>
#include <QListView>
#include <QMouseEvent>
#include <QPointer>
#include <QPointingDevice>
#include <QStringListModel>
#include <QStyleOptionComboBox>
#include <QStylePainter>
#include <QStyledItemDelegate>

CvComboBox::CvComboBox(QWidget *parent) : QComboBox(parent), m_dpiScale(uiScale)
{
    setContextMenuPolicy(Qt::NoContextMenu);
    setFocusPolicy(Qt::NoFocus);
}

namespace {

// The entries of the list, flat and with some air.
class ListItemDelegate : public QStyledItemDelegate
{
public:
    explicit ListItemDelegate(CvComboBox *box) : QStyledItemDelegate(box), m_box(box) {}

    void paint(QPainter *painter, const QStyleOptionViewItem &option, const QModelIndex &index) const override
    {
        QStyleOptionViewItem item = option;
        initStyleOption(&item, index);
        const bool isSelected = item.state & QStyle::State_Selected;
        if (isSelected)
            painter->fillRect(item.rect, Themer::highlightColor());
        QRect contents = item.rect.adjusted(scaledGap(), 0, -scaledGap(), 0);
        if (!item.icon.isNull()) {
            const QRect icon(contents.topLeft(), QSize(item.decorationSize.width(), contents.height()));
            item.icon.paint(painter, icon, Qt::AlignCenter, isSelected ? QIcon::Selected : QIcon::Normal);
            contents.setLeft(icon.right() + 1 + scaledGap());
        }
        painter->setFont(item.font);
        painter->setPen(isSelected ? Themer::checkedIconColor() : item.palette.color(QPalette::Text));
        painter->drawText(contents, Qt::AlignVCenter | Qt::TextSingleLine, item.text);
    }

    QSize sizeHint(const QStyleOptionViewItem &option, const QModelIndex &index) const override
    {
        return QStyledItemDelegate::sizeHint(option, index) + QSize(scaledGap(), scaledGap());
    }

private:
    int scaledGap() const { return qRound(4 * m_box->dpiScale()); }

    const CvComboBox *m_box;
};

} // namespace

// One style serves all boxes. It outlives them, so that a box can go while its list is open.
void CvComboBox::useAlignedStyle()
{
    static QPointer<BarComboBoxStyle> style;
    if (!style) {
        style = new BarComboBoxStyle;
        style->setParent(QCoreApplication::instance());
    }
    setStyle(style);
    setAttribute(Qt::WA_Hover);
}

void CvComboBox::setDpiScale(double scale)
{
    if (m_dpiScale == scale)
        return;
    m_dpiScale = scale;
    QEvent change(QEvent::StyleChange); // measures the box anew
    changeEvent(&change);
}

void CvComboBox::setEditReadOnly(bool readOnly)
{
    if (!isEditable())
        return;
    for (QLineEdit *edit : findChildren<QLineEdit *>()) {
        edit->setAttribute(Qt::WA_TransparentForMouseEvents, readOnly);
        edit->setReadOnly(readOnly);
        edit->setFocusPolicy(Qt::NoFocus);
    }
    m_editReadOnly = readOnly;
}

int CvComboBox::findNearest(const QString &text) const
{
    const int exact = findText(text, Qt::MatchExactly | Qt::MatchCaseSensitive);
    if (exact >= 0)
        return exact;
    bool isNumber = false;
    const float value = text.toFloat(&isNumber);
    if (!isNumber)
        return -1;
    int nearest = -1;
    for (int i = 0; i < count(); ++i) {
        const float item = itemText(i).toFloat(&isNumber);
        if (!isNumber || item > value)
            break;
        nearest = i;
    }
    return nearest;
}

void CvComboBox::setCurrentText(const QString &text)
{
    if (!isEditable() || currentText() == text)
        return;
    if (const int nearest = findNearest(text); nearest >= 0) {
        const QSignalBlocker blocker(this);
        setCurrentIndex(nearest);
    }
    setEditText(text);
}

bool CvComboBox::event(QEvent *event)
{
    if (event->type() == QEvent::MouseButtonPress && isEditable() && m_editReadOnly)
        return pressArrow(static_cast<QMouseEvent *>(event));
    return QComboBox::event(event);
}

// The whole box opens the list, as if it were not editable.
bool CvComboBox::pressArrow(const QMouseEvent *event)
{
    QStyleOptionComboBox option;
    initStyleOption(&option);
    const QRect arrow = style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxArrow, this);
    QMouseEvent press(event->type(), arrow.center(), event->scenePosition(), event->globalPosition(), event->button(),
                      event->buttons(), event->modifiers(), event->pointingDevice());
    return QComboBox::event(&press);
}

void CvComboBox::updatePopupWidth()
{
    auto *list = qobject_cast<QListView *>(view());
    if (!list)
        return;
    const QMargins margins = list->contentsMargins();
    int width = list->sizeHintForColumn(0) + margins.left() + margins.right();
    if (count() > maxVisibleItems())
        width += style()->pixelMetric(QStyle::PM_ScrollBarExtent, nullptr, list);
    list->window()->setFixedWidth(popupWidth > 0 ? popupWidth : qMax(sizeHint().width(), width));
}

void CvComboBox::showPopup()
{
    QStyleOptionComboBox option;
    initStyleOption(&option);
    if (!style()->styleHint(QStyle::SH_ComboBox_Popup, &option, this))
        view()->setVerticalScrollBarPolicy(Qt::ScrollBarAsNeeded); // the style may be younger than the view
    if (!dynamic_cast<ListItemDelegate *>(itemDelegate()))
        setItemDelegate(new ListItemDelegate(this));
    updatePopupWidth();
    QComboBox::showPopup();
    auto *list = qobject_cast<QListView *>(view());
    if (isEditable()) {
        const int row = findText(currentText(), Qt::MatchExactly | Qt::MatchCaseSensitive);
        if (row >= 0)
            view()->selectionModel()->setCurrentIndex(model()->index(row, modelColumn(), rootModelIndex()),
                                                      QItemSelectionModel::ClearAndSelect);
    }
    if (list && !popupOffset.isNull())
        list->window()->move(list->window()->pos() + popupOffset);
}

// A click into the list doesn't tell the box that the pointer has left it.
void CvComboBox::hidePopup()
{
    QComboBox::hidePopup();
    if (rect().contains(mapFromGlobal(QCursor::pos())))
        return;
    setAttribute(Qt::WA_UnderMouse, false);
    update();
}

void CvComboBox::wheelEvent(QWheelEvent *event)
{
    const int step = wheelStepFromEvent(m_wheelAccumulator, event);
    event->accept();
    if (step == 0)
        return;
    const bool isBetweenItems = isEditable() && findText(currentText(), Qt::MatchExactly | Qt::MatchCaseSensitive) < 0;
    if (isBetweenItems && (invertWheel ? -step : step) > 0) {
        if (currentIndex() >= 0)
            setCurrentIndex(currentIndex()); // shows its text again
        return;
    }
    if (!invertWheel) {
        QComboBox::wheelEvent(event);
        return;
    }
    QWheelEvent inverted(event->position(), event->globalPosition(), -event->pixelDelta(), -event->angleDelta(),
                         Qt::NoButton, Qt::NoModifier, event->phase(), event->inverted(), Qt::MouseEventNotSynthesized,
                         QPointingDevice::primaryPointingDevice());
    QComboBox::wheelEvent(&inverted);
}

void CvComboBox::paintEvent(QPaintEvent *)
{
    QStylePainter painter(this);
    painter.setPen(palette().color(QPalette::Text));
    QStyleOptionComboBox option;
    initStyleOption(&option);
    option.state &= ~QStyle::State_HasFocus;
    painter.drawComplexControl(QStyle::CC_ComboBox, option);
    painter.drawControl(QStyle::CE_ComboBoxLabel, option);
}

namespace {

// Hundreds of families on some systems, and every toolbar offers them.
QStringListModel *fontFamilies()
{
    static QPointer<QStringListModel> families;
    if (!families)
        families = new QStringListModel(QFontDatabase::families(), QCoreApplication::instance());
    return families;
}

} // namespace

CvFontComboBox::CvFontComboBox(QWidget *parent) : CvComboBox(parent) { setModel(fontFamilies()); }

void CvFontComboBox::setCurrentFont(const QFont &font) { QComboBox::setCurrentText(QFontInfo(font).family()); }
