/*
 * Looks up the names of families by number and those of the kinds of family members by enumerator.
 */
#include "client/texts/FamilyDescTool.h"

#include "client/ui/windows/Window.h"
#include "records/social/FamilyMemberType.h"

namespace game {

std::string FamilyDescTool::BuildName(int32_t id) {
    return textOf("familynames", id);
}
std::string FamilyDescTool::BuildTypeName(FamilyMemberType type) {
    return textOf("familytypes", type);
}

} // namespace game
