#include "data/skills/SkillRow.h"

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

std::string SkillRow::MakeId(const RaceType& raceType, int32_t skillType) {
    return format("{0}.{1}", raceType, skillType);
}

void SkillRow::SetId(std::string id) {
    const std::vector<std::string_view> parts = split(id, '.');
    if (parts.size() < 2) throw FormatException("No id of a skill: " + id);
    skillType = parse<int32_t>(parts[1]);
    raceType = RaceType(std::string(parts[0]));
}

} // namespace game
