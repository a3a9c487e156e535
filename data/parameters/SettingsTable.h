#pragma once

#include <cstdint>
#include <vector>

#include "core/json/JsonMembers.h"
#include "data/framework/KeyValueTable.h"

namespace game {

// Prices and requirements of what players do with their characters.
class SettingsTable : public KeyValueTable {
public:
    std::vector<int32_t> skill; // points that take a skill from each level to the next
    std::vector<int32_t> mastery;
    JSON_MEMBERS(skill, mastery)

    // The points that it took to reach a level, 0 for one outside the list.
    int32_t getTotalUsedSkill(int32_t level) const { return totalUsed(skill, level); }
    int32_t getTotalUsedMastery(int32_t level) const { return totalUsed(mastery, level); }

protected:
    void doSync(ISynchronizer&) override {}

private:
    static int32_t totalUsed(const std::vector<int32_t>& points, int32_t level) {
        int32_t total = 0;
        for (int32_t i = 0; i < level; ++i) total += points.at(i);
        return total;
    }
};

} // namespace game
