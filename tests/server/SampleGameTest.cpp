// Clients play the sample game on its server.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "messages/inventory/Equipment.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/BattleDifference.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

using namespace NetMsg;

class SampleGameTest : public testing::Test {
protected:
    ~SampleGameTest() override { Session::release(); }

    std::string difference(const TestHero& hero) {
        return firstDifference(game.server.battle(hero.fieldId).world(), hero.battle->world());
    }

    TestEngine engine;
    TestGame game;
};

TEST_F(SampleGameTest, WhatAPlayerTakesOffIsGoneEverywhere) {
    TestHero hero(game, "Hunter", "Crusader");
    EXPECT_EQ(hero.fieldId, "Village");
    const auto weapon = hero.team->inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    const float strong = hero.unit()->getMaxHp();
    UnequipItem off;
    off.slotType = static_cast<int32_t>(ItemSlotType::Equip_Weapon);
    hero.ask(off);
    EXPECT_FALSE(hero.unit()->getInfo()->getEquipItem(ItemSlotType::Equip_Weapon));
    EXPECT_EQ(hero.refused(off), "item.notworn");
    EquipItems on;
    on.ids = {weapon->Id};
    hero.ask(on);
    EXPECT_TRUE(hero.unit()->getInfo()->getEquipItem(ItemSlotType::Equip_Weapon));
    EXPECT_EQ(hero.unit()->getMaxHp(), strong);
    EXPECT_EQ(difference(hero), "");

    game.server.wire.answer<UnequipItem>([](const UnequipItem& ask) { return refusal(&ask, "not today"); });
    EXPECT_EQ(hero.refused(off), "not today");
    game.server.wire.answer<UnequipItem>({});
    EXPECT_EQ(hero.refused(off), "");
}

class Classes : public SampleGameTest, public testing::WithParamInterface<std::tuple<const char*, int>> {};
INSTANTIATE_TEST_SUITE_P(All, Classes,
                         testing::Combine(testing::Values("Crusader", "ShadowArrow", "DarkWizard"),
                                          testing::Values(0, 3, 12)));

TEST_P(Classes, FightThroughAllFields) {
    TestHero hero(game, "Hunter", std::get<0>(GetParam()), 30);
    game.server.wire.lag = static_cast<uint64_t>(std::get<1>(GetParam()));
    for (const char* const field : {"WolfMeadow", "GoblinCamp", "OgreDen"}) {
        hero.travel(field);
        hero.fight(60);
        game.server.wire.lag = 0; // what is still on its way arrives
        hero.wait(2);
        EXPECT_EQ(difference(hero), "") << field;
    }
}

} // namespace
} // namespace game
