#pragma once

#include <string>

#include "server/State.h"
#include "server/battle/ways/Condition.h"
#include "sync/ISynchronizer.h"

namespace game {

class TeamInfo;

// How and where its player has left a character: Condition::restore goes on from there.
struct LastCondition {
    Condition condition;
    Text field;      // where it stood; empty for nowhere in particular
    uint32_t at = 0; // USec, 0 for never

    void sync(ISynchronizer& s) {
        condition.sync(s);
        s.sync("field", field);
        s.sync("at", at);
    }
    void keep(TeamInfo& team) const; // what the character's own row has of it
};
inline const CharacterState<LastCondition> lastConditions("condition");

// Where the place of Player::condition is. Who is on his way to another field has not stood there.
inline const CharacterState<std::string> lastFields("lastfield");

// Whether the next field is as safe as at its gate for who comes back to where he stood: his enemies may wait
// there while his client still loads. Not for who has only lost his line.
struct WakingUp {
    bool isSafe = false;
};
inline const CharacterState<WakingUp> wakingUp("wakingup");

} // namespace game
