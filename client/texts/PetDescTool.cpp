/*
 * Builds the names, description and status line of pets. A full name joins what the owner calls
 * the pet with the name of its type, and a description is put together from those of the skills
 * that its race has.
 */
#include "client/texts/PetDescTool.h"

#include "client/texts/SkillDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrData.h"
#include "data/skills/SkillTable.h"
#include "records/team/pets/PetSchemaBase.h"
#include "records/units/MonsterInfo.h"

namespace game {

std::string PetDescTool::buildName(std::string_view id) {
    return textOf("petnames", id);
}

// The custom name is used as it is; without one, the team name is filled into the "default" text
// of the same table.
std::string PetDescTool::buildCustomName(std::string_view customName, std::string_view teamName) {
    if (!customName.empty()) return std::string(customName);
    return teamName.empty() ? "" : textOf("petnames", "default", {teamName});
}
std::string PetDescTool::buildFullName(const PetSchemaBase& pet, std::string_view teamName) {
    const std::string own = buildCustomName(pet.customName, teamName);
    // With an own name "Rex", the type follows on a second line in size 18. Without one the line
    // break is dropped too, so no blank line stands above the type.
    return format("{0}{1}<size=18>{2}</size>", own, own.empty() ? "" : "\n", buildName(pet.type));
}

std::string PetDescTool::buildDesc(const std::shared_ptr<MonsterInfo>& monster) {
    const ChrData* const row = monster ? monster->data() : nullptr;
    // Covers both a null monster and one without a row, before the skill table is needed.
    if (!row) return "";
    std::string text;
    for (const SkillData* const skill : Data::LoadedTable<SkillTable>().GetSkills(row->GetSkillId()))
        text += SkillDescTool::buildDesc(monster, *skill) + "\n";
    return text;
}

std::string PetDescTool::buildStatus(const PetSchemaBase&, bool riding) {
    return textOf("petstatus", riding ? "riding" : "waiting");
}

} // namespace game
