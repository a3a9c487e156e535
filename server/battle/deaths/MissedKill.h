#pragma once

#include <memory>

#include "messages/battle/Deaths.h"
#include "server/State.h"

namespace game {

// Who has killed the character while its player had lost his line, until he is back and hears of it. Null for
// nobody.
struct MissedKill {
    std::shared_ptr<NetMsg::PvpStateNotify> news;
};
inline const CharacterState<MissedKill> missedKill("missedkill");

} // namespace game
