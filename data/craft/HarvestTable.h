#pragma once

#include <cstdint>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

class ResourceData;
class TeamInfo;

// How gathering goes at the resources of a level, before the character's job level changes it.
class HarvestData : public CSVTableData, public IData<int32_t> {
public:
    int32_t level = 0;
    float cooltime = 0;
    float prob = 0; // in percent
    float duration = 0;

    int32_t GetId() const override { return level; }
    void SetId(int32_t value) override { level = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class HarvestTable : public DataTable<HarvestData, int32_t> {
public:
    struct CooltimeAndProbability {
        float cooltime;
        float probability; // from 0 to 1
    };

    // The waiting time and the chances of a character at a resource. When the tables lack one of the levels,
    // it logs an error and gives a cooltime of 1 and no chance.
    CooltimeAndProbability CalcCooltimeAndProbability(const TeamInfo& teamInfo,
                                                      const ResourceData& resrcData) const;
};

} // namespace game
