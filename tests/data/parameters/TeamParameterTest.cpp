/*
 * Checks what the team's starting parameters lose in the pack and which stone a race starts with.
 * The stone depends on the class in the race's row of the ChrTable, so each row is added before
 * its race is asked for.
 */
#include "data/parameters/TeamParameter.h"

#include <gmock/gmock.h>

#include "data/characters/ChrTable.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/PackLosses.h"

namespace game {
namespace {

TEST(TeamParameter, OnlyTheTutorialIsNotInThePack) {
    // The text adds one potion, so that the members of a potion are compared too.
    EXPECT_THAT(packLosses<TeamParameter>(R"({"initialPotions": [{}]})"),
                testing::ElementsAre("tutorialFieldId"));
}

TEST(TeamParameter, CastersStartWithAStoneForMagicalAttack) {
    TestRegistry registry;
    auto& races = registry.addTable<ChrTable>();
    const std::pair<BaseAbilityClassType, int> cases[] = {{BaseAbilityClassType::Healer, 4842},
                                                          {BaseAbilityClassType::Wizard, 4842},
                                                          {BaseAbilityClassType::Warlock, 4842},
                                                          {BaseAbilityClassType::Knight, 4840}};
    for (const auto& [classType, stone] : cases) {
        // Each race is named after its class just to give every case a row of its own; the class
        // set in that row is what counts.
        const RaceType race(EnumUtil<BaseAbilityClassType>::ToString(classType));
        addRow(races, race).classType = classType;
        EXPECT_EQ(TeamParameter::getInitOptionItemType(race), ItemType{stone}) << race.ToString();
    }
    // Wolf has no row, and an unknown race gets the same stone as the Knight.
    EXPECT_EQ(TeamParameter::getInitOptionItemType(RaceType("Wolf")), ItemType{4840});
}

} // namespace
} // namespace game
