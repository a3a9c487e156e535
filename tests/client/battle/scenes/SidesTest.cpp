/*
 * Checks what the side of a unit decides: which items it is shown with and which kind of display
 * it gets from the viewer's side.
 */
#include "client/battle/scenes/Sides.h"

#include <gmock/gmock.h>

#include "client/battle/view/Combatant.h"
#include "core/generic/EnumUtil.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

std::vector<std::string> namesOf(const CostumeOverriderByTeamFlag::Items& items) {
    std::vector<std::string> names;
    for (const auto& item : items) names.push_back(item->data()->strId);
    return names;
}

// The costume of side 0 replaces what the hero wears except his weapon, so the list holds
// WornSword_C and then the coat.
TEST(Sides, WearTheirCostumesAndKeepTheirWeapons) {
    PlayedField play("Village");
    const auto& worn = *play.hero().getInfo()->items;
    CostumeOverriderByTeamFlag sides;
    sides.Set(0, {EnumUtil<ItemType>::Parse("FinePlateCoat", false)});
    sides.Set(1, {});
    EXPECT_THAT(namesOf(sides.MakeItemList(0, worn)), testing::ElementsAre("WornSword_C", "FinePlateCoat"));
    // Side 1 was set to an empty list and side 2 was never set. Both leave the worn items as they
    // are.
    for (const int32_t without : {1, 2}) EXPECT_EQ(sides.MakeItemList(without, worn), worn);
}

TEST(Sides, SeeEachOtherAsFriendsAndEnemies) {
    PlayedField play("OgreDen");
    Monster& ogre = *play.nearest("Ogre")->monster();
    Monster& hero = play.hero();
    const std::tuple<Monster*, int32_t, HudTypeSub> cases[] = {
        {&hero, -1, HudTypeSub::Observer},   {&hero, 1, HudTypeSub::Party},
        {&hero, 0, HudTypeSub::StrongerMob}, {&hero, 2, HudTypeSub::WeakenMob},
        {&ogre, 0, HudTypeSub::StrongerMob}, {&ogre, 2, HudTypeSub::NormalMob},
    };
    // The viewer stands on side 1. The same side gives Party, side 0 StrongerMob and -1 Observer.
    // On side 2 it depends on the unit: the hero is a WeakenMob, the ogre a NormalMob.
    for (const auto& [unit, side, expected] : cases) {
        unit->teamFlag = side;
        EXPECT_EQ(hudTypeOfSide(*unit, 1), expected) << side;
    }
}

} // namespace
} // namespace game
