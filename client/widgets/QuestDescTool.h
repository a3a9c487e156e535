#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// What players read of quests.
namespace QuestDescTool {

// Why a task has failed, absent when it has no text of its own.
Text BuildTaskFailMsg(int32_t questId, int32_t taskIdx);

} // namespace QuestDescTool
} // namespace game
