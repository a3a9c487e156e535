#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "core/values/RaceType.h"

namespace game {

class AchievementData;
enum class GradeType : int32_t;

// The achievements, or daily missions, of one type of task. Some types have one for each grade or race, the
// taskReq; of the others there is a single one.
class AchievementTaskSubUnit {
public:
    explicit AchievementTaskSubUnit(const AchievementData& first);

    // Where there can only be one row the first stays. Logs a row that it does not take.
    void addData(const AchievementData& row);

    // The single row, and the one for a grade or race. Null for none. Asking for the one where there is the
    // other is logged. Throws for a text that should name a grade and does not.
    const AchievementData* getData() const;
    const AchievementData* getData(GradeType grade) const;
    const AchievementData* getData(int32_t grade) const; // a GradeType by its value
    const AchievementData* getData(const RaceType& race) const;
    const AchievementData* getData(std::string_view subType) const;

private:
    enum class Key;
    struct Kind;

    const AchievementData* find(Key key, const std::string& subType) const;

    const Kind* kind_;
    std::map<std::string, const AchievementData*, std::less<>> rows_; // by the name of their grade or race
};

} // namespace game
