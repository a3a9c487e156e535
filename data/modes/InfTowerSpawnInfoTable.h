#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "data/framework/DataTable.h"

namespace game {

class MersenneTwister;

// Monsters that may appear in the infinite tower.
class InfTowerSpawnInfo : public ISpawnInfoData {
public:
    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// A group of which one is chosen for each place.
class InfTowerSpawnInfoData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t groupId = 0; // from 1
    std::vector<InfTowerSpawnInfo> infos;

    // Draws a row of the group, each with the same chance; null for an empty group. Takes one draw.
    const InfTowerSpawnInfo* Pick(MersenneTwister& random) const;

    int32_t GetId() const override { return groupId; }
    void SetId(int32_t value) override { groupId = value; }
    bool checkError() const override { return groupId > 0; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class InfTowerSpawnInfoTable : public DataTable<InfTowerSpawnInfoData, int32_t> {
public:
    bool CheckTableError() const override;
};

} // namespace game
