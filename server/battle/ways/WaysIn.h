#pragma once

#include <cstdint>

#include "server/State.h"

namespace game {

// How often a player may still enter his present field. A client enters once for each field that the server
// names. When the server sends a player elsewhere while he is on his way, his client may have asked to enter
// already, and then enters the new field twice. The same happens when a client asks twice for the way.
struct WaysIn {
    int32_t more = 0;      // how often besides the first time
    uint32_t setOutAt = 0; // USec, when he was last sent to a field
    // The limit of `more`. Each arrival is shown to all players in the field, and a program could save up
    // many.
    static constexpr int32_t most = 10;
};
inline const AccountState<WaysIn> waysIn("waysin");

} // namespace game
