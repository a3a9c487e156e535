/*
 * Joins race and number into a row's id, and splits such an id back into both.
 */
#include "data/skills/SkillRow.h"

#include <tuple>

#include "data/abilities/RaceKey.h"

namespace game {

std::string SkillRow::MakeId(const RaceType& raceType, int32_t skillType) {
    return makeRaceKey(raceType, skillType);
}

void SkillRow::SetId(std::string id) {
    std::tie(raceType, skillType) = splitRaceKey(id);
}

} // namespace game
