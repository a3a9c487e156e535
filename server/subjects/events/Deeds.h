#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/quests/AchievementTaskType.h"
#include "data/rewards/PointElem.h"

namespace game {

class Player;
class RewardInfo;
enum class JobType : int32_t;

// Something that a character has done, and that achievements, missions, events and quests may count. Who
// brings it about says so once; each subject that counts names its function at the end of its file:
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
    // Whether it counts where that target is wanted; any does for an empty one. A "Wolf@Leader" is a wolf,
    // too.
    bool isFor(std::string_view wanted) const;
    bool isLevel() const; // the highest that was reached counts, not the sum

    // Whether anything in the game brings about such deeds. What counts others can never get on.
    static bool happens(AchievementTaskType task);
};

void tellPaid(Player& player, const List<PointElem>& points); // less than 0 is paid, the rest has come in
void tellFound(Player& player, const RewardInfo& found);      // what he has got
// Call it after a character has gained experience in a job: tells the deed when its level has grown since
// `before`.
void tellJobLevel(Player& player, JobType job, int32_t before);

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

} // namespace game
