#pragma once

#include <cstdint>
#include <string>

#include "core/containers/Maybe.h"
#include "core/values/Color.h"

namespace game {

class QuestData;
class QuestInfo;
enum class QuestCategory : int32_t;

// What players read of quests.
namespace QuestDescTool {

std::string BuildChapter(int32_t chapter);
// A quest that takes a party says so.
std::string BuildTitle(const QuestData& data);
std::string BuildTitle(int32_t questId);
std::string BuildCategory(const QuestData& data);
std::string BuildCategory(QuestCategory category);
Color getColor(QuestCategory category);

std::string BuildTask(const QuestData& data, int32_t taskindex); // a task that takes a party says so
std::string BuildTaskTitle(const QuestInfo& questInfo); // of the present task, or that there is a reward
std::string BuildTaskTitle(const QuestData& quest, int32_t task);

// What the player is told of a task: that it goes on, that it has failed, what the hero does for it. Absent
// when it has no text of its own for that.
Text BuildTaskFailMsg(int32_t questId, int32_t taskIdx);
Text BuildTaskOperateMsg(int32_t questId, int32_t taskIdx);
Text BuildTaskSuccessMsg(const QuestInfo& newInfo);
Text BuildTaskFailMsg(const QuestInfo& newInfo);
Text BuildTaskOperateMsg(const QuestInfo& newInfo);

} // namespace QuestDescTool
} // namespace game
