#pragma once

#include <cstdint>

#include "server/State.h"

namespace game {

// A client enters each field that the server names. Whoever is sent elsewhere on his way there may enter the
// next one twice: his client was about to ask when it heard of it. So does who has asked twice for the way.
struct WaysIn {
    int32_t more = 0;      // besides the first time
    uint32_t setOutAt = 0; // USec, the last time
    // The limit of `more`. All who are there see him come each time, and a program would save such times up.
    static constexpr int32_t most = 10;
};
inline const AccountState<WaysIn> waysIn("waysin");

} // namespace game
