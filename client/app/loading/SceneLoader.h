#pragma once

#include <string>

#include "client/app/loading/SceneType.h"

namespace game {

class GameClient;

namespace SceneLoader {

// Leaves the present scene for that one.
void Load(SceneType scene);
// Moves to a field. On the map that is there already only the stage changes.
void LoadBattle(const std::string& fieldId);
// From now on, wherever that server puts the character.
void followServer(GameClient& client);

} // namespace SceneLoader
} // namespace game
