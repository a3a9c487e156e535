#pragma once

#include <string>

#include "core/values/RaceType.h"
#include "data/framework/DataTable.h"

namespace game {

// How monsters of one race appear on one field.
class SpawnInfoData : public IData<std::string> {
public:
    std::string id; // "field.race"
    RaceType race;
    int32_t level = 1;

    std::string GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

class SpawnInfoTable : public DataTable<SpawnInfoData, std::string> {
public:
    // The first row of a race, or null.
    const SpawnInfoData* find(const RaceType& race) const;
};

} // namespace game
