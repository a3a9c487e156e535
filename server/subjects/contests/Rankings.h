#pragma once

#include "messages/character/Rankings.h"
#include "server/subjects/contests/WeeklyRanking.h"

namespace game {

class TeamInfo;

namespace Rankings {

// The best characters of a ranking, as players see them: at least a hundred, if there are. Refuses a type
// that has no ranking.
const WeeklyRanking::Ranks& best(GameServer& server, NetMsg::RankType type);
// The character's entry; null as long as it has none.
std::shared_ptr<RankSchema> find(GameServer& server, NetMsg::RankType type, uint64_t teamId);

// What the database ranks all characters by.
struct Points {
    float level = 0, jobLevel = 0, tower = 0; // 0 for none
};
Points pointsOf(const TeamInfo& team);

} // namespace Rankings
} // namespace game
