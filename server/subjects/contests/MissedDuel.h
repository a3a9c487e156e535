#pragma once

#include <memory>

#include "messages/arena/Arena.h"
#include "server/State.h"

namespace game {

// The end of a duel whose player had lost his line, until he is back and hears of it. Null for none.
struct MissedDuel {
    std::shared_ptr<const NetMsg::Arena_EndBattle::Result> result;
};
inline const CharacterState<MissedDuel> missedDuel("missedduel");

} // namespace game
