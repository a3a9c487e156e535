/*
 * Checks which beginner tutorial a team is offered. The table is walked in the order of its rows,
 * and the first one that is enabled, not yet passed, within its levels and satisfied in its
 * conditions wins. The second test looks at the condition on armour by itself.
 */
#include "data/tutorials/BeginnerTutorialTable.h"

#include <gtest/gtest.h>

#include "data/items/ItemSlotType.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using Condition = BeginnerTutorialData::Condition;

TEST(BeginnerTutorialTable, OffersTheFirstThatFitsTheCharacter) {
    const SampleData data;
    BeginnerTutorialTable table;
    // This row fits each level tested and comes first, so only its TRUE keeps it from being
    // offered.
    addLine(table, "Info_E_Skill,TRUE,,0,99");
    const BeginnerTutorialData& mastery =
        addLine(table, "Info_E_Strengthen,FALSE,gift,4,10,MasteryPoint;NoPet");
    const BeginnerTutorialData& vehicle = addLine(table, "Info_E_Vehicle,FALSE,,4,11");
    // Both ends of a level range count. At 4 the mastery point is still missing, at 5 it is there,
    // and a pet breaks the second condition, so both must hold.
    const struct {
        int32_t level;
        uint64_t pet;
        const BeginnerTutorialData* offered;
    } cases[] = {{3, 0, nullptr},   {4, 0, &vehicle},  {5, 0, &mastery}, {5, 1, &vehicle},
                 {10, 0, &mastery}, {11, 0, &vehicle}, {12, 0, nullptr}};
    TeamInfo team;
    for (const auto& [level, pet, offered] : cases) {
        team.team.level = level;
        team.team.selectedPetId = pet;
        EXPECT_EQ(table.GetAvailable(team), offered) << level;
    }
    team.team.level = 5;
    team.team.selectedPetId = 0;
    // Marks the mastery tutorial as passed by its bit, so the next fitting row is offered.
    team.team.tutorialState = TutorialInfoTypeUtil::ConvertToBits(mastery.Id);
    EXPECT_EQ(table.GetAvailable(team), &vehicle);
}

TEST(BeginnerTutorialData, LooksForArmourThatIsNotStrengthened) {
    TeamInfo team;
    const auto wear = [&](ItemSlotType slot, uint8_t strengthen) {
        const auto item = std::make_shared<ItemSchema>();
        item->strengthen = strengthen;
        team.inventory.equip(item, slot);
    };
    wear(ItemSlotType::Equip_Weapon, 0);
    wear(ItemSlotType::Equip_Body, 1);
    // The weapon has strength 0 too but doesn't count, and the body armour is already
    // strengthened.
    EXPECT_FALSE(BeginnerTutorialData::DoCheckCondition(team, Condition::UnEnhancedEquip));
    wear(ItemSlotType::Equip_Shield, 0);
    wear(ItemSlotType::Equip_Boots, 0);
    // The shield is also at 0 and was put on earlier, yet the boots are the answer.
    EXPECT_EQ(BeginnerTutorialData::FindUnEnhancedEquipItem(team), ItemSlotType::Equip_Boots);
    EXPECT_TRUE(BeginnerTutorialData::DoCheckCondition(team, Condition::UnEnhancedEquip));
}

} // namespace
} // namespace game
