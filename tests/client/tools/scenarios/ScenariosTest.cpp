/*
 * Runs testers' scenarios on a level 20 character in a village and checks bag, equipment, skills,
 * shortcuts and chat afterwards. Most tests prepare the character through requests to the server,
 * call runScenario() and compare the errors it returns with those expected. What a scenario
 * changes has to arrive in the client's record and in the server's, which some tests compare
 * directly. The last tests look at what is sent as chat and at how unusable buttons are reported.
 */
#include <gmock/gmock.h>

#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/tools/scenarios/TestScenario_CreateChr.h"
#include "client/tools/scenarios/TestScenario_UpgradeSkill.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "data/items/ItemTable.h"
#include "data/skills/SkillTable.h"
#include "messages/chat/Chat.h"
#include "messages/inventory/ItemCheats.h"
#include "records/team/items/ItemSchema.h"
#include "server/GameServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/RunScenario.h"

namespace game {
namespace {

class Scenarios : public testing::Test {
protected:
    const LogCapture log{Logger::levelError};
    const DeveloperServer developers;
    PlayedField play{"Village", "Crusader", 20};
    // Refers into play and so has to be declared after it, as members are set up in the order of
    // their declaration.
    TeamInfo& mine = *play.player.team;

    ~Scenarios() override {
        TestScenarioBase::Stop(true);
        play.client.frames(1);
    }
    // Goes through the server like any request, so that the item exists on both sides; putting it
    // into mine alone would make the two records differ.
    void give(const char* type, int32_t count, uint8_t strengthen = 0) {
        NetMsg::CheatItem request;
        request.type = itemType(type);
        request.count = count;
        request.strengthen = strengthen;
        play.player.ask(request);
    }
};

TEST_F(Scenarios, SellWhatTheCharacterNeedsNoMore) {
    give("WornSword_A", 1, 3); // first, as the others fill the bag
    give("WornSword_A", 40);
    give("SmallHealingPotion", 5);
    EXPECT_EQ(runScenario("AutoEquip"), noErrors);
    // Of 41 swords of the same type the one with strengthen 3 has to win over the forty with 0.
    EXPECT_EQ(mine.inventory.getEquipItem(ItemSlotType::Equip_Weapon)->strengthen, 3);
    EXPECT_TRUE(mine.inventory.items.empty()) << "also of what was out of sight";
    EXPECT_GE(mine.inventory.countMaterial(itemNumber("SmallHealingPotion")), 5);
    // Selling and dressing must leave the client's inventory equal to the server's, byte for byte.
    EXPECT_EQ(bytesOf(mine.inventory), bytesOf(play.player.theirs().inventory));
}

TEST_F(Scenarios, EndWhereNobodyPlays) {
    // Holds on to the character while the session has none, so that mine stays valid, and he can
    // be put back before the fixture is torn down.
    const auto character = std::exchange(Session::instance()->teamInfo, nullptr);
    for (const char* name : {"UpgradeSkill", "AutoEquip", "CheatEquips"}) {
        EXPECT_EQ(runScenario(name), std::vector<std::string>{"Nobody plays"}) << name;
    }
    Session::instance()->teamInfo = character;
}

TEST_F(Scenarios, DressTheCharacterInTheBestAndGiveHimPotions) {
    const auto potion = itemType("SmallHealingPotion");
    EXPECT_EQ(runScenario("CheatEquips",
                          [&](auto& context) {
                              context.autoUseItems = std::vector{potion};
                              context.testCheatItemStrenthen = 4;
                          }),
              noErrors);
    for (const ItemSlotType slot : {ItemSlotType::Equip_Weapon, ItemSlotType::Equip_Body}) {
        const auto worn = mine.inventory.getEquipItem(slot);
        ASSERT_TRUE(worn);
        EXPECT_EQ(worn->strengthen, 4);
        // 20 is the level that the fixture gives the character; the two have to change together.
        EXPECT_EQ(worn->data(), Data::ItemTable()->GetBestItemForLevel(slot, mine.raceType(), 20));
    }
    const ShortCutDataUnit* const first = ShortcutSlotDataMgr::getDataUnit(ShortcutSlotIdx::QuickSlot0);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->targetId, static_cast<int32_t>(potion));
    EXPECT_TRUE(first->autoUse);
}

// The first scenario has left a question open, and hardly any room in the bag.
TEST_F(Scenarios, GoOnAfterOneThatHasFailed) {
    // Without money this ends in exactly one error, which is the state that the next scenario has
    // to cope with.
    EXPECT_EQ(runScenario("UpgradeSkill").size(), 1u);
    give("WornSword_A", 15);
    EXPECT_EQ(runScenario("CheatEquips"), noErrors);
    EXPECT_FALSE(WindowManager::get("StoreWindow", false)) << "nobody wants to buy";
    const auto coat = mine.inventory.getEquipItem(ItemSlotType::Equip_Body);
    EXPECT_EQ(coat->data(),
              Data::ItemTable()->GetBestItemForLevel(ItemSlotType::Equip_Body, mine.raceType(), 20));
    EXPECT_LT(mine.inventory.items.size(), 15u) << "the swords are sold";
}

TEST_F(Scenarios, LearnThePreferredSkillsFirst) {
    const RaceType race("Crusader");
    // Used only for CalcPriority() below; the runs further down are not given this list.
    const TestScenario_UpgradeSkill::Settings wanted{{1, 15}, {2, 13}, {2, 12}};
    std::vector<int32_t> priorities;
    for (const int32_t type : {15, 13, 10, 11, 16}) {
        priorities.push_back(
            TestScenario_UpgradeSkill::CalcPriority(race, wanted, *Data::SkillTable()->GetSkill(race, type)));
    }
    // In the order of the loop: 15 is wanted with 1 and gets 90,000, 13 with 2 and gets 80,000. 10
    // and 11 are not in the list but get a tenth of that, which still puts them far ahead of 16.
    EXPECT_THAT(priorities, testing::ElementsAre(90'000, 80'000, 8'000, 8'000, 16)) << "10 and 11 lead there";

    EXPECT_EQ(runScenario("UpgradeSkill"), std::vector<std::string>{"Skill 14 cannot be raised"})
        << "there is no money for it";
    NetMsg::CheatPoint gold;
    gold.type = RewardType::Gold;
    gold.count = 1'000'000;
    play.player.ask(gold);
    // The same scenario, which now succeeds because gold was the only thing it lacked.
    EXPECT_EQ(runScenario("UpgradeSkill"), noErrors);
    EXPECT_GT(mine.getSkillLevel(13), 0);
    const ShortCutDataUnit* const first = ShortcutSlotDataMgr::getDataUnit(ShortcutSlotIdx::SkillSlot_1_0);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->targetId, 13);
    EXPECT_TRUE(first->autoUse);
    EXPECT_EQ(play.difference(), "");
}

