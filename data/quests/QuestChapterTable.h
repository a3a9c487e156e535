#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// A chapter of quests.
class QuestChapterData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    Text fieldId; // where it is played
    Text reward;

    // Whether its quests are those of the people one meets.
    bool IsNpcQuestChapter() const { return id > 50000; }

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class QuestChapterTable : public DataTable<QuestChapterData, int32_t> {
public:
    // In the table's order.
    std::vector<const QuestChapterData*> getChaptersByField(std::string_view fieldId) const;
};

} // namespace game
