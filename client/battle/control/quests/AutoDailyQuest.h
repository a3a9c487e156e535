#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/math/Vector3.h"

namespace game {

// Keeps the player busy with daily quests: it takes on those of a chapter one after the other, and when all
// are done the hero hunts by himself. Each chapter is played in one field.
namespace AutoDailyQuest {

constexpr int32_t noChapter = -1;

void StartDailyQuestAuto(int32_t chapter);
void StartCurrentChapterDailyQuest();               // of the field where the hero is
void StartRecommendedDailyQuestAuto(int32_t level); // for a hero of that level
void StartAutoBattle();                             // the hero hunts by himself, if he does not yet

int32_t GetChapterByFieldIdExceptCamp2(std::string_view fieldId);
int32_t GetCurrentFieldChapter();
// Where a hero of that level can live on its monsters; empty when they are too strong everywhere.
std::string GetRecommendedFieldId(int32_t level);
int32_t GetRecommendedChapter(int32_t level);
// A place in one of the areas where the field's monsters live, by chance. Absent without any.
std::optional<Vector3> GetFieldSpawnPositionNpcId(std::string_view fieldId);
// The level for which the strongest monsters of the hero's field are meant, -1 without any. With
// mustStayChapterField also in a field without a chapter.
int32_t GetCurrentFieldGroupIdMax(bool mustStayChapterField);

} // namespace AutoDailyQuest
} // namespace game
