#include "hotkey/shortcutedit.h"

#include "hotkey/globalshortcut.h"
#include "platform/x11/resolvedkey.h"
#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/widgets/tiplabel.h"
#include "ui/windows/widgethelpers.h"

#include <QCoreApplication>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>

namespace {

constexpr int statusDuration = 2500;
constexpr Qt::KeyboardModifiers recordedModifiers =
    Qt::ShiftModifier | Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier;
const QString combinationSeparator = ", ";

// What the base class shows in an empty field, in words of this program
[[maybe_unused]] constexpr const char *emptyFieldText = QT_TRANSLATE_NOOP("QKeySequenceEdit", "Press shortcut");

QEvent::Type updateIconEvent()
{
    static const int type = QEvent::registerEventType();
    return QEvent::Type(type);
}

QString statusText(const GlobalShortcut &hotkey)
{
    if (hotkey.isPaused() && !hotkey.wantedShortcut().isEmpty())
        return ShortcutEdit::tr("The shortcut is switched off at the moment.");
    switch (hotkey.result()) {
    case TooSimple:
        return ShortcutEdit::tr("The shortcut is too simple and would not be registered.");
    case InUse:
        return ShortcutEdit::tr("The shortcut is already in use.");
    case GrabFailed:
        return ShortcutEdit::tr("The shortcut has already been registered by another program.");
    case Unrecognized:
        return ShortcutEdit::tr("The shortcut cannot be recognized.");
    default:
        return QString();
    }
}

// X reports Alt+Print under the name of another key.
bool isPrintKey(const QKeySequence &sequence)
{
    return sequence.toString(QKeySequence::PortableText) == QLatin1String("Alt+SysReq");
}

bool isModifier(int key)
{
    return key == Qt::Key_Shift || key == Qt::Key_Control || key == Qt::Key_Alt || key == Qt::Key_Meta;
}

// Dead keys, for one, have no name to show and to store.
bool hasName(int key) { return QKeySequence(key).toString(QKeySequence::PortableText).isValidUtf16(); }

} // namespace

ShortcutEdit::ShortcutEdit(QWidget *parent) : QKeySequenceEdit(parent), m_iconLabel(new QLabel(this))
{
    if (Themer *themer = Themer::instance())
        connect(themer, &Themer::updateLanguage, this, &ShortcutEdit::retranslateUi);
    adoptLineEdit();
}

ShortcutEdit::~ShortcutEdit()
{
    if (hasFocus())
        GlobalShortcut::lendKeysToEditor(false);
}

// Puts the status icon beside the line edit of the base class.
void ShortcutEdit::adoptLineEdit()
{
    const QLayoutItem *item = layout() ? layout()->itemAt(0) : nullptr;
    m_lineEdit = item ? qobject_cast<QLineEdit *>(item->widget()) : nullptr;
    if (!m_lineEdit)
        return;
    delete layout();
    disconnect(m_lineEdit, &QLineEdit::textChanged, nullptr, nullptr); // the base class would hide who cleared it
    m_lineEdit->setAlignment(Qt::AlignCenter);
    m_lineEdit->setContextMenuPolicy(Qt::NoContextMenu);
    m_lineEdit->setClearButtonEnabled(true);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(m_lineEdit);
    row->addWidget(m_iconLabel);
    connect(m_lineEdit, &QLineEdit::textChanged, this, &ShortcutEdit::onTextChanged);
    updateIcon();
}

void ShortcutEdit::share(const std::shared_ptr<GlobalShortcut> &hotkey)
{
    if (m_hotkey)
        m_hotkey->disconnect(this);
    m_hotkey = hotkey;
    if (hotkey)
        connect(hotkey.get(), &GlobalShortcut::changed, this, &ShortcutEdit::followHotkey);
    followHotkey();
}

void ShortcutEdit::followHotkey()
{
    if (m_hotkey)
        setKeySequence(m_hotkey->wantedShortcut());
    m_iconLabel->setToolTip(m_hotkey ? statusText(*m_hotkey) : QString());
    updateIconLater();
}

