#pragma once

#include "messages/moba/Rankings.h"
#include "server/subjects/WeeklyRanking.h"

namespace game::Rankings {

// Who is the best at it now, as players see it. Refuses a request for what has no ranking.
const WeeklyRanking::Ranks& of(GameServer& server, NetMsg::RankType type);

} // namespace game::Rankings
