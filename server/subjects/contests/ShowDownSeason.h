#pragma once

#include "core/time/TimeUtil.h"
#include "messages/showdown/ShowDownSingle.h"

namespace game {

// A season of showdowns is a game week. On its last day nobody fights: then its ranks bring their rewards.
struct ShowDownSeason {
    int32_t week;
    NetMsg::ShowDownSingleSeasonPhase phase;
    uint32_t phaseEndSec; // USec

    static ShowDownSeason now() {
        using enum NetMsg::ShowDownSingleSeasonPhase;
        const int32_t today = TimeUtil::getGameDay(), lastDay = TimeUtil::getGameWeek() * 7 + 6;
        const bool isOver = today == lastDay;
        return {TimeUtil::getGameWeek(), isOver ? OffSeason : InBattle,
                TimeUtil::CalcEndOfDayInUSec(isOver ? lastDay : lastDay - 1)};
    }
};

} // namespace game
