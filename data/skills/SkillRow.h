#pragma once

#include <cstdint>
#include <string>

#include "core/values/RaceType.h"
#include "data/framework/IData.h"

namespace game {

// The base of table rows that each belong to one skill and are found by its id, "Knight.5".
class SkillRow : public IData<std::string> {
public:
    RaceType raceType;
    int32_t skillType = 0; // the skill's number within the race

    static std::string MakeId(const RaceType& raceType, int32_t skillType);

    std::string GetId() const override { return MakeId(raceType, skillType); }
    // Throws for a text that is no such id.
    void SetId(std::string id) override;
};

} // namespace game
