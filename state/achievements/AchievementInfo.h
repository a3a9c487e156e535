#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "sync/ISynchronizer.h"

namespace game {

// How far a character is with its achievements (T is AchievementSchema) or daily missions
// (DailyMissionSchema).
template <class T>
class AchievementInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;                         // the character. Does not travel
    std::map<int32_t, std::shared_ptr<T>> infos; // by achievement id

    AchievementInfo() = default;
    // The first row of an id counts.
    AchievementInfo(uint64_t teamId, const std::vector<std::shared_ptr<T>>& schemas) : teamId(teamId) {
        for (const auto& row : schemas) infos.emplace(row->achievementId(), row);
    }

    // Throws when a row is missing or there twice.
    void sync(ISynchronizer& s) override {
        auto count = static_cast<int32_t>(infos.size());
        s.sync("count", count);
        if (!s.reading()) {
            for (auto& [id, row] : infos) s.sync("info", row);
            return;
        }
        infos.clear();
        for (; count > 0; --count) {
            std::shared_ptr<T> row;
            s.sync("info", row);
            if (!row || !infos.emplace(row->achievementId(), row).second) {
                throw ArgumentException("An achievement is missing or there twice");
            }
        }
    }
};

} // namespace game
