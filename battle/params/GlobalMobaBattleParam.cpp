/*
 * Syncs the match with its players and monsters, and looks players up by character id.
 * getPlayerTeamFlag() rests on FindUserProfile(), and IsObserver() in turn on the flag that comes
 * back. CopyFrom() and doSync() cover the same fields, so one that is to travel belongs in both.
 */
#include "battle/params/GlobalMobaBattleParam.h"

#include <algorithm>

#include "core/definitions/MonsterTeamFlagType.h"
#include "messages/competition/GuildData.h"

namespace game {

void GlobalMobaMonsterInfo::sync(ISynchronizer& s) {
    s.syncenum("monsterType", monsterType);
    s.sync("spawn", spawn);
    s.sync("regenTimeInSec", regenTimeInSec);
    s.sync("exp", exp);
    s.sync("grade", grade);
}

void GlobalMobaUserProfile::sync(ISynchronizer& s) {
    s.sync("uid", uid);
    s.sync("teamFlag", teamFlag);
    s.sync("kill", kill);
    s.sync("death", death);
    s.sync("damageToOthers", damageToOthers);
}

int32_t GlobalMobaBattleParam::getPlayerTeamFlag(uint64_t teamId) const {
    const auto user = FindUserProfile(teamId);
    // A listed player whose flag is still -1 gets the same answer as an unknown character, so
    // IsObserver() is true for both.
    return user ? user->teamFlag : MonsterTeamFlagType::Observer;
}

std::shared_ptr<GlobalMobaUserProfile> GlobalMobaBattleParam::FindUserProfile(uint64_t clientId) const {
    // Null entries in the list are passed over, not dereferenced.
    const auto user =
        std::ranges::find_if(*users, [&](const auto& each) { return each && each->uid == clientId; });
    return user == users.end() ? nullptr : *user;
}

// roomId, mobaMonsterInfo and the two main turret ids keep the values they have here.
void GlobalMobaBattleParam::CopyFrom(const GlobalMobaBattleParam& param) {
    boxBuffs = param.boxBuffs;
    turrets = param.turrets;
    gameState = param.gameState;
    users = param.users;
    startTick = param.startTick;
    gameTimeTick = param.gameTimeTick;
    teamExps = param.teamExps;
    redTeamGuild = param.redTeamGuild;
    blueTeamGuild = param.blueTeamGuild;
    observerServerIndex = param.observerServerIndex;
}

void GlobalMobaBattleParam::doSync(ISynchronizer& s) {
    s.sync("boxBuffs", boxBuffs);
    s.sync("turrets", turrets);
    s.sync("startTick", startTick);
    s.syncenum("state", gameState);
    s.sync("users", users);
    s.sync("gameTimeTick", gameTimeTick);
    s.sync("teamExps", teamExps);
    s.sync("redTeamGuild", redTeamGuild);
    s.sync("blueTeamGuild", blueTeamGuild);
    s.sync("observerServerIndex", observerServerIndex);
}

} // namespace game
