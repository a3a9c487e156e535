/*
 * Keeps the players, towers and scores of an arena match and answers questions about the players
 * by scanning the user list. The lookups skip null entries, and GetTeamUserIds() builds on
 * GetTeamUsers(). Of the fields declared in this class doSync() passes on all but roomId, whereas
 * CopyFrom() takes over a smaller set.
 */
#include "battle/params/MobaBattleParam.h"

#include <algorithm>

#include "core/definitions/MonsterTeamFlagType.h"

namespace game {

void MobaUserProfile::sync(ISynchronizer& s) {
    s.syncenum("readyState", readyState);
    s.sync("uid", uid);
    s.sync("kill", kill);
    s.sync("death", death);
    s.sync("takenDamage", takenDamage);
    s.sync("damageToOthers", damageToOthers);
    s.sync("teamFlag", teamFlag);
    s.sync("presetInfo", presetInfo);
}

int32_t MobaBattleParam::getPlayerTeamFlag(uint64_t teamId) const {
    const auto user = FindUserProfile(teamId);
    // Also -1 for a listed player who has no side yet.
    return user ? user->teamFlag : MonsterTeamFlagType::Observer;
}

std::shared_ptr<MobaUserProfile> MobaBattleParam::FindUserProfile(uint64_t clientId) const {
    const auto user =
        std::ranges::find_if(*users, [&](const auto& each) { return each && each->uid == clientId; });
    return user == users.end() ? nullptr : *user;
}

// Keeps the order of users. Flag -1 gives the players who have no side yet.
std::vector<std::shared_ptr<MobaUserProfile>> MobaBattleParam::GetTeamUsers(int32_t teamFlag) const {
    std::vector<std::shared_ptr<MobaUserProfile>> team;
    std::ranges::copy_if(*users, std::back_inserter(team),
                         [&](const auto& user) { return user && user->teamFlag == teamFlag; });
    return team;
}

std::vector<uint64_t> MobaBattleParam::GetTeamUserIds(int32_t teamFlag) const {
    std::vector<uint64_t> ids;
    // No null check is needed here, because GetTeamUsers() leaves null entries out.
    for (const auto& user : GetTeamUsers(teamFlag)) ids.push_back(user->uid);
    return ids;
}

// True for an empty list, and null entries do not hold it up. A new profile starts as Ready, so it
// counts as ready until something sets HoldOn.
bool MobaBattleParam::CheckAllPlayerIsReady() const {
    return std::ranges::all_of(*users, [](const auto& user) {
        return !user || user->readyState == MobaUserProfile::ReadyState::Ready;
    });
}

// A flag of neither side matches no line and changes nothing. A negative amount lowers the score.
void MobaBattleParam::PlusScore(int32_t teamFlag, int32_t amount) {
    if (teamFlag == MonsterTeamFlagType::Red) redTeamScore += amount;
    if (teamFlag == MonsterTeamFlagType::Blue) blueTeamScore += amount;
}

void MobaBattleParam::SetScore(int32_t redScore, int32_t blueScore) {
    redTeamScore = redScore;
    blueTeamScore = blueScore;
}

// gameTime and customWinScore stay as they are here, although doSync() carries them.
void MobaBattleParam::CopyFrom(const MobaBattleParam& param) {
    blueTeamScore = param.blueTeamScore;
    redTeamScore = param.redTeamScore;
    turrets = param.turrets;
    users = param.users;
    startTick = param.startTick;
    gameState = param.gameState;
}

void MobaBattleParam::doSync(ISynchronizer& s) {
    s.sync("blueTeamScore", blueTeamScore);
    s.sync("redTeamScore", redTeamScore);
    s.sync("turrets", turrets);
    s.sync("startTick", startTick);
    s.syncenum("state", gameState);
    s.sync("users", users);
    s.sync("customPlayTimeLimitTick", gameTime);
    s.sync("customWinScore", customWinScore);
}

} // namespace game
