#pragma once

#include <cstdint>
#include <string_view>

#include "core/generic/Enum.h"

namespace game {

// The kinds of events that the server runs.
GAME_ENUM(EventDataType, None, Attendance_7 = 11, Attendance_14 = 13, Attendance_30, ReturnUser = 21,
          Connect = 31, ConnectGlobalFieldReward, StarterPack = 41, Achievement = 51, GlobalDrop = 61,
          Hottime = 71, PremiumPass = 81, BringBack = 91, NpcSummon = 101, HuntNpcSummon,
          EventGame_RandomPick = 111, EventGame_RSP, EventGame_ZozeZizara, BattlePass = 121)

// Who takes part in an event: the account or each character.
GAME_ENUM(EventRestrictType, None, User, Character)

namespace EventDataTypeUtil {

inline bool IsConnect(EventDataType type) {
    return type == EventDataType::Connect || type == EventDataType::ConnectGlobalFieldReward;
}

} // namespace EventDataTypeUtil

// The day of a premium pass, EventDataInfo::subType.
namespace PrePassDay {

inline constexpr uint32_t None = 0;
inline constexpr uint32_t Day1 = 1;

} // namespace PrePassDay

// What the name of an event in a store entry contains, in lower case. It tells the event's kind.
namespace EventDataTypeString {

inline constexpr std::string_view StarterPack = "starter";
inline constexpr std::string_view LevelCheckAchievement = "levelcheck";
inline constexpr std::string_view PremiumPass = "premiumpass";

} // namespace EventDataTypeString

} // namespace game
