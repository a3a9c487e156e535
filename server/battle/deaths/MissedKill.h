#pragma once

#include <memory>

#include "messages/battle/Deaths.h"
#include "server/State.h"

namespace game {

// Tells a player who has killed his character while his connection was lost. It is sent when he is back; null
// for nothing to tell.
struct MissedKill {
    std::shared_ptr<NetMsg::PvpStateNotify> news;
};
inline const CharacterState<MissedKill> missedKill("missedkill");

} // namespace game
