#pragma once

#include <cstdint>

namespace game {

// Takes what is due in an event, up to that day or step. Players go on meanwhile, and ask once only. Then
// they have it (EventReplies.cpp), also when the event was over by then, and open windows are drawn anew.
void takeEventReward(uint64_t eventId, int32_t dayOrStep);

} // namespace game
