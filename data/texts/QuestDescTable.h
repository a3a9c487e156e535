#pragma once

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

// What a quest is about, at length.
class QuestDescData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t id = 0; // of the quest
    LocalStringSet msg;

    void SetNation(LanguageType nation) { msg.SetNation(nation); }

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool checkError() const override { return id != 0; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class QuestDescTable : public LocalTable<QuestDescData, int32_t> {};

} // namespace game
