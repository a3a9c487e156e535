/*
 * Finds the table rows behind an entry, tests who can get it and rolls the strengthen level and
 * options of an item made from it. A row that a caller has set goes before one from the tables.
 * rewardData() fills the pointer that IsDisable() only looks at, so what the latter says depends
 * on whether the former has found the row or a caller has set it.
 */
#include "data/rewards/RewardItem.h"

#include <algorithm>
#include <atomic>

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/growth/StrengthenProbTable.h"
#include "data/rewards/RewardTable.h"
#include "sync/ISynchronizer.h"

namespace game {

const ItemData* RewardItem::itemData() const {
    return ownItemData ? ownItemData : Data::GetItemData(itemType);
}

// Several threads may miss the kept row at the same moment. Each then does the lookup itself, and
// the atomic access keeps their loads and stores of the pointer whole without a lock.
const RewardData* RewardItem::rewardData() const {
    const std::atomic_ref kept(keptRewardData);
    if (const RewardData* const row = kept.load()) return row;
    const RewardTable* const rewards = Data::GetTable<RewardTable>();
    const RewardData* const row = rewards ? rewards->Get(group) : nullptr;
    // A miss is not kept, so a later call tries again.
    if (row) kept = row;
    return row;
}

// Loads the kept pointer instead of calling rewardData(), which would look the row up and could
// turn a false into a true.
bool RewardItem::IsDisable() const {
    const RewardData* const row = std::atomic_ref(keptRewardData).load();
    return row && row->IsContentLocked();
}

// An absent list lets every class through, while one that is there but holds no class lets none
// through.
bool RewardItem::CheckRaceType(const RaceType& myRaceType) const {
    return raceTypes.absent() || std::ranges::find(raceTypes, myRaceType) != raceTypes.end();
}

std::pair<uint8_t, OptionSlotNum> RewardItem::GetStrengthenAndOptionSlotNum(MersenneTwister& random,
                                                                            GradeType grade) const {
    if (probId.empty()) return {strengthen, OptionSlotNum::Num1};
    const StrengthenProbData* const chances = Data::LoadedTable<StrengthenProbTable>().Get(probId);
    // A probId without a row gives level 0, not the entry's own strengthen, and draws nothing.
    if (!chances) return {0, OptionSlotNum::Num1};
    // The level is drawn before the options. Swapping the two would give other results for the
    // same random sequence.
    const uint8_t level = chances->PickStrengthen(random);
    return {level, chances->PickOptionSlotNum(random, grade)};
}

std::string RewardItem::ToString() const {
    const auto describe = [&](const auto& what) {
        return format("{0} {1} {2}~{3} prov:{4}", type, what, min, max, prob);
    };
    switch (type) {
        case Type::Item:
            return describe(itemType);
        case Type::Pet:
            return describe(petId);
        case Type::Vehicle:
            return describe(vehicleId);
        case Type::ItemGroup:
        case Type::PetGroup:
        case Type::VehicleGroup:
            return describe(group);
        // Points, Reward and the other types not named above print only their type, amounts and
        // chance, without a group or id.
        default:
            return format("{0} - {1}~{2} prov:{3}", type, min, max, prob);
    }
}

// Leaves lacksChance and both row pointers as they are.
void RewardItem::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.syncenum("itemType", itemType);
    s.sync("petId", petId);
    s.sync("vehicleId", vehicleId);
    s.sync("group", group);
    s.sync("min", min);
    s.sync("max", max);
    s.sync("prob", prob);
    s.sync("strengthen", strengthen);
    s.sync("tier", tier);
    s.sync("probId", probId);
    s.sync("period", period);
    s.syncenum("flags", flags);
    s.sync("flagProb", flagProb);
    s.sync("flagMin", flagMin);
    s.sync("flagMax", flagMax);
    s.sync("raceTypes", raceTypes);
}

} // namespace game
