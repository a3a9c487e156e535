#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/generic/Event.h"
#include "data/field/points/PosRot.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

class ISpawnInfoData;
class MonsterInfo;
class RewardInfo;
class Skill;
class SkillSummonOpData;
class SpawnPointData;
class TeamInfo;

// What the sample game decides in a battle, whoever runs it: which monsters are there, that they help each
// other, what summoned units and passive skills do, and what a kill earns. Fighter says how they fight.
class BattleRules {
public:
    static constexpr int32_t characterSide = MonsterTeamFlagType::Red,
                             monsterSide = MonsterTeamFlagType::Blue;

    // For as long as the world's events are raised.
    explicit BattleRules(BattleWorld& world);

    int32_t monsterLevel = 0; // of those that come; 0 for that of their spawns
    bool hasMonsters = false; // some have come; whom they call does not count, nor who is on other sides
    void addMonsters();       // all of the field
    void addMonsters(int32_t area); // of a dungeon's wave
    // The one of that point, unless none appears there. One that comes later does so somewhere around it.
    void addMonster(const SpawnPointData& point, bool spawned);
    // One that has no point. Gives its uid.
    uint64_t addMonster(const ISpawnInfoData& spawn, int32_t level, const PosRot& where,
                        int32_t side = monsterSide);
    // With its pet. Units of one party are friends.
    Monster& addCharacter(const TeamInfo& team, const Vector3& pos, uint64_t party,
                          int32_t side = characterSide);
    // As another hero than his own. A ready-made one comes without a pet.
    Monster& addCharacter(const TeamInfo& team, const std::shared_ptr<MonsterInfo>& hero, const Vector3& pos,
                          uint64_t party, int32_t side);
    // The selected one, beside its character, in place of the one that is there. Whoever comes back is as he
    // went, as long as his owner stays.
    void addPet(const TeamInfo& team);
    void removePet(uint64_t teamId);
    void removePets(uint64_t teamId); // their owner leaves

    // Where a monster of the field appears, null for other units.
    const SpawnPointData* pointOf(const Monster& unit) const;
    static bool isForBoss(const SpawnPointData& point);
    // What a character earns by its death, null for other units. Nothing is given.
    using Bonus = RewardInfoCreator::BonusInfo;
    std::unique_ptr<RewardInfo> createReward(const TeamInfo& team, const Monster& killed,
                                             const Bonus& bonus = Bonus::Null) const;
    // And what others of the party get, who are there.
    std::unique_ptr<RewardInfo> createShare(const TeamInfo& team, const Monster& killed,
                                            const Bonus& bonus) const;

    Event<Monster&, Monster&> onHelp;     // who comes to help whom
    Event<Monster&, Monster&> onSummoned; // by whom, and who is there now

    int32_t skillRuns = INT32_MIN;          // the last number of a skill's use: below 0, as on all servers
    uint64_t newUid() { return ++newUid_; } // for units and states

private:
    class Listener;

    void place(const std::shared_ptr<MonsterInfo>& info, uint64_t group, const ISpawnInfoData& spawn,
               int32_t side, const PosRot& where, bool spawned); // nothing without an info
    Vector3 somewhereAround(const Vector3& place, float range) const;
    void wasHit(Monster& unit, Monster& attacker);
    void summon(Monster& summoner, const std::shared_ptr<MonsterInfo>& info, const Skill& skill,
                const SkillSummonOpData& summon, const Vector3& pos);

    struct PetAway { // alive
        uint64_t owner;
        float hp, mp; // in parts of the highest
        std::vector<Monster::Cooltime> cooltimes;
    };

    BattleWorld& world_;
    uint64_t newUid_;
    std::map<uint64_t, PetAway> petsAway_; // by their ids
};

} // namespace game
