#pragma once

#include <QAbstractTableModel>
#include <QList>

// Pairs of texts as the rows of a table.
class TwoColumnsModel : public QAbstractTableModel
{
    Q_OBJECT

public:
    using QAbstractTableModel::QAbstractTableModel;

    void appendRow(const QString &first, const QString &second);

    int rowCount(const QModelIndex &parent = {}) const override;
    int columnCount(const QModelIndex &parent = {}) const override;
    QVariant data(const QModelIndex &index, int role = Qt::DisplayRole) const override;

protected:
    QList<std::pair<QString, QString>> m_rows;
};

// The keys and gestures of the capture window and the pinned images. A row without a second text is a heading.
class KeybindingModel : public TwoColumnsModel
{
    Q_OBJECT

public:
    explicit KeybindingModel(QObject *parent = nullptr);

    QVariant data(const QModelIndex &index, int role = Qt::DisplayRole) const override;
};
