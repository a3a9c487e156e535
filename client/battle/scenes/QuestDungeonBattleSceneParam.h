#pragma once

#include <cstdint>
#include <string>

#include "client/battle/scenes/BattleSceneParam.h"

namespace game {

// The dungeon of a quest.
class QuestDungeonBattleSceneParam : public BattleSceneParam {
public:
    static void GoToBattle(const std::string& dungeonId, int32_t questId);
};

} // namespace game
