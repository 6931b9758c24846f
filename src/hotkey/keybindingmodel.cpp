#include "hotkey/keybindingmodel.h"

#include "utils/system/inputhelpers.h"
#include "utils/text/texthelpers.h"

#include <QFont>

void TwoColumnsModel::appendRow(const QString &first, const QString &second)
{
    const int row = int(m_rows.size());
    beginInsertRows({}, row, row);
    m_rows.append({first, second});
    endInsertRows();
}

int TwoColumnsModel::rowCount(const QModelIndex &) const { return int(m_rows.size()); }

int TwoColumnsModel::columnCount(const QModelIndex &) const { return 2; }

QVariant TwoColumnsModel::data(const QModelIndex &index, int role) const
{
    if (!index.isValid() || (role != Qt::DisplayRole && role != Qt::EditRole))
        return {};
    const auto &[first, second] = m_rows.at(index.row());
    return index.column() == 0 ? first : second;
}

KeybindingModel::KeybindingModel(QObject *parent) : TwoColumnsModel(parent)
{
    const QString arrows = QStringLiteral("← ↑ → ↓");
    const QString drag = tr("Left drag");
    const QString wheel = tr("Mouse wheel");

    appendRow(tr("Choose an area"), {});
    appendRow(localizedKeys("Ctrl + %1").arg(drag), tr("Choose it from its center"));
    appendRow(localizedKeys("Shift + %1").arg(drag), tr("Choose a square"));
    appendRow(QStringLiteral("1 / 2 / %1").arg(wheel), tr("Choose a smaller or larger element"));
    appendRow(QStringLiteral("Tab"), tr("Detect windows or their elements"));
    if (isX11Session())
        appendRow(QStringLiteral("W A S D"), tr("Move the pointer by one pixel"));
    appendRow(localizedKeys("Ctrl + A"), tr("Choose the screen, then all screens"));
    appendRow(QStringLiteral("R"), QStringLiteral("%1\n%2").arg(tr("Choose the area of the last snip"),
                                                                tr("With Shift: back to a newer one")));
    appendRow(QStringLiteral(", / ."), tr("Show an older or newer snip"));
    appendRow(localizedKeys("Shift"), tr("Show the color in another format"));
    appendRow(QStringLiteral("C"), tr("Copy the color under the pointer"));
    appendRow(localizedKeys("Alt"), tr("Show or hide guide lines"));
    appendRow(localizedKeys("Esc"), tr("Quit snipping"));

    appendRow(tr("Change the area"), {});
    appendRow(arrows, tr("Move it by one pixel"));
    appendRow(localizedKeys("Ctrl + ") + arrows, tr("Enlarge it by one pixel"));
    appendRow(localizedKeys("Shift + ") + arrows, tr("Shrink it by one pixel"));
    appendRow(QStringLiteral("U"), tr("Round its corners"));
    appendRow(QStringLiteral("F5"), tr("Take the screenshot again"));

    appendRow(tr("Annotate"), {});
    appendRow(localizedKeys("Space"), tr("Show or hide the toolbar"));
    appendRow(localizedKeys("Ctrl + 1 … 9"), tr("Choose a tool"));
    appendRow(QStringLiteral("[ / ]"), tr("Draw thinner or thicker lines"));
    appendRow(localizedKeys("Del"), tr("Delete what is selected"));
    appendRow(localizedKeys("Ctrl + Z"), tr("Undo"));

    appendRow(tr("Output"), {});
    appendRow(localizedKeys("Ctrl + C"), tr("Copy"));
    appendRow(localizedKeys("Ctrl + S"), tr("Save"));
    appendRow(localizedKeys("Ctrl + Shift + S"), tr("Quick save"));
    appendRow(localizedKeys("Ctrl + T"), tr("Pin to the screen"));
    appendRow(localizedKeys("Ctrl + Shift + T"), tr("Copy the text in the image"));
    appendRow(localizedKeys("Ctrl + P"), tr("Print"));

    appendRow(tr("Pinned images"), {});
    appendRow(QStringLiteral("+ / - / %1").arg(wheel), tr("Zoom"));
    appendRow(localizedKeys("Ctrl + %1").arg(wheel), tr("Change the opacity"));
    appendRow(QStringLiteral("1"), tr("Rotate to the left"));
    appendRow(QStringLiteral("2"), tr("Rotate to the right"));
    appendRow(QStringLiteral("3"), tr("Mirror horizontally"));
    appendRow(QStringLiteral("4"), tr("Mirror vertically"));
    appendRow(QStringLiteral("5"), tr("Grayscale"));
    appendRow(QStringLiteral("6"), tr("Inverted colors"));
    appendRow(localizedKeys("Ctrl + A"), tr("Select all images"));
    appendRow(localizedKeys("Ctrl + W"), tr("Close"));
    appendRow(localizedKeys("Shift + Esc"), tr("Destroy"));
}

QVariant KeybindingModel::data(const QModelIndex &index, int role) const
{
    if (index.column() == 0 && (role == Qt::FontRole || role == Qt::TextAlignmentRole)) {
        const bool isHeading = m_rows.at(index.row()).second.isEmpty();
        if (role == Qt::TextAlignmentRole)
            return int((isHeading ? Qt::AlignLeft : Qt::AlignHCenter) | Qt::AlignVCenter);
        if (!isHeading)
            return {};
        QFont bold;
        bold.setBold(true);
        return bold;
    }
    return TwoColumnsModel::data(index, role);
}
