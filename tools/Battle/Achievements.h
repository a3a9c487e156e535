#pragma once

#include <cstdint>
#include <memory>

#include "data/quests/AchievementTaskType.h"
#include "records/events/EventUserInfo.h"
#include "state/events/BattlePassEventHandlerBase.h"
#include "tools/Battle/Say.h"

namespace game {

class AchievementData;

// Counts what a character does for its achievements, its daily missions and the battle pass, and gives it
// their rewards.
class Achievements {
public:
    Achievements(TeamInfo& team, Say say);

    void did(AchievementTaskType task);

private:
    class BattlePass : public BattlePassEventHandlerBase {
        void OnEventActivated() override {}
        void OnEventDeactivated() override {}
        void OnEventInfoChanged() override {}
    };

    template <class Progress>
    void count(const AchievementData* row, Progress& progress);
    void countInPass(AchievementTaskType task);

    TeamInfo& team_;
    const Say say_;
    EventUserInfo account_;
    BattlePass pass_;
};

} // namespace game
