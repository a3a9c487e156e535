#pragma once

#include <cstdint>
#include <utility>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"
#include "core/values/RaceType.h"
#include "data/items/ItemFlag.h"
#include "data/items/ItemType.h"

namespace game {

class ISynchronizer;
class ItemData;
class MersenneTwister;
class RewardData;
enum class GradeType : int32_t;
enum class OptionSlotNum : int32_t;

// One thing that a reward row can give.
class RewardItem {
public:
    GAME_NESTED_ENUM(Type, None, Item, Pet, Vehicle, ItemGroup, PetGroup, VehicleGroup, ItemGroupQuest,
                     ItemGroupStore, Reward, SystemSupport = 100, Gold = 1000, Crystal, WarpPoint, ArenaPoint,
                     Topaz, Mileage, Exp, SkyLight)

    Type type = Type::None;
    // Which one of these serves depends on the type.
    ItemType itemType = ItemType::None;
    Text petId;
    Text vehicleId;
    Text group; // of items, pets or vehicles; another reward row; a kind of system support
    int32_t min = 0;
    int32_t max = 0;
    float prob = 0; // a chance from 0 to 1, or a weight
    // Of the items that it makes:
    uint8_t strengthen = 0;
    uint8_t tier = 0;
    Text probId;        // a StrengthenProbTable row, which then gives the strengthen level
    int32_t period = 0; // hours that they last, 0 for good
    List<ItemFlag> flags;
    float flagProb = 0;
    int32_t flagMin = 0;
    int32_t flagMax = 0;
    List<RaceType> raceTypes; // the classes that can get it, absent for all
    JSON_MEMBERS(type, itemType, petId, vehicleId, group, min, max, prob, strengthen, tier, probId, period,
                 flags, flagProb, flagMin, flagMax, raceTypes)

    // The rows of its item and of its group, or null: those that were set, else those in the tables. The
    // latter is looked up once and then kept.
    const ItemData* itemData() const;
    void setItemData(const ItemData* row) { ownItemData = row; }
    const RewardData* rewardData() const;
    void setRewardData(const RewardData* row) { keptRewardData = row; }

    // Whether the operators have locked the reward row that it refers to. False until somebody has read that
    // row here or set it: servers draw by the same rule.
    bool IsDisable() const;
    bool CheckRaceType(const RaceType& myRaceType) const;
    // The strengthen level of one item that it makes, whose grade is given, and how many options the item can
    // have. Only an entry with a probId draws them.
    std::pair<uint8_t, OptionSlotNum> GetStrengthenAndOptionSlotNum(MersenneTwister& random,
                                                                    GradeType grade) const;
    std::string ToString() const;

    void sync(ISynchronizer& s);

    bool lacksChance = false; // its table says none, not even 0. Does not travel.

    const ItemData* ownItemData = nullptr;
    mutable const RewardData* keptRewardData = nullptr; // for rewardData(), which several threads may call
};

} // namespace game
