#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/time/TimeStringUtil.h"

namespace game {

class ContentsUnlockData;
class FieldInfoData;
class PeriodOfDay;
enum class ContentType : int32_t;

namespace FieldDescTool {

// What the rules of a dungeon tell of it.
struct FieldDescGetArgs {
    std::string fieldId;
    const ContentsUnlockData* contentUnlockData = nullptr; // that of its content, or null
    const FieldInfoData* fieldInfoData = nullptr;          // or null

    explicit FieldDescGetArgs(std::string_view dungeonId);

    ContentType contentType() const;
    int32_t duration() const; // seconds; the number of tickets where it has any
    int32_t cooltime() const; // seconds
    int32_t maxCountPerDay() const;
    // The hours at which the field is open, and at which guilds may bid for it. Absent when there are none.
    List<std::shared_ptr<PeriodOfDay>> periods() const;
    List<TimeStringUtil::Period> bidPeriods() const;
};

} // namespace FieldDescTool
} // namespace game
