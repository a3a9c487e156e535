#pragma once

#include "core/generic/Enum.h"

namespace game {

// The scene that the engine loads for each has its name; a battle has that of its map.
GAME_ENUM(SceneType, None, Logo, LoginScene, Camp, Battle, LoadingScene, SelectScene, CreateScene)

} // namespace game
