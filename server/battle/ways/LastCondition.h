#pragma once

#include <string>

#include "server/State.h"
#include "server/battle/ways/Condition.h"
#include "sync/ISynchronizer.h"

namespace game {

class TeamInfo;

// How and where a player has left his character. Condition::restore gives it back to him.
struct LastCondition {
    Condition condition;
    Text field;      // where it stood; empty for nowhere in particular
    uint32_t at = 0; // USec, 0 for never

    void sync(ISynchronizer& s) {
        condition.sync(s);
        s.sync("field", field);
        s.sync("at", at);
    }
    void keep(TeamInfo& team) const; // writes into the character's own row what that has fields for
};
inline const CharacterState<LastCondition> lastConditions("condition");

// The field to which the place of Player::condition belongs. It is not always the player's present field: on
// his way to another one he has not stood there yet.
inline const CharacterState<std::string> lastFields("lastfield");

// Whether a player who has just come back to the game gets the same protection as one who arrives at the
// entry of the field (protectArrival): his enemies may wait where he stood. He gets none after a short
// absence, as when he has only lost his connection.
struct WakingUp {
    bool isSafe = false;
};
inline const CharacterState<WakingUp> wakingUp("wakingup");

} // namespace game
