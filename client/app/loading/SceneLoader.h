#pragma once

#include "client/app/loading/SceneType.h"

namespace game::SceneLoader {

// Leaves the present scene for that one.
void Load(SceneType scene);

} // namespace game::SceneLoader
