#pragma once

#include <cstdint>

#include "core/values/RaceType.h"
#include "records/collections/CollectionInfo.h"
#include "records/craft/CraftInfo.h"
#include "records/team/TeamTable.h"
#include "records/team/skills/SkillInfo.h"

namespace game {

// The state of a logged-in character.
class TeamInfo {
public:
    TeamTable team;
    SkillInfo skillInfo;
    CraftInfo craft;
    CollectionInfo collection;

    uint64_t Id() const { return team.Id; }
    const Text& Name() const { return team.teamName; }
    int32_t level() const { return team.level; }
    RaceType raceType() const { return RaceType(team.raceType); }

    // 0 for a skill that is not learned.
    uint8_t getSkillLevel(int32_t skillType) const { return skillInfo.GetSkillLevel(skillType); }
    int32_t getSkillPoint() const; // free ones

    bool IsCraftAvailable(ItemType craftId) const { return craft.IsAvailable(craftId); }
};

} // namespace game
