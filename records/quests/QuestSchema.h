#pragma once

#include "records/base/TeamComponentSchemaBase.h"
#include "sync/ISynchronizer.h"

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
    void doSync(ISynchronizer& s) override {
        s.sync("mainQuestId", mainQuestId);
        s.sync("mainQuestTask", mainQuestTask);
        s.sync("mainQuestCur", mainQuestCur);
        s.sync("dailyQuestId0", dailyQuestId0);
        s.sync("dailyQuestTask0", dailyQuestTask0);
        s.sync("dailyQuestProgress0", dailyQuestProgress0);
        s.sync("dailyQuestExpired0", dailyQuestExpired0);
        s.sync("dailyQuestId1", dailyQuestId1);
        s.sync("dailyQuestTask1", dailyQuestTask1);
        s.sync("dailyQuestProgress1", dailyQuestProgress1);
        s.sync("dailyQuestExpired1", dailyQuestExpired1);
        s.sync("dailyQuestId2", dailyQuestId2);
        s.sync("dailyQuestTask2", dailyQuestTask2);
        s.sync("dailyQuestProgress2", dailyQuestProgress2);
        s.sync("dailyQuestExpired2", dailyQuestExpired2);
    }
};

} // namespace game
