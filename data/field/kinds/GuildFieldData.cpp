/*
 * Decides who fights whom on the guild battle field and picks places and the boss out of other
 * guild fields. The relation rule is a free function to which the field's override only forwards.
 */
#include "data/field/kinds/GuildFieldData.h"

#include "battle/monsters/Monster.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/characters/ChaoTable.h"

namespace game {

Relation GuildBattleFieldDataUtil::getRelation(const Monster& m1, const Monster& m2) {
    if (&m1 == &m2) return Relation::Friend;
    // Equal flags are settled before the guard test, so two guards never reach it.
    if (m1.teamFlag == m2.teamFlag) return FieldData::getRelationInTeam(m1, m2);
    const auto isGuard = [](const Monster& m) { return m.teamFlag == MonsterTeamFlagType::Guard; };
    const auto isChaotic = [](const Monster& m) { return ChaoTable::IsChaotic(*m.getInfo()); };
    // A guard and a unit that is not chaotic are Neutral; if either is chaotic they are Enemy, as
    // are units of different teams without a guard.
    const bool atPeace = (isGuard(m1) || isGuard(m2)) && !isChaotic(m1) && !isChaotic(m2);
    return atPeace ? Relation::Neutral : Relation::Enemy;
}

Relation GuildBattleFieldData::getRelation(const Monster& m1, const Monster& m2) const {
    return GuildBattleFieldDataUtil::getRelation(m1, m2);
}

RaceType GuildRaidData::bossType() const {
    const SpawnPointData* const boss = getBoss();
    return boss ? boss->race() : RaceType::None;
}

std::vector<const NpcPointData*> GuildPvPData::startAreas() const {
    return findNpcs(NpcType::CastleBattleStartArea);
}

std::vector<const NpcPointData*> GuildPvPData::flagSpawnPoints() const {
    return findNpcs(NpcType::FlagSpawnPoint);
}

std::vector<const NpcPointData*> GuildPvPData::flagGoalAreas() const {
    return findNpcs(NpcType::FlagGoalArea);
}

} // namespace game
