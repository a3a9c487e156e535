#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/time/DayOfWeek.h"

namespace game {

// How the dates of a language are written. Numbers look the same in all of them.
class CultureInfo {
public:
    // By a name such as "ko-KR", "zh-Hant" or "en", in any case. Throws ArgumentException for a language in
    // which the game does not appear.
    explicit CultureInfo(std::string name);

    const std::string& Name() const { return name_; }
    std::string_view GetDayName(DayOfWeek day) const;

private:
    std::string name_;
    const std::array<std::string_view, 7>* dayNames_;
};

} // namespace game
