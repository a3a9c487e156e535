#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

struct ServiceEventScheduleSchema;

// What players read of the bonuses of events. The texts are those of the keys themselves.
namespace ServiceEventDescTool {

// A bonus above 0, in hundredths, as a factor: "1.5", "1/2".
std::string BonusValueToString(int32_t bonusValue);
std::string BuildStageBonusText(const ServiceEventScheduleSchema& eventInfo, std::string_view sep);
std::string BuildStageBonusTextForBoard(const ServiceEventScheduleSchema& eventInfo, int32_t stageId);

} // namespace ServiceEventDescTool
} // namespace game
