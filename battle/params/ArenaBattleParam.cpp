/*
 * Keeps the two sides of a duel and adds up the damage that each takes and deals. Callers name a
 * character by its team id, which is compared with the info of each side. Damage is offered to
 * both sides, and a side ignores what is not its own.
 */
#include "battle/params/ArenaBattleParam.h"

#include <algorithm>

#include "core/definitions/MonsterTeamFlagType.h"
#include "records/competition/ArenaOpponentInfo.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

// A side without info matches no id, not even 0.
bool isSideOf(const std::shared_ptr<ArenaBattleMember>& side, uint64_t teamId) {
    return side && side->info && side->info->teamId == teamId;
}

} // namespace

uint64_t ArenaBattleMember::teamId() const {
    return info ? info->teamId : 0;
}

void ArenaBattleMember::AddTakenDamage(uint64_t id, float damage) {
    if (info && info->teamId == id) takenDamage += damage;
}

void ArenaBattleMember::AddDamageDeal(uint64_t id, float damage) {
    if (info && info->teamId == id) damageDeal += damage;
}

void ArenaBattleMember::sync(ISynchronizer& s) {
    s.sync("info", info);
    s.sync("monsterInfo", monsterInfo);
    s.sync("takenDamage", takenDamage);
    s.sync("damageDeal", damageDeal);
}

bool ArenaBattleParam::IsObserver(uint64_t teamId) const {
    return std::ranges::find(observers, teamId) != observers.end();
}

int32_t ArenaBattleParam::getTeamFlag(uint64_t teamId) const {
    // The list of observers is not asked: whoever is on neither side gets the observer flag.
    if (isSideOf(redTeam, teamId)) return MonsterTeamFlagType::Red;
    return isSideOf(blueTeam, teamId) ? MonsterTeamFlagType::Blue : MonsterTeamFlagType::Observer;
}

const ArenaBattleMember* ArenaBattleParam::side(uint64_t myTeamId, bool me) const {
    // Red is chosen when both answers agree. Red's own id gives red with `me` true and blue with
    // false; blue's id gives false for the comparison, so `me` true leads to blue and false to
    // red.
    return isSideOf(redTeam, myTeamId) == me ? redTeam.get() : blueTeam.get();
}

std::shared_ptr<ArenaOpponentInfo> ArenaBattleParam::getInfo(uint64_t myTeamId, bool me) const {
    const ArenaBattleMember* const member = side(myTeamId, me);
    return member ? member->info : nullptr;
}

std::shared_ptr<MonsterInfo> ArenaBattleParam::getMonster(uint64_t myTeamId, bool me) const {
    const ArenaBattleMember* const member = side(myTeamId, me);
    return member ? member->monsterInfo : nullptr;
}

void ArenaBattleParam::AddTakenDamage(uint64_t teamId, float damage) {
    for (const auto& member : {redTeam, blueTeam}) {
        if (member) member->AddTakenDamage(teamId, damage);
    }
}

void ArenaBattleParam::AddDamageDeal(uint64_t teamId, float damage) {
    for (const auto& member : {redTeam, blueTeam}) {
        if (member) member->AddDamageDeal(teamId, damage);
    }
}

void ArenaBattleParam::doSync(ISynchronizer& s) {
    // The dungeon's fields come first. Reading and writing both go through here, so they share one
    // order.
    DungeonBattleParam::doSync(s);
    s.sync("redTeam", redTeam);
    s.sync("blueTeam", blueTeam);
    s.sync("observers", observers);
    s.sync("applyResult", applyResult);
}

} // namespace game
