#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"
#include "data/csv/CSVTableData.h"
#include "data/field/FieldInfoDataExtension.h"
#include "data/framework/DataTable.h"
#include "data/quests/AchievementTaskType.h"
#include "data/quests/ContentType.h"

namespace game {

// When and by whom a field can be entered.
class FieldInfoData : public CSVTableData, public IData<std::string> {
public:
    std::string id; // the field's
    ContentType contentType = ContentType::None;
    int32_t sortOrder = 0; // among the fields of its kind; 0 for none
    bool pkField = false;  // players fight each other
    int32_t reqGuildLevel = 0;
    int32_t reqSkylight = 0; // the guild's points that open it
    int32_t successExp = 10;
    float duration = 10800; // of one run, in seconds
    float cooltime = 86400; // between runs
    AchievementTaskType achievementType = AchievementTaskType::None;
    List<std::shared_ptr<PeriodOfDay>> periods; // from Sunday on; empty when it is always open

    bool isDevelopState() const { return reqGuildLevel > 998; } // not open to anybody yet

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    // Periods are converted into the server's day, so the row is not written back.
    bool Set(CSVLineReader& reader) override;
    void sync(ISynchronizer& s) override;

private:
    void readPeriods(CSVLineReader& reader);
};

// Times as in FieldInfoDataExtension, which has the same questions for a row.
class FieldInfoTable : public DataTable<FieldInfoData, std::string> {
public:
    bool IsAvailableTime2(std::string_view fieldId, int32_t secsOfDay, DayOfWeek dayOfWeek) const;
    const PeriodOfDay* GetAvailablePeriod(std::string_view fieldId, int32_t secsOfDay,
                                          DayOfWeek dayOfWeek) const;
    const PeriodOfDay* GetNearestPeriod(std::string_view fieldId, int32_t curSecsOfDay,
                                        DayOfWeek dayOfWeek) const;
    std::optional<FieldInfoDataExtension::RemainSecs> GetRemainSecsToStart(std::string_view fieldId,
                                                                           int32_t curSecsOfDay,
                                                                           DayOfWeek dayOfWeek) const;

    // Whether a period of any field of the content is running. Fields that are always open don't count.
    bool IsAvailableTimeOfTimedContents(ContentType contentType, int32_t secsOfDay,
                                        DayOfWeek dayOfWeek) const;
};

} // namespace game
