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

    // Listens to the world's events from now on, so it must live as long as the world raises any.
    explicit BattleRules(BattleWorld& world);

    int32_t monsterLevel = 0; // the level of monsters that are added from now on; 0 for that of their spawns
    // Whether any monster has been added to monsterSide. Those that others summon do not count.
    bool hasMonsters = false;

    void addMonsters();             // all of the field
    void addMonsters(int32_t area); // those of one area
    // Adds the monster of that point, if it has one. With `spawned` it appears before the players' eyes,
    // somewhere around the point. Otherwise it has been there from the beginning.
    void addMonster(const SpawnPointData& point, bool spawned);
    // Adds a monster that belongs to no point of the field. Returns its uid.
    uint64_t addMonster(const ISpawnInfoData& spawn, int32_t level, const PosRot& where,
                        int32_t side = monsterSide);
    // Adds a player's character and its pet. Units with the same `party` are friends.
    Monster& addCharacter(const TeamInfo& team, const Vector3& pos, uint64_t party,
                          int32_t side = characterSide);
    // Adds a player's character that fights as `hero` instead of its own one. Ready-made heroes have no pet.
    Monster& addCharacter(const TeamInfo& team, const std::shared_ptr<MonsterInfo>& hero, const Vector3& pos,
                          uint64_t party, int32_t side);
    // Adds the pet that the character has selected, in place of the present one. A pet that comes back has
    // the health and the cooldowns with which it went, unless its owner has left in between.
    void addPet(const TeamInfo& team);
    void removePet(uint64_t teamId);
    void removePets(uint64_t teamId); // when their owner leaves: also forgets the health of the others
    // Where a monster of the field appears, null for other units.
    const SpawnPointData* pointOf(const Monster& unit) const;
    static bool isForBoss(const SpawnPointData& point);
    // Draws what a character earns when this monster is killed, null when the unit is no monster of the
    // field. The caller gives it to the character.
    using Bonus = RewardInfoCreator::BonusInfo;
    std::unique_ptr<RewardInfo> createReward(const TeamInfo& team, const Monster& killed,
                                             const Bonus& bonus = Bonus::Null) const;
    // Draws what the other members of the party get who are there.
    std::unique_ptr<RewardInfo> createShare(const TeamInfo& team, const Monster& killed,
                                            const Bonus& bonus) const;

    Event<Monster&, Monster&> onHelp;     // who comes to help, and whom
    Event<Monster&, Monster&> onSummoned; // the summoner, and the new unit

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

    struct PetAway { // a living pet that its owner has sent away
        uint64_t owner;
        float hp, mp; // in parts of the highest
        std::vector<Monster::Cooltime> cooltimes;
    };

    BattleWorld& world_;
    uint64_t newUid_;
    std::map<uint64_t, PetAway> petsAway_; // by the pets' ids
};

} // namespace game
