#include "core/definitions/MonsterRaceTypeUtil.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

// The classes of heroes in the order of their bits.
constexpr std::array<std::string_view, 14> heroNames = {
    "ShadowArrow",   "Crusader",    "Babarian", "Panacea",   "DarkWizard",    "DarkMage", "Assassin",
    "AssassinClone", "SwordMaster", "Saint",    "Musketier", "SorceryKnight", "Slayer",   "Guardian"};

} // namespace

uint32_t MonsterRaceTypeUtil::GetHeroFlag(std::string_view name) {
    const auto found = std::ranges::find(heroNames, name);
    return found == heroNames.end() ? 0 : 1u << (found - heroNames.begin());
}

} // namespace game
