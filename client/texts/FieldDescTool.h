#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "core/values/Color.h"

namespace game {

class SpawnInfoData;

// What players read of fields and dungeons.
namespace FieldDescTool {

struct FieldDescGetArgs;

std::string buildFieldName(std::string_view fieldId);
std::string buildFieldWarpPointName(
    std::string_view fieldWarpId); // of a gate that leads to a place of its own
std::string buildFieldDesc(std::string_view fieldId);

// The rules of a dungeon, with its times, tickets and opening hours. An edition may have a text of its own.
// The text is that of the dungeon, or another one by its key.
std::string buildDungeonDesc(std::string_view dungeonId);
std::string buildDungeonDesc(std::string_view key, std::string_view dungeonId);
std::string doBuildDungeonDesc(std::string_view fmt, const FieldDescGetArgs& args); // any text

Color getDifficultyColor(int32_t idx); // from 0; white beyond 4
std::string buildDangerLevel(int32_t recommendedBattlePower, int32_t myBattlePower);
std::string buildDungeonAreaEnter(int32_t area);
std::string buildDungeonAreaClear(int32_t area);
std::string buildResourceDungeonStatus(int32_t dungeonParticipants); // how crowded it is; "-" below 0
std::string buildFieldDataRecommendLevelDesc(std::span<const SpawnInfoData* const> spawndata);

} // namespace FieldDescTool
} // namespace game
