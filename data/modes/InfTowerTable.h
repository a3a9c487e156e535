#pragma once

#include <cstdint>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// Monsters of one group that appear together.
class InfTowerSpawn {
public:
    int32_t group = 0; // an InfTowerSpawnInfoTable row
    int32_t count = 0;
    int32_t level = 0;
    Text classPrefix;
    List<SkillBuffUnit> buffs; // at most two

    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

class InfTowerWave {
public:
    std::vector<InfTowerSpawn> spawns;

    void cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// A stage of the infinite tower. The players fight one wave after the other.
class InfTowerData : public CSVTableDataMultiLine, public IData<int32_t> {
public:
    int32_t stage = 0; // from 1
    Text reward;       // a RewardTable row
    std::vector<InfTowerWave> waves;

    int32_t GetId() const override { return stage; }
    void SetId(int32_t value) override { stage = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class InfTowerTable : public DataTable<InfTowerData, int32_t> {};

} // namespace game
