#pragma once

#include <cstdint>

#include "server/State.h"

namespace game {

// For which quest a character has gone into its dungeon, as his client says: several may lead into the same
// one. 0 for none.
struct PlayedQuest {
    int32_t id = 0;
};
inline const CharacterState<PlayedQuest> playedQuests("playedquest");

} // namespace game
