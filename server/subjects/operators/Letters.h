#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/json/JsonMembers.h"

namespace game {

class GameServer;

// What the operators write to players, with gifts: see Operators.h.
struct OperatorsLetter {
    struct Gift {
        // "Gold" or another kind of points, a pet, a mount or an item, by its name in the tables and the log:
        // "FineSword_A +12 tier 2 slots 3 options 11/41".
        Text thing;
        int32_t count = 1;
        JSON_MEMBERS(thing, count)

        bool operator==(const Gift&) const = default;
    };
    int32_t number = 0; // its own among all letters ever
    Text to;            // the name of a character, none for all players
    Text title, text;
    std::vector<Gift> gifts;
    JSON_MEMBERS(number, to, title, text, gifts)

    bool operator==(const OperatorsLetter&) const = default;
};

namespace OperatorsLetters {

// Leaves out those with a fault, which it logs: new tables may lack what an old letter brings.
void keepSound(std::vector<OperatorsLetter>& letters);
// Replaces all letters that players can get by these.
void post(GameServer& server, std::vector<OperatorsLetter> letters);

} // namespace OperatorsLetters
} // namespace game
