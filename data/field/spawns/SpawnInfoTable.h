#pragma once

#include <string_view>
#include <vector>

#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/DataTable.h"

namespace game {

// What appears on which field.
class SpawnInfoTable : public DataTable<SpawnInfoData, std::string> {
public:
    static const SpawnInfoData none; // of the race "None"

    // Null for none.
    const SpawnInfoData* find(std::string_view fieldId, const RaceType& race) const;
    // The first row of a race.
    const SpawnInfoData* find(const RaceType& race) const;
    bool exists(std::string_view id) const { return Get(id) != nullptr; }

    std::vector<const SpawnInfoData*> getListOfField(std::string_view fieldId) const; // sorted by race
    std::vector<const SpawnInfoData*> getDatasOfField(std::string_view fieldId) const;
    std::vector<const SpawnInfoData*> getListOfFieldAndGroupId(std::string_view fieldId,
                                                               int32_t groupId) const;

    bool CheckTableError() const override;
};

} // namespace game
