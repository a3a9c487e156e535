/*
 * Finds the names of the weekdays for a culture by the language at the front of its name. The
 * constructor looks the language up once and keeps a pointer into the constant table, which
 * GetDayName then reads.
 */
#include "core/text/CultureInfo.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

struct Language {
    std::string_view code;
    // Sunday comes first, since GetDayName uses the value of the DayOfWeek as the index.
    std::array<std::string_view, 7> dayNames;
};

constexpr Language languages[] = {
    {"en", {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"}},
    {"hi", {"रविवार", "सोमवार", "मंगलवार", "बुधवार", "गुरुवार", "शुक्रवार", "शनिवार"}},
    {"id", {"Minggu", "Senin", "Selasa", "Rabu", "Kamis", "Jumat", "Sabtu"}},
    {"ja", {"日曜日", "月曜日", "火曜日", "水曜日", "木曜日", "金曜日", "土曜日"}},
    {"ko", {"일요일", "월요일", "화요일", "수요일", "목요일", "금요일", "토요일"}},
    {"th", {"วันอาทิตย์", "วันจันทร์", "วันอังคาร", "วันพุธ", "วันพฤหัสบดี", "วันศุกร์", "วันเสาร์"}},
    {"zh", {"星期日", "星期一", "星期二", "星期三", "星期四", "星期五", "星期六"}},
};

} // namespace

CultureInfo::CultureInfo(std::string name) : name_(std::move(name)) {
    // "ko-KR" is looked up as "ko", while name_ keeps the whole name.
    const std::string_view code = split(name_, '-').front();
    const auto language =
        std::find_if(std::begin(languages), std::end(languages),
                     [&](const Language& known) { return equalsIgnoreCase(known.code, code); });
    if (language == std::end(languages)) throw ArgumentException("Culture is not supported: " + name_);
    dayNames_ = &language->dayNames;
}

std::string_view CultureInfo::GetDayName(DayOfWeek day) const {
    return dayNames_->at(static_cast<std::size_t>(day));
}

} // namespace game
