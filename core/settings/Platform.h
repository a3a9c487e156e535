#pragma once

#include "core/generic/Enum.h"

namespace game {

// The platforms and store markets that devices, purchases and currencies belong to.
GAME_ENUM(Platform, None, Android = 100, iOS = 200, OneStore = 300, GalaxyStore = 400, Huawei = 500,
          Exe = 600, Free = 10000, Character = 20000, Standalone = 30000)

} // namespace game
