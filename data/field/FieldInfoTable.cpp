/*
 * Reads the rows that say when and under which conditions a field can be entered, and answers
 * questions about their opening periods by field id. Set takes the cells of a CSV line in order
 * and readPeriods unfolds its schedules into single periods, sorted and numbered. The table's
 * queries look up the row and hand it to the function of the same name in FieldInfoDataExtension,
 * which accepts a null row.
 */
#include "data/field/FieldInfoTable.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool FieldInfoData::Set(CSVLineReader& reader) {
    // Each call on the reader takes the next cell, so the order of these lines is the order of the
    // columns. A line without an id is refused before anything else is read.
    id = reader.Next();
    if (id.empty()) return false;
    contentType = reader.ParseEnum(ContentType::None);
    sortOrder = reader.ParseInt();
    pkField = reader.ParseBool();
    reqGuildLevel = reader.ParseInt();
    reqSkylight = reader.ParseInt();
    successExp = reader.ParseInt();
    duration = reader.ParseFloat();
    cooltime = reader.ParseFloat();
    achievementType = reader.ParseEnum(AchievementTaskType::None);
    readPeriods(reader);
    return true;
}

// Sorts them by their starts, and numbers them.
static void AlignPeriods(std::vector<std::shared_ptr<PeriodOfDay>>& periods) {
    std::ranges::stable_sort(periods,
                             [](const auto& a, const auto& b) { return PeriodOfDay::Compare(*a, *b); });
    // The number is the place after sorting, counted from 0, so it must be given last.
    for (int32_t round = 0; round < std::ssize(periods); ++round) periods[round]->round = round;
}

// Ten schedules: days, start and end. Each makes a period on each of its days.
void FieldInfoData::readPeriods(CSVLineReader& reader) {
    // Schedules may come in any order, so all are gathered before sorting and then replace the old
    // periods at once.
    std::vector<std::shared_ptr<PeriodOfDay>> found;
    for (int32_t schedule = 0; schedule < 10; ++schedule) {
        const List<DayOfWeek> days = reader.ParseEnumList<DayOfWeek>(';', PeriodOfDay::EveryDay);
        const Text start = reader.ParseString();
        const Text end = reader.ParseString();
        // Equal times, two empty cells included, mean that the schedule is unused. The test comes
        // after all three cells are read, or the next schedule would start at the wrong cell.
        if (start == end) continue;
        // A schedule on three days makes three periods with the same hours.
        for (const DayOfWeek day : days) {
            found.push_back(std::make_shared<PeriodOfDay>(TimeUtil::ParsePeriod(day, start, end)));
        }
    }
    AlignPeriods(found);
    periods = std::move(found);
}

void FieldInfoData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.syncenum("contentType", contentType);
    s.sync("sortOrder", sortOrder);
    s.sync("pkField", pkField);
    s.sync("reqGuildLevel", reqGuildLevel);
    s.sync("reqSkylight", reqSkylight);
    s.sync("successExp", successExp);
    s.sync("duration", duration);
    s.sync("cooltime", cooltime);
    s.syncenum("achievementType", achievementType);
    s.sync("periods", periods);
    // The period queries dereference every entry without a test, so nulls that were read are
    // dropped here. An absent list is left alone.
    if (s.reading() && periods.present()) std::erase(periods.edit(), nullptr);
}

bool FieldInfoTable::IsAvailableTime2(std::string_view fieldId, int32_t secsOfDay,
                                      DayOfWeek dayOfWeek) const {
    // An unknown field gives a null row, which counts as always open.
    return FieldInfoDataExtension::IsAvailableTime2(Get(fieldId), secsOfDay, dayOfWeek);
}

const PeriodOfDay* FieldInfoTable::GetAvailablePeriod(std::string_view fieldId, int32_t secsOfDay,
                                                      DayOfWeek dayOfWeek) const {
    return FieldInfoDataExtension::GetAvailablePeriod(Get(fieldId), secsOfDay, dayOfWeek);
}

const PeriodOfDay* FieldInfoTable::GetNearestPeriod(std::string_view fieldId, int32_t curSecsOfDay,
                                                    DayOfWeek dayOfWeek) const {
    return FieldInfoDataExtension::GetNearestPeriod(Get(fieldId), curSecsOfDay, dayOfWeek);
}

std::optional<FieldInfoDataExtension::RemainSecs> FieldInfoTable::GetRemainSecsToStart(
    std::string_view fieldId, int32_t curSecsOfDay, DayOfWeek dayOfWeek) const {
    return FieldInfoDataExtension::GetRemainSecsToStart(Get(fieldId), curSecsOfDay, dayOfWeek);
}

bool FieldInfoTable::IsAvailableTimeOfTimedContents(ContentType contentType, int32_t secsOfDay,
                                                    DayOfWeek dayOfWeek) const {
    return std::ranges::any_of(GetAll(), [&](const FieldInfoData* row) {
        // The test for periods is needed because IsAvailableTime2 is true for a row that has none,
        // and one such row would make the whole content count as running.
        return row->contentType == contentType && !row->periods.empty() &&
               FieldInfoDataExtension::IsAvailableTime2(row, secsOfDay, dayOfWeek);
    });
}

} // namespace game
