#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/IData.h"
#include "data/quests/QuestActionType.h"
#include "data/quests/QuestTask.h"

namespace game {

GAME_ENUM(QuestCategory,
          Main, // the story
          Daily, Weekly,
          Scroll, // begun with a quest scroll
          Special, NotUse,
          BattleStage, // made by a battle on the spot
          NpcQuest)

// A quest: a row of QuestTable.
class QuestData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t id = 0;
    QuestCategory category = QuestCategory::Special;
    int32_t chapter = 0; // a row of QuestChapterTable, 0 for none
    Text tag;
    List<std::string> reward; // rows of RewardTable
    int32_t preQuest = 0;     // the quest that comes before it, 0 for none
    int32_t levelMin = 0;     // 0 with levelMax 0: for any level
    int32_t levelMax = 0;
    std::vector<QuestTask> tasks; // one after the other

    // Null for an index outside the list.
    const QuestTask* getTask(int32_t taskIdx) const;
    bool checkLevel(int32_t level) const;

    static QuestActionType GetAction(QuestTaskType taskType);
    // The same for a step that a whole party works on. None for any other.
    static QuestActionType GetPartyAction(QuestTaskType taskType);

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
