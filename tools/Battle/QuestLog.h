#pragma once

#include <functional>
#include <string_view>

#include "data/quests/QuestTaskType.h"
#include "tools/Battle/Say.h"

namespace game {

class QuestInfo;
class QuestTask;
class RaceType;
class TeamInfo;

// Brings a character's quests on, and gives it their rewards.
class QuestLog {
public:
    // A character without a quest begins the story and takes the daily quest for its level.
    QuestLog(TeamInfo& team, Say say);

    void killed(const RaceType& race);
    void visited(std::string_view npcId);

private:
    // Counts in the quests whose current step has the type and passes the test.
    void progress(QuestTaskType type, const std::function<bool(const QuestTask& task)>& counts);
    void finish(const QuestInfo& quest);

    TeamInfo& team_;
    const Say say_;
};

} // namespace game
