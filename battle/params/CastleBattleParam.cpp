/*
 * Holds the state of a siege and counts what each guild has won. A guild's team flag is its index
 * in guilds, and both towers and scores refer to guilds by it, so reordering that list would give
 * them to others. Scores follow from the towers: GetScoreCounts refreshes them first, while
 * GetTowerCounts leaves them alone.
 */
#include "battle/params/CastleBattleParam.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "state/guild/GuildSimpleInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

using State = CastleBattleTowerState::State;

void CastleBattleTowerState::sync(ISynchronizer& s) {
    s.sync("towerId", towerId);
    s.syncenum("state", state);
    s.sync("teamFlag", teamFlag);
    s.sync("buildingRate", buildingRate);
    s.sync("buildCompleteTime", buildCompleteTime);
    s.sync("scoreCalcedTime", scoreCalcedTime);
}

bool CastleBattleParam::started() const {
    return TimeUtil::isExpired(startTick);
}

bool CastleBattleParam::ended() const {
    return TimeUtil::isExpired(limitTick);
}

int32_t CastleBattleParam::getTeamFlag(uint64_t guildId) const {
    const auto guild =
        std::ranges::find_if(*guilds, [&](const auto& each) { return each && each->id == guildId; });
    // Null entries are passed over but keep their place: in a list of one guild, a null and
    // another guild, the last has flag 2.
    return guild == guilds.end() ? -1 : static_cast<int32_t>(guild - guilds.begin());
}

const GuildSimpleInfo* CastleBattleParam::guildOf(int32_t teamFlag) const {
    // The flag -1 of a tower without a guild ends up as null here, as does an index past the end.
    const bool isIndex = teamFlag >= 0 && static_cast<std::size_t>(teamFlag) < guilds.size();
    return isIndex ? guilds[teamFlag].get() : nullptr;
}

std::shared_ptr<CastleBattleTowerState> CastleBattleParam::GetTowerState(uint64_t towerId) const {
    const auto tower = std::ranges::find_if(
        *towerStates, [&](const auto& each) { return each && each->towerId == towerId; });
    return tower == towerStates.end() ? nullptr : *tower;
}

void CastleBattleParam::UpdateScore() {
    scores.clear();
    for (const auto& tower : towerStates) {
        // Towers still being built do not count. Captured towers with flags 0, 0 and 1 give 2 for
        // flag 0 and 1 for flag 1.
        if (tower && tower->state == State::Captured) ++scores[tower->teamFlag];
    }
}

Dictionary<uint64_t, int32_t> CastleBattleParam::GetTowerCounts() const {
    Dictionary<uint64_t, int32_t> counts;
    for (const auto& guild : guilds) {
        // Entered beforehand, so that guilds without towers appear with 0.
        if (guild) counts[guild->id] = 0;
    }
    for (const auto& tower : towerStates) {
        if (!tower || tower->state != State::Captured) continue;
        if (const GuildSimpleInfo* const holder = guildOf(tower->teamFlag)) ++counts[holder->id];
    }
    return counts;
}

Dictionary<uint64_t, int32_t> CastleBattleParam::GetScoreCounts() {
    UpdateScore();
    Dictionary<uint64_t, int32_t> counts;
    for (const auto& guild : guilds) {
        if (!guild) continue;
        const int32_t* const score = scores.find(getTeamFlag(guild->id));
        counts[guild->id] = score ? *score : 0;
    }
    return counts;
}

void CastleBattleParam::CopyFrom(const CastleBattleParam& src) {
    // Only the siege's own fields are taken over; id, seed, field and channel stay as they are.
    castleId = src.castleId;
    guilds = src.guilds;
    startTick = src.startTick;
    limitTick = src.limitTick;
    towerStates = src.towerStates;
    scores = src.scores;
}

void CastleBattleParam::doSync(ISynchronizer& s) {
    s.sync("castleId", castleId);
    s.sync("guilds", guilds);
    s.sync("startTick", startTick);
    s.sync("limitTick", limitTick);
    s.sync("towerStates", towerStates);
    s.sync("scores", scores);
}

} // namespace game
