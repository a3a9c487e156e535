#pragma once

#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

// What somebody in the field says while the player has a task of a quest. A line of the source for each
// message.
class QuestChatBalloonData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t questId = 0;
    int32_t taskIdx = 0;              // below 100
    Text targetId;                    // who says it: a person of the field
    std::vector<LocalStringSet> msgs; // one after another

    void SetNation(LanguageType nation);

    int32_t GetId() const override { return questId * 100 + taskIdx; }
    void SetId(int32_t id) override;
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // it has no written form
    void sync(ISynchronizer& s) override;
};

class QuestChatBalloonTable : public LocalTable<QuestChatBalloonData, int32_t> {
public:
    const QuestChatBalloonData* Find(int32_t questId, int32_t taskIdx) const {
        return Get(questId * 100 + taskIdx);
    }
};

} // namespace game