void ShortcutEdit::setStatus(bool isAccepted, const QString &text)
{
    m_iconLabel->setToolTip(text);
    updateIcon(isAccepted);
}

QString ShortcutEdit::text() const { return m_lineEdit ? m_lineEdit->text() : QString(); }

void ShortcutEdit::showStatus()
{
    const QString status = m_iconLabel->toolTip();
    if (status.isEmpty()) {
        TipLabel::showText({}, {}, m_iconLabel, 1000);
        return;
    }
    const int gap = scaled(2);
    TipLabel::showText(m_iconLabel->mapToGlobal(QPoint(gap, m_iconLabel->height() + gap)), status, m_iconLabel,
                       statusDuration);
}

void ShortcutEdit::updateIcon() { updateIcon(m_hotkey && m_hotkey->isBound()); }

void ShortcutEdit::updateIcon(bool registered)
{
    if (registered)
        showVerdict(m_iconLabel, true);
    else if (text().isEmpty())
        setLabelIcon(m_iconLabel, icons::blank());
    else if (m_hotkey && m_hotkey->isPaused())
        setLabelIcon(m_iconLabel, icons::forbidden(0, Qt::darkGray));
    else
        showVerdict(m_iconLabel, false);
}

// Several changes in a row lead to one update.
void ShortcutEdit::updateIconLater()
{
    QCoreApplication::removePostedEvents(this, updateIconEvent());
    QCoreApplication::postEvent(this, new QEvent(updateIconEvent()));
}

void ShortcutEdit::retranslateUi()
{
    if (m_hotkey)
        followHotkey();
    else
        setKeySequence(keySequence()); // the same in other words
}

bool ShortcutEdit::event(QEvent *event)
{
    if (event->type() == QEvent::FocusIn) {
        GlobalShortcut::lendKeysToEditor(true);
    } else if (event->type() == QEvent::FocusOut) {
        GlobalShortcut::lendKeysToEditor(false);
        if (m_lineEdit)
            m_lineEdit->deselect();
    } else if (event->type() == updateIconEvent()) {
        updateIcon();
        event->accept();
    }
    return QKeySequenceEdit::event(event);
}

void ShortcutEdit::keyPressEvent(QKeyEvent *event)
{
    const int key = typedKey(event);
    if (key == 0 || isModifier(key) || !hasName(key))
        return;
    // Those of the event: the keys may be up again by now.
    const Qt::KeyboardModifiers modifiers = event->modifiers() & recordedModifiers;
    if (key == Qt::Key_Escape && !modifiers) {
        clearFocus();
        return;
    }
    const QKeySequence former = keySequence();
    QKeyEvent named(event->type(), key, event->modifiers(), event->nativeScanCode(), event->nativeVirtualKey(),
                    event->nativeModifiers(), event->text(), event->isAutoRepeat(), ushort(event->count()));
    QKeySequenceEdit::keyPressEvent(&named);
    event->setAccepted(named.isAccepted());

    QKeySequence sequence;
    int code = 0;
    if (key != Qt::Key_Backspace || modifiers) {
        if (keySequence().isEmpty()) {
            setKeySequence(former); // nothing was recorded
            return;
        }
        sequence = QKeySequence(keySequence()[0]);
        if (isPrintKey(sequence))
            sequence = QKeySequence(int(modifiers) | Qt::Key_Print);
        else
            code = int(modifiers) | int(event->nativeScanCode());
    }

    nativeCode = code;
    setKeySequence(sequence);
    emit keySequenceChangedByInput(sequence);
    if (keySequence() == sequence) // else a receiver has put its own form there, and the change is known
        emit keySequenceChanged(sequence);
    nativeCode = 0;
    if (m_iconLabel->isVisible())
        showStatus();
}

void ShortcutEdit::onTextChanged(const QString &text)
{
    if (text.isEmpty()) {
        if (keySequence().isEmpty())
            return; // not the clear button
        nativeCode = 0;
        clear();
        emit keySequenceChangedByInput({});
        return;
    }
    // A second combination only holds the code of the key.
    const QSignalBlocker blocker(m_lineEdit);
    m_lineEdit->setText(text.left(text.indexOf(combinationSeparator)));
}
