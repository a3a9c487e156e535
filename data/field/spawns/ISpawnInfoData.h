#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/values/Amount.h"
#include "core/values/RaceType.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class RewardData;

// Who gets the rewards for a kill.
GAME_ENUM(KillRewardDistributeType, Normal, KillerOnly, MostOnly, KillerGuildCN)

// Describes monsters that appear: what they are, how far they go, when they come back and what killing them
// brings. The rows of the tables of spawns derive from it. Distances are in metres, times in seconds.
class ISpawnInfoData {
public:
    RaceType race;
    BaseAbilityClassType clsType = BaseAbilityClassType::None;
    int32_t level = 1;
    Text dispName;             // in place of the race's name
    float spawnRange = 3;      // around the spawn point
    float moveAroundRange = 3; // around where they live, in which they walk about
    float sightRange = 0;      // how far they see enemies, 0 for that of the race
    float respawndelayMin = 10;
    float respawndelayMax = 10;
    float pursuitRange = 5; // from where they live: they follow nobody farther
    float helpRange = 0;    // how far they go to help others, below 0 for that of the race
    KillRewardDistributeType rewardDistributeType = KillRewardDistributeType::Normal;
    float partyExpRate = 0;            // what members of the killer's party get of the experience
    List<std::string> rewardIds;       // RewardTable rows
    Text rewardIdByDice;               // for the one whom the dice choose
    List<std::string> rewardIdsByRank; // by the damage done
    int32_t rankRewardCount = 0;       // to how many ranks
    Maybe<Amount> bonusExp;
    bool withSkill = true;                                 // they use their skills
    MonsterStateType legacyState = MonsterStateType::None; // they are always in it
    List<SkillBuffUnit> buffs;

    virtual ~ISpawnInfoData() = default;
    // The key in SpawnInfoTable, absent for what is not from there.
    virtual Text GetSpawnInfoId() const { return {}; }

    // The rows of the rewards, without those that are missing.
    std::vector<const RewardData*> GetRewards() const;
    std::vector<const RewardData*> GetRewardsByRank() const;
    const RewardData* GetRewardByDice() const; // null for none
};

} // namespace game
