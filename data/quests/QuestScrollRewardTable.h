#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

// A number of quest scrolls that a reward may hold.
class QuestScrollRewardItem {
public:
    int32_t min = 1;
    int32_t max = 1;
    float prob = 0;

    void cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// The quest scrolls that a reward can give: see RewardData::questScrollRewardId.
class QuestScrollRewardData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string id;
    std::vector<QuestScrollRewardItem> items;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// The chance of one quest scroll.
class QuestScrollProb {
public:
    int32_t id = 0;
    float prob = 0;

    void sync(ISynchronizer& s);
};

class QuestScrollRewardTable : public DataTable<QuestScrollRewardData, std::string> {};

} // namespace game
