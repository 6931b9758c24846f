#pragma once

#include "annotate/paintitem.h"

#include <QHash>
#include <QUndoCommand>

// The items of a saved history in the order in which its commands created them.
// Commands and the selection name items by their position in it.
class PaintItemTable
{
public:
    void append(PaintItem *item);
    int indexOf(PaintItem *item) const { return m_positions.value(item, -1); }
    PaintItem *at(int position) const { return m_items.value(position, nullptr); }
    int size() const { return int(m_items.size()); }

private:
    QList<PaintItem *> m_items;
    QHash<PaintItem *, int> m_positions;
};

// A change to the annotations of a scene that can be undone and saved.
class PaintCommand : public QUndoCommand
{
public:
    // Codes of the saved history. Obsolete is never written.
    enum Type : int { Add = 0, Delete = 1, Modify = 2, Obsolete = 3, NumberAdjust = 4 };

    PaintCommand(PaintScene *scene, const QList<PaintItem *> &items);

    int id() const override { return type(); }
    virtual int type() const = 0;
    virtual void save(QDataStream &stream, PaintItemTable &table) const = 0;
    virtual void load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table) = 0;

    const QList<PaintItem *> &items() const { return m_items; }
    // For an item that has been raised without a step. False when the command doesn't place it.
    bool setPlace(PaintItem *item, double zValue);
    bool setFormerPlace(PaintItem *item, double zValue);

protected:
    void saveItems(QDataStream &stream, const PaintItemTable &table) const;
    void loadItems(QDataStream &stream, const PaintItemTable &table);

    // Where the items lie in the stack, before and after the command. A record doesn't hold it: the items of a
    // loaded command stay where they are.
    void keepPlaces();
    void restorePlaces(const QList<double> &places);

    QList<double> m_formerPlaces;
    QList<double> m_places;
    QList<PaintItem *> m_items;
    PaintScene *m_scene;
};

// Owns its items while they are in no scene.
class AddCommand : public PaintCommand
{
public:
    AddCommand(PaintScene *scene, const QPointF &scenePos); // a new item of the current tool
    AddCommand(PaintScene *scene, const QByteArray &itemBytes, const QPointF &offset);
    AddCommand(PaintScene *scene, PaintItem *item);
    explicit AddCommand(PaintScene *scene); // to be loaded
    ~AddCommand() override;

    int type() const override { return Add; }
    void undo() override;
    void redo() override;
    void save(QDataStream &stream, PaintItemTable &table) const override;
    void load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table) override;

private:
    int m_groupId = -1; // the group of numbers that was current
};

class DeleteCommand : public PaintCommand
{
public:
    explicit DeleteCommand(PaintScene *scene); // deletes what is selected
    DeleteCommand(PaintScene *scene, const QList<PaintItem *> &items);

    int type() const override { return Delete; }
    void undo() override;
    void redo() override;
    void save(QDataStream &stream, PaintItemTable &table) const override;
    void load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table) override;

    int redoneBefore = 0; // steps that only kept their place by it, and are undone with it. Not in a record
};

// Items that went from their state before the stored one to the stored one.
class ModifyCommand : public PaintCommand
{
public:
    ModifyCommand(PaintScene *scene, const QList<PaintItem *> &items, const QList<int> &stateIndexes);

    int type() const override { return Modify; }
    void undo() override;
    void redo() override;
    void save(QDataStream &stream, PaintItemTable &table) const override;
    void load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table) override;

private:
    bool isConsistent() const;
    bool restoreStates(int offset);

    QList<int> m_stateIndexes;
};

// Pushed to drop what could be redone, and then dropped itself.
class ObsoleteCommand : public PaintCommand
{
public:
    ObsoleteCommand();

    int type() const override { return Obsolete; }
    void save(QDataStream &, PaintItemTable &) const override {}
    void load(PaintScene *, QDataStream &, int, PaintItemTable &) override {}
};

// The plus, minus and restart buttons of a numbered marker.
class NumberAdjustCommand : public PaintCommand
{
public:
    enum Kind : int { Invalid = 0, Plus = 1, Minus = 2, Restart = 3 };

    NumberAdjustCommand(PaintScene *scene, PaintItem *item, int kind, int start);

    int type() const override { return NumberAdjust; }
    void undo() override;
    void redo() override;
    void save(QDataStream &stream, PaintItemTable &table) const override;
    void load(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table) override;

private:
    bool isConsistent() const;

    int m_kind = Invalid;
    int m_start = 1;
    int m_oldGroup = 0;
    int m_newGroup = 0;
    bool m_isEffective = false; // numbers end at the ends of their group
};

void writePaintCommand(const PaintCommand *command, QDataStream &stream, PaintItemTable &table);
// Null for an unknown type and for a command that would do nothing.
PaintCommand *readPaintCommand(PaintScene *scene, QDataStream &stream, int version, PaintItemTable &table);
