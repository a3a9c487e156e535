#pragma once

#include <cstdint>
#include <string>

#include "core/values/RaceType.h"
#include "data/framework/IData.h"

namespace game {

// A skill of one race: a row of SkillTable.
class SkillData : public IData<std::string> {
public:
    RaceType raceType;
    int32_t skillType = -1;      // its number within the race
    bool isDefaultSkill = false; // new characters have it

    // The key of a skill: "Knight.5".
    static std::string MakeId(const RaceType& raceType, int32_t skillType);

    std::string GetId() const override { return MakeId(raceType, skillType); }
    void sync(ISynchronizer& s) override;
};

} // namespace game
