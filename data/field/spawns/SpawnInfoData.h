#pragma once

#include <cstdint>
#include <string>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "data/framework/IData.h"

namespace game {

class MersenneTwister;

// How monsters of one race appear on one field.
class SpawnInfoData : public CSVTableDataMultiLine, public IData<std::string>, public ISpawnInfoData {
public:
    std::string id; // "field.race"
    Text fieldId;
    int32_t groupId = 0; // within the field
    // Seconds of this device's day at which they appear, in place of the delays. Does not travel.
    List<int32_t> spawnTimeInSecOfDay;

    int32_t getLevel(MersenneTwister&) const { return level; }

    std::string GetId() const override { return id; }
    Text GetSpawnInfoId() const override { return id; }

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

} // namespace game