// Otherwise the server refuses the second character, and the run stands still.
TEST(NewCharacters, HaveNamesOfTheirOwnAlsoInOneSecond) {
    // A set drops duplicates, so nine entries mean nine different names. The loop is far quicker
    // than a second, so the time alone could not tell them apart.
    std::set<std::string> names;
    for (int32_t i = 0; i < 9; ++i) names.insert(TestScenario_DoCreateChr::newName());
    EXPECT_EQ(names.size(), 9u);
    EXPECT_THAT(*names.begin(), testing::MatchesRegex("C[0-9]{11}"));
}

TEST_F(Scenarios, SayEverySyllable) {
    EXPECT_EQ(runScenario("Chat"), noErrors);
    const auto said = play.game.server.wire.all<NetMsg::ChatPublic>();
    // Unicode has 11,172 Hangul syllables, from 가 to 힣. At 21 in a message, as in the first one
    // below, that makes 532 messages with no remainder.
    ASSERT_EQ(said.size(), 532u);
    EXPECT_EQ(said.front()->msg, "가각갂갃간갅갆갇갈갉갊갋갌갍갎갏감갑값갓갔");
    EXPECT_THAT(said.back()->msg.get(), testing::EndsWith("힢힣"));
}

TEST_F(Scenarios, TellWhatTheInterfaceLacksAndRefuses) {
    const std::string missing = "nullbtn WindowManager/root/SkillWindow/.../Tab_Job";
    EXPECT_EQ(runScenario("SkillWindow"), std::vector<std::string>{missing});
    // Closes the window that the first run has left open; the menu below it stays.
    WindowManager::closeTop();
    SceneObject* const tab = Scenes::findPath("WindowManager/root/MainMenuWindow/btnGrid/tabMainMenu");
    GUIHelper::SetInteractable(tab, false);
    const std::vector<std::string> errors{"tabMainMenu disabled", missing}; // the menu is still open
    EXPECT_EQ(runScenario("SkillWindow"), errors);
    // Calls the handler directly, past the disabled state. A scenario that still listened would
    // add another entry to the errors.
    tab->get<ButtonHandler>()->onClick();
    EXPECT_EQ(endScenario(), errors) << "it listens no more";
}

} // namespace
} // namespace game
