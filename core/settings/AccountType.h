#pragma once

#include "core/generic/Enum.h"

namespace game {

// The account systems that a player signs in with.
GAME_ENUM(AccountType, None = -1,
          PGS, // the game services of the Android store
          Guest, Google, Apple, Facebook, Metamask, Pelandro, Quorvane, Firebase, Huawei,
          FakeClient = 100 // a simulated client
)

} // namespace game
