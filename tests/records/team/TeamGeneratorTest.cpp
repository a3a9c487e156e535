/*
 * Generates new teams and checks what they start with: level and experience, stacks of materials,
 * equipment, a first skill and the shortcuts to use them, and also rented costumes. The fixture
 * fills small tables in the registry, and the generator draws on them together with the
 * TeamParameter in start. Tests change start before they generate, since the result is built from
 * the parameters at that moment.
 */
#include "records/team/TeamGenerator.h"

#include <gmock/gmock.h>

#include "data/characters/ChrTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/characters/presets/MonsterInitialEquipTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/loading/CsvLoader.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/TeamParameter.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr ItemType hpPotion{1}, mpPotion{2}, stone{3}, bread{4}, soup{5}, sword{6}, lost{7};

// Knights start with a sword, and with the skill 5 since they can learn 4 only later.
class NewTeam : public testing::Test {
protected:
    NewTeam() {
        registry.add<Data::CsvMultiLineLoader<LevelTable>>("LevelTable");
        // The id stands on a line of its own, and the rows below it with an empty id belong to it.
        // The file has to be written before loadTable reads it.
        registry.write("LevelTable.csv", "id,level,C\nmonsterV2\n,1,100\n,2,200\n");
        Data::loadTable<LevelTable>();
        registry.addTable<GameParameters>();
        start.hpPotionType = hpPotion;
        start.mpPotionType = mpPotion;
        start.initStrengthenItemType = stone;
        // The first flag asks for a shortcut and the second sets its autouse: bread gets no
        // shortcut, soup gets one without autouse. The entry with a count of 0 must add neither a
        // stack nor a shortcut.
        start.initialPotions = {{bread, 3, false, true}, {soup, 4, true, false}, {soup, 0, true, true}};
        start.initOptionItemCount = 0;

        auto row = std::make_unique<ItemData>();
        row->id = sword;
        row->slot = ItemSlotType::Equip_Weapon;
        registry.addTable<ItemTable>().Add(std::move(row));
        auto equips = std::make_unique<MonsterInitialEquipData>();
        equips->raceType = knight;
        // There is no row for lost in the ItemTable, so the generator has to pass over it.
        equips->list = {lost, sword};
        registry.addTable<MonsterInitialEquipTable>().Add(std::move(equips));

        auto chr = std::make_unique<ChrData>();
        chr->id = knight;
        registry.addTable<ChrTable>().Add(std::move(chr));
        // Skill 3 is no default skill and 4 needs level 2, which leaves 5 and 6; the earlier one
        // is expected.
        for (const auto& [type, isDefault, reqLevel] :
             {std::tuple(3, false, 1), {4, true, 2}, {5, true, 1}, {6, true, 1}}) {
            auto skill = std::make_unique<SkillData>();
            skill->raceType = knight;
            skill->skillType = type;
            skill->isDefaultSkill = isDefault;
            skills.Add(std::move(skill));
            auto node = std::make_unique<SkillTreeData>();
            node->raceType = knight;
            node->skillType = type;
            node->reqLevel = reqLevel;
            tree.Add(std::move(node));
        }
        // Rows put in with Add have not been through loading, so the step that follows loading is
        // called by hand once all are in.
        skills.OnPostLoadData(false);
        tree.OnPostLoadData(false);
    }

    const RaceType knight{"Knight"};
    // Members are initialised in the order of their declaration, so the registry must stand before
    // the tables that are added to it.
    TestRegistry registry;
    TeamParameter& start = registry.addTable<TeamParameter>();
    SkillTable& skills = registry.addTable<SkillTable>();
    SkillTreeTable& tree = registry.addTable<SkillTreeTable>();
};

std::vector<std::tuple<int32_t, int32_t, bool>> slotsOf(const TeamGenerator::InitialTeam& initial) {
    std::vector<std::tuple<int32_t, int32_t, bool>> slots;
    for (const auto& shortcut : initial.shortcuts) {
        slots.emplace_back(shortcut->subId, shortcut->value, shortcut->autouse);
    }
    return slots;
}

