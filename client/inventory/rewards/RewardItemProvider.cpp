/*
 * Flattens rows of RewardTable into one list of lines and shows each line in a grid cell. Set
 * starts afresh and walks the ids in order; AddToList goes down into nested rows, boxes and
 * groups, and addPoint adds the kinds of points. A line points either to a table item or to a
 * reward kept in items_, so both containers are cleared together.
 */
#include "client/inventory/rewards/RewardItemProvider.h"

#include <algorithm>
#include <set>

#include "client/inventory/rewards/RewardWidget.h"
#include "client/texts/IsForMe.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/RewardTypeUtil.h"

namespace game {

void RewardItemProvider::Clear() {
    list_.clear();
    items_.clear();
}

void RewardItemProvider::Set(const std::vector<std::string>& rewards) {
    Set(rewards, {}, {});
}
void RewardItemProvider::Set(const std::vector<std::string>& rewardIds,
                             const std::vector<std::string>& rewardIdsByRank,
                             const std::vector<std::string>& rewardIds2) {
    Clear();
    for (const auto* const each : {&rewardIds, &rewardIdsByRank, &rewardIds2}) {
        for (const std::string& id : *each) AddToList(id);
    }
}

void RewardItemProvider::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const entry = obj.get<RewardWidget_Item>();
    if (!entry || idx < 0 || idx >= count()) return;
    const Elem& elem = list_[static_cast<std::size_t>(idx)];
    // A line has just one of its two pointers set, so without a rewardItem there is an itemData.
    if (elem.rewardItem) return entry->Set(*elem.rewardItem, true);
    entry->Set(elem.itemData->id, 0, 0);
}

void RewardItemProvider::AddToList(const std::string& rewardId) {
    const RewardData* const row = Data::RewardTable()->Get(rewardId);
    // A row that leads back to itself ends here: if A holds B and B holds A, the second A adds
    // nothing.
    if (!row || std::ranges::count(open_, rewardId)) return;
    open_.push_back(rewardId);
    std::set<std::string> groups;
    for (const RewardItem& each : row->items) {
        if (!isForMe(each)) continue;
        const std::string& group = each.group.get();
        // Entries that share a group count once per row, as the first one already brings in the
        // whole group.
        if (!group.empty() && !groups.insert(group).second) continue;
        const ItemData* const item = each.itemData();
        if (each.type == RewardItem::Type::Reward) {
            // For this type the group field holds the id of another row.
            AddToList(group);
        } else if (item && !item->rewardId.empty()) {
            AddToList(item->rewardId);
        } else if (group.empty()) {
            // A deque keeps its elements in place when it grows at the end, so pointers taken
            // earlier stay valid.
            list_.push_back({nullptr, &items_.emplace_back(each)});
        } else {
            for (const ItemData* const member : Data::ItemTable()->getItemsByGroup(group))
                list_.push_back({member, nullptr});
        }
    }
    for (const RewardPoint& each : row->points) addPoint(each);
    // Only rows still being walked are barred, so a finished row may be listed again from
    // elsewhere.
    open_.pop_back();
}

// Lists each kind of points once. Gold and experience are left out, because everything brings them.
void RewardItemProvider::addPoint(const RewardPoint& point) {
    if (point.type < RewardType::Crystal || point.type > RewardType::SkyLight) return;
    const RewardItem::Type type = RewardTypeUtil::Convert(point.type);
    const auto isThere = [=](const Elem& each) { return each.rewardItem && each.rewardItem->type == type; };
    // The search covers the lines of all rows so far, so the first row with this kind sets its
    // range.
    if (std::ranges::any_of(list_, isThere)) return;
    RewardItem& made = items_.emplace_back();
    made.type = type;
    made.min = static_cast<int32_t>(point.min);
    made.max = static_cast<int32_t>(point.max);
    list_.push_back({nullptr, &made});
}

} // namespace game
