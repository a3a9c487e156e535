#pragma once

#include <string_view>

#include "data/quests/QuestTaskType.h"
#include "state/quests/QuestProgress.h"
#include "tools/Battle/Say.h"

namespace game {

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
    void progress(QuestTaskType type, const QuestProgress::Test& counts);

    TeamInfo& team_;
    const Say say_;
};

} // namespace game
