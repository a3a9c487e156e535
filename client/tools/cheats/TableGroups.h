/*
 * Declares menu groups whose rows are pointers to data rows. MenuGroupListGroup is given its rows
 * ready-made and can carry extra commands behind them, while the other groups read theirs from a
 * table through list() when first opened. MenuRows does the filtering and the clicks, asking key()
 * for the text to match and take() for what a tap does. The groups do not own the data, so it has
 * to outlive them.
 */
#pragma once

#include "client/tools/cheats/Menu.h"
#include "core/text/Format.h"

namespace game {

// Declarations are enough here, because the rows are only pointers; code that looks inside a row
// needs the full types.
class InfTowerSpawnInfo;
class ItemData;
class RewardData;
class SpawnInfoData;

// Rows of a table, by their ids, and some of its own behind them, which no filter hides.
template <class DataType>
class MenuGroupListGroup : public MenuRows<const DataType*> {
public:
    using Rows = std::vector<const DataType*>;

    // The rows go straight to the base class, which then counts them as listed and never calls
    // list().
    MenuGroupListGroup(MenuStack& stack, std::string name, Rows fullList,
                       std::function<void(const DataType&)> callback)
        : MenuRows<const DataType*>(stack, std::move(name), std::move(fullList)),
          callback_(std::move(callback)) {}
    void Add(std::string text, std::function<void()> action) {
        addItems_.emplace_back(std::move(text), std::move(action));
    }

    // With 5 rows left by the filter and 2 added ones the count is 7; index 5 is then addItems_[0]
    // and index 6 is addItems_[1].
    int32_t count() const override { return listed() + static_cast<int32_t>(addItems_.size()); }

protected:
    std::string key(const DataType* const& row) const override { return toText(row->GetId()); }
    // A group without a callback only shows its rows.
    void take(const DataType* const& row) override {
        if (callback_) callback_(*row);
    }
    std::string labelAt(int32_t idx) const override {
        return idx < listed() ? Base::labelAt(idx) : addItems_[idx - listed()].name;
    }
    void OnClick(int32_t idx) override {
        // The base class copies the row before it calls take(), so the callback may change the
        // filter.
        if (idx < listed()) return Base::OnClick(idx);
        addItems_[idx - listed()].choose();
    }

private:
    using Base = MenuRows<const DataType*>;
    // The call must name Base. A plain count() would reach the override above, which calls
    // listed() again without end.
    int32_t listed() const { return Base::count(); }

    const std::function<void(const DataType&)> callback_;
    // A MenuCommand has const members, so it can be copied but not assigned. The vector can grow,
    // but sorting it or erasing single elements would not compile.
    std::vector<MenuCommand> addItems_;
};

// Things, of which one gets more with chosen qualities.
class MenuGroupItems : public MenuRows<const ItemData*> {
public:
    using Criteria = std::function<bool(const ItemData&)>;
    MenuGroupItems(MenuStack& stack, std::string name, Criteria criteria)
        : MenuRows(stack, std::move(name)), criteria_(std::move(criteria)) {}

protected:
    std::vector<const ItemData*> list() const override;
    std::string key(const ItemData* const& row) const override;
    void take(const ItemData* const& row) override;

private:
    // Asked only while the table is being listed, at the first opening. What it would answer
    // differently later does not change the rows.
    const Criteria criteria_;
};

// A tap asks for a count and for the apply flag before anything is requested.
class MenuGroupRewards : public MenuRows<const RewardData*> {
public:
    using MenuRows::MenuRows;

protected:
    std::vector<const RewardData*> list() const override;
    std::string key(const RewardData* const& row) const override;
    void take(const RewardData* const& row) override;
};

// The monsters of a field. They come before the hero, and fight for the side that one enters.
class MenuGroupSpawns : public MenuRows<const SpawnInfoData*> {
public:
    // The field's id doubles as the name of the group, and list() looks the monsters up by that
    // name.
    MenuGroupSpawns(MenuStack& stack, std::string fieldId) : MenuRows(stack, std::move(fieldId)) {}

protected:
    std::vector<const SpawnInfoData*> list() const override;
    std::string key(const SpawnInfoData* const& row) const override;
    std::string label(const SpawnInfoData* const& row) const override;
    void take(const SpawnInfoData* const& row) override;
};

// The monsters of a group in the tower, at the level that one enters.
class MenuGroupInfTowerSpawns : public MenuRows<const InfTowerSpawnInfo*> {
public:
    // The number is kept beside the name because the table is searched by number, while the menu
    // shows text.
    MenuGroupInfTowerSpawns(MenuStack& stack, int32_t groupId)
        : MenuRows(stack, toText(groupId)), groupId_(groupId) {}

protected:
    std::vector<const InfTowerSpawnInfo*> list() const override;
    std::string key(const InfTowerSpawnInfo* const& row) const override;
    void take(const InfTowerSpawnInfo* const& row) override;

private:
    const int32_t groupId_;
};

} // namespace game
