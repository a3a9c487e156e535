/*
 * Fills layouts and smart grids with reward entries, either from table rows that promise something
 * or from a RewardInfo that was given. The public methods clear the grid where asked and hand a
 * Target to the helpers above them, which have RewardWidgetFactory make each entry. Promised
 * points and items are merged into a matching entry that the grid already shows, while given
 * things become entries of their own, apart from items added up by type beforehand. The returned
 * counts are therefore of new entries, not of amounts. Smart grids get a list of setters instead
 * of objects.
 */
#include "client/inventory/rewards/RewardWidget.h"

#include "client/inventory/rewards/RewardWidgetFactory.h"
#include "client/texts/IsForMe.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/lists/GridHelper.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemTable.h"
#include "data/rewards/RewardGroupDescTable.h"
#include "data/rewards/RewardTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

// Rewards as lists. RewardWidgetIcons.cpp shows only the first thing of a reward.
namespace game {

namespace {

// The grid that gets new entries.
struct Target {
    Layout& grid;
    const SceneObject* background = nullptr; // each gets a copy of it, if it is there

    SceneObject& group() const { return *grid.object(); }

    // Gives how many entries were added: 0 or 1.
    int32_t AddObj(SceneObject* entry) const {
        // The factory has already put the entry into the group, so without a background there is
        // nothing left to move. A missing entry counts as 0 and gets no empty ground.
        if (!entry || !background) return entry ? 1 : 0;
        SceneObject* const ground = Templates::copy(*background, &group());
        ground->setActive(true);
        // The copy takes the entry's place in the group, and the entry moves onto it and is
        // stretched to its four edges.
        entry->setParent(ground, false);
        Rect::of(*entry).place("left 0 right 0 top 0 bottom 0");
        return 1;
    }
    template <class... Thing>
    int32_t add(const Thing&... thing) const {
        // The arguments pick the overload of RewardWidget_Item::Set, so a new kind of thing needs
        // only an overload there.
        return AddObj(RewardWidgetFactory::CreateItem(group(), thing...));
    }
    int32_t addPoints(RewardType type, int64_t amount) const {
        // The look is read from the group, so it is the same for all points of one list.
        const auto look = RewardWidgetSetting::GetPointType(group());
        return AddObj(RewardWidgetFactory::CreatePoint(group(), type, amount, look));
    }
};

// --- Rows ---

template <class Entry, class Thing>
Entry* findSame(const Layout& grid, const Thing& thing) {
    for (const SceneObject* each : grid.object()->children()) {
        // Hidden children are skipped, among them the background that SetGridWithBG hides. The
        // search goes down the tree because an entry may stand on a copy of that ground.
        auto* const entry = each->activeSelf() ? each->getInTree<Entry>() : nullptr;
        if (entry && entry->IsMergeable(thing)) return entry;
    }
    return nullptr;
}

// Adds points to the entry of their kind, or makes one. Rows with 100 and 50 of a kind give one
// entry of 150: the first call returns 1, the second 0. The amount used is the lower bound.
int32_t addPoint(const Target& target, const RewardPoint& point) {
    auto* const same = findSame<RewardWidget_Point>(target.grid, point.type);
    if (!same) return target.addPoints(point.type, point.min);
    same->AddPoint(point.min);
    return 0;
}

// Lists each member of the group as an entry with the range of the whole group. These are not
// merged with entries that are already there.
int32_t addGroup(const Target& target, const RewardItem& item) {
    int32_t count = 0;
    for (const ItemData* each : *Data::LoadedTable<ItemTable>().getItemsByGroup(item.group.get()))
        count += target.add(each->id, item.min, item.max);
    return count;
}

// Adds an entry of a row. Groups have a picture of their own, such as a box for random things.
int32_t addItem(const Target& target, const RewardData& row, int32_t index) {
    using Type = RewardItem::Type;
    const RewardItem& item = row.items[static_cast<std::size_t>(index)];
    if (!isForMe(item)) return 0;
    // Grouped items of other types go on to the steps below, like items without a group.
    if (!item.group->empty()) {
        if (item.type == Type::ItemGroup) return addGroup(target, item);
        if (item.type == Type::ItemGroupQuest) return target.add(item, false);
    }
    // A match takes the lower bound on top of its number and makes no new entry, hence the 0.
    if (auto* const same = findSame<RewardWidget_Item>(target.grid, item)) {
        same->AddMaterialNum(item.min);
        return 0;
    }
    // The factory is called directly, not through target.add, because the icon may still change
    // before the entry goes onto its ground.
    SceneObject* const entry = RewardWidgetFactory::CreateItem(target.group(), item, false);
    // The description is looked up by row and position, which is why this function takes an index
    // and not the item itself.
    const RewardGroupDescData* const box =
        entry ? Data::LoadedTable<RewardGroupDescTable>().Get(row, index, item) : nullptr;
    // This must follow the factory's Set, which would otherwise put the item's own picture over
    // it.
    if (box && !box->iconPath.isEmpty()) entry->get<RewardWidget_Item>()->icon->Set(box->iconPath, 0);
    return target.AddObj(entry);
}

// Adds the points and items of a row as the option allows, then names its first item. A missing
// row adds nothing and leaves the labels alone.
int32_t addRow(const RewardData* reward, const Target& target, Label* rewardName, Label* rewardText,
               RewardWidget::GridOption option) {
    if (!reward) return 0;
    int32_t count = 0;
    if (option != RewardWidget::GridOption::ItemOnly) {
        for (const RewardPoint& each : reward->points) count += addPoint(target, each);
    }
    if (option != RewardWidget::GridOption::PointOnly) {
        for (int32_t i = 0; i < std::ssize(reward->items); ++i) count += addItem(target, *reward, i);
    }
    // The labels follow the first entry meant for this player, even where the option shows only
    // points. If that entry has no item data, they keep their text; with several rows, a later row
    // overwrites them.
    const auto named = std::ranges::find_if(reward->items, isForMe);
    const ItemData* const first = named == reward->items.end() ? nullptr : named->itemData();
    if (first) GUIHelper::setText(rewardName, ItemDescTool::BuildName(first->id, true));
    if (first) GUIHelper::setText(rewardText, ItemDescTool::BuildDesc(first->id));
    return count;
}

const RewardData* rowOf(const std::string& rewardId) {
    return Data::LoadedTable<RewardTable>().Get(rewardId);
}

// --- Given things ---

// The items with their numbers: added up by type, or each by itself.
std::vector<std::pair<std::shared_ptr<ItemSchema>, int32_t>> itemsOf(const RewardInfo& reward,
                                                                     bool mergeByType) {
    std::vector<std::pair<std::shared_ptr<ItemSchema>, int32_t>> entries;
    for (const auto& item : reward.items) {
        // Without merging this matches nothing, so each item gets its own pair with the number 1.
        // With it, types A, B, A give A with 2 and B with 1, and the first item of a type stands
        // for the rest.
        const auto same = std::ranges::find_if(
            entries, [&](const auto& each) { return mergeByType && each.first->type == item->type; });
        if (same == entries.end()) {
            entries.emplace_back(item, 1);
        } else {
            ++same->second;
        }
    }
    return entries;
}

// Each kind here becomes a new entry; unlike addPoint, this does not look for one in the grid.
// Experience is left out unless it is above 0.
int32_t addGivenPoints(const RewardInfo& reward, const Target& target) {
    int32_t count = 0;
    if (reward.exp->gainExp > 0) count += target.addPoints(RewardType::Exp, reward.exp->gainExp);
    for (const PointElem& each : *reward.points->vals) count += target.addPoints(each.type, each.point);
    // Bought crystals are kept apart from the points, so they get an entry of their own.
    if (!reward.cashPurchaseds->empty())
        count += target.addPoints(RewardType::Crystal, RewardInfoUtil::GetCrystal(&reward));
    return count;
}
int32_t addGivenThings(const RewardInfo& reward, const Target& target, bool mergeItemsByType) {
    int32_t count = 0;
    // Materials have a template of their own, so they do not go through target.add like the rest.
    for (const auto& each : reward.materials)
        count += target.AddObj(RewardWidgetFactory::CreateMaterial(target.group(), each));
    for (const auto& [item, number] : itemsOf(reward, mergeItemsByType)) count += target.add(item, number);
    for (const auto& each : reward.pets) count += target.add(each);
    for (const auto& each : reward.vehicles) count += target.add(each);
    return count;
}

} // namespace

// --- What rows promise ---

int32_t RewardWidget::SetGrid(const std::string& rewardid, Layout* grid, Label* rewardName, Label* rewardText,
                              GridOption option) {
    // An empty id returns before the grid is cleared, so the old entries stay.
    if (rewardid.empty()) return 0;
    return SetGrid(rowOf(rewardid), grid, rewardName, rewardText, option, true);
}

int32_t RewardWidget::SetGrid(const List<std::string>& rewardid, Layout* grid, Label* rewardName,
                              Label* rewardText, GridOption option, bool clearGrid) {
    int32_t count = 0;
    for (const std::string& each : *rewardid) {
        // The exchange passes the caller's flag to the first row and false to the others. With
        // three ids the grid is cleared once, before the first, and the later rows add to it. An
        // empty list clears nothing.
        count += SetGrid(rowOf(each), grid, rewardName, rewardText, option, std::exchange(clearGrid, false));
    }
    return count;
}

int32_t RewardWidget::SetGrid(const RewardData* reward, Layout* grid, Label* rewardName, Label* rewardText,
                              GridOption option, bool clearGrid, const SceneObject* background) {
    // Clearing comes before the check for a row, so an unknown reward leaves an empty grid and not
    // the last one's entries. The background is spared, because it is still to be copied.
    if (clearGrid) ClearGrid(grid, background);
    return grid ? addRow(reward, {*grid, background}, rewardName, rewardText, option) : 0;
}

int32_t RewardWidget::SetGridWithBG(const List<std::string>& rewardid, Layout* grid, SceneObject* background,
                                    Label* rewardName, Label* rewardText, GridOption option, bool clearGrid) {
    // The original is only a pattern; AddObj switches each copy on again.
    EngineHelper::setActive(background, false);
    int32_t count = 0;
    for (const std::string& each : *rewardid) {
        count += SetGrid(rowOf(each), grid, rewardName, rewardText, option, std::exchange(clearGrid, false),
                         background);
    }
    return count;
}

int32_t RewardWidget::SetPointGrid(const List<std::string>& rewardid, Layout* grid) {
    if (rewardid->empty() || !grid) return 0;
    // Cleared once for all rows, so that addPoint can merge the same kind across them.
    ClearGrid(grid);
    int32_t count = 0;
    for (const std::string& id : *rewardid) {
        const RewardData* const row = rowOf(id);
        if (!row) continue;
        for (const RewardPoint& point : row->points) count += addPoint({*grid}, point);
    }
    return count;
}

// --- What was given ---

int32_t RewardWidget::Set(const RewardInfo* reward, Layout* grid, GridOption option, bool clearGrid,
                          bool mergeItemsByType) {
    // A missing reward empties the grid even when the caller did not ask for clearing.
    if (!reward || clearGrid) ClearGrid(grid);
    if (!reward || !grid) return 0;
    const Target target{*grid};
    return (option == GridOption::ItemOnly ? 0 : addGivenPoints(*reward, target)) +
           (option == GridOption::PointOnly ? 0 : addGivenThings(*reward, target, mergeItemsByType));
}
void RewardWidget::Set(const std::vector<std::shared_ptr<RewardInfo>>& rewards, Layout* grid,
                       GridOption option) {
    // The flag is false so that each reward keeps the entries of those before it.
    for (const auto& each : rewards) Set(each.get(), grid, option, false);
}

void RewardWidget::SetSmartGrid(const RewardInfo* reward, SmartGrid* smartGrid, bool mergeItemsByType) {
    if (!smartGrid) return;
    std::vector<std::function<void(RewardWidget_Item&)>> entries;
    const auto add = [&](const auto&... thing) {
        // The setter captures copies, so it does not depend on the loop variables or on the reward
        // object when the grid calls it later. For items, materials, pets and vehicles the copy is
        // a shared pointer that keeps the thing alive.
        entries.emplace_back([=](RewardWidget_Item& entry) { entry.Set(thing...); });
    };
    // Without a reward the list stays empty but is still handed over, in place of the former one.
    if (reward) {
        for (const auto& each : reward->materials) add(each);
        for (const auto& [item, number] : itemsOf(*reward, mergeItemsByType)) add(item, number);
        for (const auto& each : reward->pets) add(each);
        for (const auto& each : reward->vehicles) add(each);
        for (const PointElem& each : *reward->points->vals) add(each);
    }
    smartGrid->SetData2<RewardWidget_Item>(
        entries, [](const auto& show, RewardWidget_Item& entry, bool) { show(entry); });
}

// --- Plain lists ---

int32_t RewardWidget::SetGrid(const Dictionary<int32_t, int32_t>& materials, Layout* grid, bool clearGrid,
                              const SceneObject* background) {
    if (clearGrid) ClearGrid(grid, background);
    int32_t count = 0;
    // The number serves as both ends of the range. The grid is checked for each entry, so without
    // one the count stays 0.
    for (const auto& [type, number] : materials)
        if (grid) count += Target{*grid, background}.add(static_cast<ItemType>(type), number, number);
    return count;
}
int32_t RewardWidget::SetGrid(const std::vector<ItemType>& itemTypes, Layout* grid, bool clearGrid,
                              const SceneObject* background) {
    if (clearGrid) ClearGrid(grid, background);
    int32_t count = 0;
    // A type that occurs twice gets two entries, as nothing is merged here.
    for (const ItemType each : itemTypes)
        if (grid) count += Target{*grid, background}.add(each, 1, 1);
    return count;
}
void RewardWidget::SetGridPoints(Layout* grid, RewardType type1, int64_t val1, RewardType type2, int64_t val2,
                                 RewardType type3, int64_t val3) {
    ClearGrid(grid);
    // The same kind given twice also makes two entries, since addPoints does not merge.
    for (const auto& [type, val] : {std::pair(type1, val1), {type2, val2}, {type3, val3}})
        if (grid && type != RewardType::None) Target{*grid}.addPoints(type, val);
}

// --- Lists as such ---

void RewardWidget::ClearGrid(Layout* grid, const SceneObject* except) {
    if (grid) GridHelper::ClearGrid(*grid, except);
}

Rect& RewardWidget::SetSize(const GridLayout& grid, int32_t col, int32_t row) {
    // There is one gap fewer than there are cells: 3 cells of 100 with gaps of 10 need 320. The
    // padding of both sides is added below.
    const auto length = [](int32_t cells, float cell, float gap) {
        return cell * static_cast<float>(cells) + gap * static_cast<float>(cells - 1);
    };
    Rect& rect = Rect::of(*grid.object());
    rect.setSize({length(col, grid.cellSize.x, grid.spacing.x) + grid.padding.left + grid.padding.right,
                  length(row, grid.cellSize.y, grid.spacing.y) + grid.padding.top + grid.padding.bottom});
    return rect;
}

} // namespace game
