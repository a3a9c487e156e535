/*
 * Builds the texts about how many can still be bought and how long a sale or a wait lasts, and
 * finds the next reset of a limit. Text keys are put together from the names of the enumerators,
 * so these have to match the keys of the texts. Times are given as absolute and compared with the
 * current time at each call, so a countdown has to call again.
 */
#include "client/store/cells/StoreTexts.h"

#include "client/ui/windows/Window.h"

namespace game {

std::string StoreTexts::getBuyableString(int32_t cur, int32_t purchasing, int32_t limit, bool shortForm,
                                         StoreRestrictType restrictType,
                                         StoreRestrictResetType restrictResetType) {
    // Widened first, so the subtraction cannot overflow.
    const int64_t left = int64_t{limit} - cur - purchasing;
    // With a limit of 3, 1 bought and 2 under way leave 0 and give this text; 3 bought and none
    // under way give the exceeded one. It returns before the long form is added.
    if (left < 1 && purchasing > 0) return textOf("store", "inpurchasing");
    const std::string reset = toText(restrictResetType);
    std::string text =
        left < 1 ? textOf("store", "buyexceed_" + reset) : textOf("store", "buyablecount_" + reset, {left});
    if (!shortForm) text += " " + textOf("store", "restrictType_" + toText(restrictType));
    return text;
}

std::string StoreTexts::getBuyableString(const StoreData& entry, const StoreTable::PurchasedCount& count,
                                         bool shortForm) {
    if (!count.restricted) return {};
    return getBuyableString(count.bought, count.purchasing, entry.restrictLimit, shortForm,
                            entry.restrictType, entry.restrictResetType);
}

std::string StoreTexts::getBuyableString(bool forcedLock) {
    return forcedLock ? textOf("store", "buylock") : "";
}

std::string StoreTexts::getRemainTimeString(const DateTimeOffset& time) {
    // Whole seconds; the largest unit that fits is then rounded down, so 47 hours read as 1 day
    // and 90 minutes as 1 hour.
    const int64_t seconds = (time - TimeUtil::Now()) / DateTimeOffset::ticksPerSecond;
    constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
    if (seconds >= 365 * day) return textOf("store", "overyear");
    if (seconds >= day) return textOf("store", "overday", {seconds / day});
    if (seconds >= hour) return textOf("store", "overhour", {seconds / hour});
    if (seconds >= minute) return textOf("store", "overmin", {seconds / minute});
    return textOf("store", "oversec", {seconds});
}
std::string StoreTexts::getPeriodTimeString(const DateTimeOffset& time) {
    return getRemainTimeString(time) + textOf("store", "periodend");
}
std::string StoreTexts::getResetTimeString(const DateTimeOffset& time) {
    return getRemainTimeString(time) + textOf("store", "resetend");
}

// The next reset by the game's calendar, as the purchases are counted.
Maybe<DateTimeOffset> StoreTexts::nextReset(StoreRestrictResetType type) {
    switch (type) {
        case StoreRestrictResetType::Day:
            return TimeUtil::FromUSec(TimeUtil::getNextGameDayUsec());
        case StoreRestrictResetType::Week:
            return TimeUtil::FromUSec(TimeUtil::getNextGameWeekUSec());
        case StoreRestrictResetType::Month: {
            const int32_t month = TimeUtil::getGameMonth();
            // Steps from the start of the next game day until the month differs. On the 30th of a
            // month with 31 days it starts at the 31st and goes one step further, to the 1st.
            uint32_t end = TimeUtil::getNextGameDayUsec();
            while (TimeUtil::calcGameMonth(end) == month) end += TimeUtil::Const_SecPerDay;
            return TimeUtil::FromUSec(end);
        }
        // No reset: the tile then shows no countdown and plans no redraw.
        default:
            return {};
    }
}

} // namespace game
