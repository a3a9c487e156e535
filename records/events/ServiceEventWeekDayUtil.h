#pragma once

#include <cstdint>

// The days of the week on which a service event takes place: one of them, or a set, which has the bit Mask.
namespace game::ServiceEventWeekDayUtil {

constexpr int32_t Sun = 1;
constexpr int32_t Mon = 2;
constexpr int32_t Tue = 4;
constexpr int32_t Wed = 8;
constexpr int32_t Thu = 16;
constexpr int32_t Fri = 32;
constexpr int32_t Sat = 64;
constexpr int32_t All = 127;
constexpr int32_t Mask = 128;

// Whether `val` has all of the days `chk`. -1 has every day.
constexpr bool hasWeekDay(int32_t val, int32_t chk) {
    if (val == -1) return true;
    return (val & Mask) != 0 ? (val & chk) == chk : val == chk;
}

} // namespace game::ServiceEventWeekDayUtil
