#pragma once

#include "records/base/TeamComponentSchemaBase.h"

namespace game {

// A character's main quest and its three daily quests. A quest is its id, 0 for none, the index of its
// current task and the progress of that task.
class QuestSchema : public TeamComponentSchemaBase {
public:
    int32_t mainQuestId = 0;
    int32_t mainQuestTask = 0;
    int32_t mainQuestCur = 0;
    int32_t dailyQuestId0 = 0;
    int32_t dailyQuestTask0 = 0;
    int32_t dailyQuestProgress0 = 0;
    uint32_t dailyQuestExpired0 = 0; // when the quest ends
    int32_t dailyQuestId1 = 0;
    int32_t dailyQuestTask1 = 0;
    int32_t dailyQuestProgress1 = 0;
    uint32_t dailyQuestExpired1 = 0;
    int32_t dailyQuestId2 = 0;
    int32_t dailyQuestTask2 = 0;
    int32_t dailyQuestProgress2 = 0;
    uint32_t dailyQuestExpired2 = 0;

    using TeamComponentSchemaBase::TeamComponentSchemaBase;

    // Leaves no quest.
    void Clear() { *this = QuestSchema(teamId); }

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
