/*
 * Tries to raise an item by one level with a stone and, if wanted, a guard. The check comes first,
 * because the guard test and the draw read the next step and the item's data untested. The draw
 * changes only the item and returns what became of it. Settling then takes stone and guard from
 * the bag and, by that result, removes the item or stores it as it is now.
 */
#include "state/growth/Strengthening.h"

#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/growth/BreakItemTable.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemUpgradeTable.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"

namespace game {

namespace {

// What the step from its level takes, null when there is none.
const ItemStrengthenData::UpgradeData* stepOf(const ItemSchema& item) {
    // Rows belong to the level to be reached: an item at 4 goes by the row for 5.
    return item.data() ? Data::ItemStrengthenTable()->GetUpgradeData(item.strengthen + 1, *item.data())
                       : nullptr;
}

bool has(const TeamInfo& team, ItemType type) {
    return team.inventory.hasMaterial(static_cast<int32_t>(type), 1);
}

} // namespace

int32_t Strengthening::price(const ItemSchema& item) {
    const auto* const step = stepOf(item);
    return step ? step->strengthenCost : 0;
}

bool Strengthening::isPossible(const TeamInfo& team, const ItemSchema& item) const {
    const ItemData* const stoneRow = Data::GetItemData(stone);
    // A step exists only for an item with data, so testing it first allows the data to be read at
    // the end of the line.
    if (!stepOf(item) || !stoneRow || !item.data()->IsValidStrengthenStone(stoneRow)) return false;
    if (item.broken() || item.unidentified() || item.noStrengthen()) return false;
    // A guard is optional, but one that is chosen must be fit for this step and in the bag;
    // otherwise the whole try is refused instead of going on without it.
    if (guard != ItemType::None && (!canGuard(item) || !has(team, guard))) return false;
    return has(team, stone) && team.hasPoint(RewardType::Gold, price(item));
}

bool Strengthening::canGuard(const ItemSchema& item) const {
    const auto& stones = Data::ItemTable()->getGuardStones();
    return std::ranges::find(stones, guard) != stones.end() && stepOf(item)->IsGuardItemAvailable() &&
           !item.data()->isCashAccessory();
}

float Strengthening::successRate(const ItemSchema& item) const {
    const ItemData* const guardRow = Data::GetItemData(guard);
    // The guard's exp value goes into the rate, and 0 stands in when there is no row for it.
    return Data::ItemStrengthenTable()->CalcStrengthenSuccessProb(
        item.strengthen + 1, stone, *item.data(), guardRow ? guardRow->exp.val : 0,
        hotTimes.ofStrengthening(item.data()->isCashAccessory()));
}

ItemStrengthenResult Strengthening::draw(MersenneTwister& random, ItemSchema& item) const {
    const auto& step = *stepOf(item);
    const bool guarded = guard != ItemType::None;
    // Success has a draw of its own, so the chances below are shares of the failures. With success
    // at 0.6 and destruction at 0.1, 4 tries in 100 destroy the item.
    if (random.hits(successRate(item))) {
        ++item.strengthen;
        return ItemStrengthenResult::Success;
    }
    // One draw for all that a failure can do: each comes as often as the player was told.
    float fate = random.NextFloat();
    // Each call takes its chance off the same number, which lays the chances side by side. With
    // 0.1 to destroy, 0.3 to downgrade and 0.5 to damage, 0.05 destroys, 0.25 downgrades, 0.7
    // damages and 0.95 merely fails. The order of the calls matters, and each may be made only
    // once. A chance of 1 happens even if the subtraction leaves exactly 0.
    const auto happens = [&](float chance) { return (fate -= chance) < 0 || chance >= 1; };
    if (happens(step.GetDestroyProb(guarded))) return ItemStrengthenResult::Destroyed;
    // At level 0 the chance is not even subtracted, so the range for damage moves up to that for
    // destruction: 0.25 from the example then damages.
    if (item.strengthen > 0 && happens(step.GetDownProb(guarded))) {
        --item.strengthen;
        return ItemStrengthenResult::Downgraded;
    }
    // An item that cannot break ends as a plain failure, though the draw was for damage.
    if (!happens(step.GetDamageProb(guarded)) || !BreakItemTable::IsBreakable(item)) {
        return ItemStrengthenResult::Failed;
    }
    BreakItemTable::BreakItem(item, Data::LoadedTable<ItemUpgradeTable>().maxDurability);
    return ItemStrengthenResult::Damaged;
}

void Strengthening::settle(TeamInfo& team, const ItemSchema& now, ItemStrengthenResult result) const {
    // Both are used up whatever the result, success included.
    for (const ItemType used : {stone, guard}) {
        if (used != ItemType::None) team.inventory.takeMaterial(static_cast<int32_t>(used), 1);
    }
    settle(team, now.Id, &now, result);
}
void Strengthening::settle(TeamInfo& team, uint64_t id, const ItemSchema* now, ItemStrengthenResult result) {
    // Destruction needs just the id. For other results a null item leaves the team as it is.
    if (result == ItemStrengthenResult::Destroyed) {
        team.inventory.removeItem(id);
    } else if (now) {
        team.setItem(*now);
    }
}

} // namespace game
