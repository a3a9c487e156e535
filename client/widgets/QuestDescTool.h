#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// What players read of quests.
namespace QuestDescTool {

// What the player is told of a task: that it goes on, that it has failed, what the hero does for it. Absent
// when it has no text of its own for that.
Text BuildTaskSuccessMsg(int32_t questId, int32_t taskIdx);
Text BuildTaskFailMsg(int32_t questId, int32_t taskIdx);
Text BuildTaskOperateMsg(int32_t questId, int32_t taskIdx);

} // namespace QuestDescTool
} // namespace game