TEST_F(NewTeam, HasPotionsEquipmentAndItsFirstSkill) {
    const auto initial = TeamGenerator::generateInitialTeam(8, "Mia", knight, 2);
    EXPECT_EQ(initial.team.Id, 8u);
    EXPECT_EQ(initial.team.raceType, "Knight");
    EXPECT_EQ(initial.team.level, 2);
    // Level 2 begins where the 100 of level 1 are used up.
    EXPECT_EQ(initial.team.exp, 100);
    EXPECT_EQ(initial.team.savedFieldId, "forest");

    std::vector<std::pair<int32_t, int32_t>> materials;
    for (const auto& stack : initial.materials) materials.emplace_back(stack->type(), stack->num);
    EXPECT_THAT(materials, ElementsAre(std::pair(1, 50), std::pair(2, 50), std::pair(3, 1), std::pair(4, 3),
                                       std::pair(5, 4)));
    // The value 5 appears twice with different meanings: at place 2 it is the soup, at place 100
    // the skill.
    EXPECT_THAT(slotsOf(initial), ElementsAre(std::tuple(0, 1, true), std::tuple(1, 2, true),
                                              std::tuple(2, 5, false), std::tuple(100, 5, false)));

    ASSERT_EQ(initial.items.size(), 1u);
    EXPECT_EQ(initial.items[0]->type, static_cast<int32_t>(sword));
    EXPECT_EQ(initial.items[0]->equipedSlot, static_cast<int32_t>(ItemSlotType::Equip_Weapon));
    // The team starts at level 2, which would do for skill 4, yet it gets 5.
    EXPECT_EQ(initial.skillInfo.GetSkillLevel(5), 1);
    EXPECT_EQ(initial.skillInfo.GetTotalSkillLevel(), 1);
}

TEST_F(NewTeam, OfAnUnknownClassHasOnlyWhatAllHave) {
    start.hpPotionNum = 0;
    start.initOptionItemCount = 2;
    const auto initial = TeamGenerator::generateInitialTeam(8, "Mia", RaceType("Monk"), -3);
    // A level below 1 is raised to 1.
    EXPECT_EQ(initial.team.level, 1);
    EXPECT_EQ(initial.team.exp, 0);
    EXPECT_THAT(initial.items, IsEmpty());
    // Without health potions the places close up: the mpPotion moves to 0 and the soup to 1. No
    // skill takes place 100.
    EXPECT_THAT(slotsOf(initial), ElementsAre(std::tuple(0, 2, true), std::tuple(1, 5, false)));
    // The stack that initOptionItemCount asks for comes last; with the 0 of the fixture there is
    // none.
    EXPECT_EQ(initial.materials.back()->num, 2);
    EXPECT_EQ(initial.skillInfo.GetTotalSkillLevel(), 0);
}

TEST_F(NewTeam, RentsItsCostumes) {
    const DateTimeOffset now = TestClock::utc(2024, 3, 15);
    const TestClock clock(now);
    std::vector<std::shared_ptr<ItemSchema>> items;
    TeamGenerator::generateInitialCostumes(8, items, {lost, sword, sword}, 7);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_NE(items[0]->Id, items[1]->Id);
    // Seven days of 86,400 seconds.
    EXPECT_EQ(items[1]->periodEndTime, TimeUtil::ToUSec(now) + 604800);
    EXPECT_EQ(items[1]->flag, 124);
    // The new costume is appended to the same list. 36,500 days are 3,153,600,000 seconds; added
    // to a time in 2024 they exceed 32 bits, and a wrapped sum would lie in the past and end the
    // rental at once.
    TeamGenerator::generateInitialCostumes(8, items, {sword}, 36500);
    EXPECT_FALSE(IPeriodItemUtil::isEndPeriod(*items[2])) << "for a hundred years";
}

} // namespace
} // namespace game
