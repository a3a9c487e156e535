/*
 * Builds the texts for teams and their skills by giving text keys to format together with their
 * values.
 */
#include "client/texts/TeamDescTool.h"

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"

namespace game {

std::string TeamDescTool::BuildTeamName(std::string_view teamName, bool split) {
    static constexpr std::string_view wild = "Predefined_WildMobTeam";
    // No name and the wild monsters' name come back unchanged, without the team wording.
    if (teamName.empty() || teamName == wild) return std::string(teamName);
    return format(split ? "code.teamdesctool.cs.2" : "code.teamdesctool.cs.1", teamName);
}
std::string TeamDescTool::BuildSkillName(TeamSkillType skillType) {
    return format("TeamSkillName_{0}", skillType);
}
std::string TeamDescTool::BuildSkillDesc(TeamSkillType skillType, int32_t value1, int32_t value2) {
    const auto shown = [](int32_t value) { return format("[00ff8a]{0:N0}[-]", value); };
    // The inner format makes the key for the skill; the outer one puts the coloured values into
    // its text.
    return format(format("TeamSkillDesc_{0}", skillType), shown(value1), shown(value2));
}

} // namespace game
