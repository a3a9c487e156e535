#pragma once

#include "core/time/TimeUtil.h"
#include "messages/showdown/ShowDownSingle.h"
#include "server/battle/Course.h"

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
    // Whether a fight that begins now is one of it: who fights has set out before.
    bool counts() const {
        const uint32_t left = phaseEndSec - TimeUtil::GetCurrentUSec();
        return phase == NetMsg::ShowDownSingleSeasonPhase::InBattle ||
               left + Course::longestStart >= TimeUtil::Const_SecPerDay;
    }
};

} // namespace game
