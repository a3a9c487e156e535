#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "data/quests/AchievementTaskType.h"

namespace game {

class Player;

// Something that a character has done, and that achievements, missions and events may count. Who brings it
// about says so once; each subject that counts names its function at the end of its file:
//
//     Deed{AchievementTaskType::KillMonster, "Wolf"}.tell(player);
//
//     void countInPass(Player& player, const Deed& deed) { ... }
//     const DeedCounter pass(countInPass);
struct Deed {
    AchievementTaskType task;
    std::string target; // as the task has it: a race, an item; empty for none
    int32_t count = 1;  // or the level that was reached

    void tell(Player& player) const;
    bool isLevel() const; // the highest that was reached counts, not the sum
};

class DeedCounter {
public:
    using Count = void (*)(Player& player, const Deed& deed);
    explicit DeedCounter(Count count) { all().push_back(count); }

private:
    friend Deed;
    static std::vector<Count>& all() {
        static std::vector<Count> all;
        return all;
    }
};

inline void Deed::tell(Player& player) const {
    for (const auto count : DeedCounter::all()) count(player, *this);
}

inline bool Deed::isLevel() const {
    using enum AchievementTaskType;
    constexpr AchievementTaskType levels[] = {MonsterLevel,     MaxSkillLevel, MaxJobLevel,
                                              MaxMasteryLevel,  ItemMaxLevel,  ItemMaxStrengthen,
                                              QuestMainChapter, PetMaxLevel,   InfTowerMaxLevel};
    return std::ranges::count(levels, task) > 0;
}

} // namespace game
