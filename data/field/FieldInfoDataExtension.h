#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "core/time/PeriodOfDay.h"

namespace game {

class FieldInfoData;

// The opening periods of a field. Times are seconds of the server's day and its day of the week, as
// TimeUtil::getSecsOfDay gives them. A field without a row or without periods is always open, and has none to
// give.
namespace FieldInfoDataExtension {

constexpr int32_t totalSecsOfDay = 86400;

bool IsInPeriod(int32_t curSecsOfDay, DayOfWeek dayOfWeek, const PeriodOfDay& period);
bool IsAvailableTime2(const FieldInfoData* data, int32_t secsOfDay, DayOfWeek dayOfWeek);

// The period that is running, or null.
const PeriodOfDay* GetAvailablePeriod(const FieldInfoData* data, int32_t secsOfDay, DayOfWeek dayOfWeek);
// The same, or else the one that starts next.
const PeriodOfDay* GetNearestPeriod(const FieldInfoData* data, int32_t curSecsOfDay, DayOfWeek dayOfWeek);

struct RemainSecs {
    const PeriodOfDay* inPeriod = nullptr; // the one that is running, the last of several
    int32_t secsToStart;                   // until a period starts; 0 when one starts now
    int32_t secsToEnd;                     // until a period ends, whether it is running or not
};
std::optional<RemainSecs> GetRemainSecsToStart(const FieldInfoData* data, int32_t curSecsOfDay,
                                               DayOfWeek dayOfWeek);

// Seconds to the next time that the week reaches the target. The target may lie past its day's midnight.
int32_t CalcSecsTo(int32_t curSecOfDay, DayOfWeek curDayOfWeek, int32_t targetSecsOfDay,
                   DayOfWeek targetDayOfWeek);

// The days on which a period starts, from Sunday.
std::vector<DayOfWeek> GetPeriodDays(const FieldInfoData* data);

// From the start of today to noon of tomorrow.
PeriodOfDay GetFreePeriodOfDay();

// No server has fields of its own.
constexpr bool IsAllowedServer(const FieldInfoData* /*data*/, int32_t /*serverIdx*/) {
    return false;
}

} // namespace FieldInfoDataExtension

} // namespace game
