// What changes the hero's abilities, as the player reads it.
#include <gmock/gmock.h>

#include "battle/monsters/MonsterGenerator.h"
#include "battle/states/MonsterShield.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/states/ClientStates.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "client/net/stores/SystemBuffStore.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// The members are made in the order they stand. bar refers to a widget inside the battle that play
// has loaded, so play has to stay above it.
class CombatantStatesTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    TestTexts texts;
    CombatantStateHudWidget& bar = *play.control().stateHud;
    uint64_t id = 900;

    // Each call takes a fresh id. Several states of one type therefore stand side by side and are
    // counted one by one.
    void give(MonsterStateType type, const List<SkillBuffUnit>& units,
              std::shared_ptr<MonsterShield> shield = nullptr) {
        play.hero().addLegacyState(++id, type, true, units, 60, std::move(shield));
    }
    // Counts the slots of the bar that are switched on, so the result cannot exceed the number of
    // slots, however many states the hero has.
    std::size_t icons() const {
        return static_cast<std::size_t>(std::ranges::count_if(
            bar.stateHuds, [](const auto& each) { return each->object()->activeSelf(); }));
    }
    std::vector<const CombatantStateDetail*> cards() const {
        std::vector<const CombatantStateDetail*> all;
        for (const auto* card : bar.detailGrid->object()->allInTree<CombatantStateDetail>())
            all.push_back(card);
        return all;
    }
};

TEST_F(CombatantStatesTest, ShowsAllThatChangesTheHero) {
    bar.invalidate();
    EXPECT_EQ(icons(), 0u);
    EXPECT_FALSE(bar.showMore->object()->activeSelf());
    EXPECT_EQ(bar.tmp_bufCount->text, "0");

    const List<SkillBuffUnit> speed{{MonsterAbilityType::MoveSpeed, Amount::Rate(0.15f)}};
    // Both ids together add just one to the count of three below. The bar gathers from three
    // places: the hero's info, the store of the session and the states of the hero himself.
    play.hero().getInfo()->familyBuffs = {104, 12345};
    Session::GetSystemBuffStore()->Add(true, MonsterStateType::TopRankLevel, speed);
    give(MonsterStateType::DropBoxMoveSpeed, {}); // nothing to see
    give(MonsterStateType::Stun, {});             // but an icon
    play.client.frames(1);
    EXPECT_EQ(bar.tmp_bufCount->text, "3") << "family, rank, stun";
    // The count goes from 3 to 7 while the icons end at the number of slots. No frame runs before
    // the checks, so the bar has to take up a new state at once.
    for (int i = 0; i < 4; ++i) give(MonsterStateType::Growth, speed);
    EXPECT_EQ(icons(), bar.stateHuds.size());
    EXPECT_EQ(bar.tmp_bufCount->text, "7");
}

TEST_F(CombatantStatesTest, CardsTellMore) {
    // A rate is written as a percentage, 0.15 as 15%. Points are written as numbers: 1500 gets a
    // separator, and 2.5 of attack speed gets two decimals.
    const List<SkillBuffUnit> three{{MonsterAbilityType::MoveSpeed, Amount::Rate(0.15f)},
                                    {MonsterAbilityType::MaxHp, Amount::Point(1500)},
                                    {MonsterAbilityType::AttackSpeed, Amount::Point(2.5f)}};
    give(MonsterStateType::Growth, three,
         std::make_shared<MonsterShield>(MonsterShield{ShieldType::All, 50}));
    play.client.click(bar.showMore);
    play.client.frames(1);
    ASSERT_EQ(cards().size(), 1u);
    const CombatantStateDetail& card = *cards()[0];
    EXPECT_EQ(card.tmp_name->text, "Growth");
    // The three units come first in the order given, then the shield, and the line of the state
    // itself ends the card.
    EXPECT_EQ(card.tmp_text->text, "Speed 15%\nHealth1,500\nAttack speed2.50\nShield 50\nGrowth");
    EXPECT_EQ(card.msgHolder->size().y, 100);

    // With the first one there are five cards now. At 100 each they would need 500, but the
    // visible part ends at 300.
    for (int i = 0; i < 4; ++i) give(MonsterStateType::Growth, three);
    EXPECT_EQ(Rect::of(*bar.gridScrolls).size().y, 300) << "the rest scrolls";
    bar.CloseDetail();
    EXPECT_FALSE(bar.listObj->activeSelf());
}

TEST_F(CombatantStatesTest, NameWhatTheHeroHasEatenAndMarkBuffs) {
    // back() needs at least one card, which is why the stun is given and the list opened before
    // this is called.
    const auto hasSign = [&] { return cards().back()->smallImage->object()->activeSelf(); };
    give(MonsterStateType::Stun, {});
    play.client.click(bar.showMore);
    play.client.frames(1);
    EXPECT_FALSE(hasSign());
    // Nothing is taken away between the passes, so the cards pile up. The check holds because the
    // newest card comes last.
    for (const ItemSkillData* const each : Data::ItemSkillTable()->GetAll()) {
        play.hero().addItemSkillState(++id, *each, 60);
        play.client.frames(1);
        EXPECT_EQ(hasSign(), each->id == 3) << "the stew strengthens, potions only heal";
    }
}

TEST_F(CombatantStatesTest, ACrowdGivesExperience) {
    std::string text;
    // The first number counts players and the second classes. Each has its own line and its own
    // bonus: 3 players give 125%, 2 classes 110%.
    ChaosDungeonExpBonusState(3, 2).AppendDesc(text);
    EXPECT_TRUE(ChaosDungeonExpBonusState(3, 2).Icon());
    EXPECT_EQ(text, "Players: 3. Experience: 125%\nClasses: 2. Experience: 110%");
}

TEST(CombatantStates, CountTheCrowdAsItComesAndGoes) {
    PlayedBattle play(BattleType::ChaosDungeon);
    CombatantStateHudWidget& bar = *play.control().stateHud;
    bar.OnShowMore();
    // Two frames let a change in the world reach the cards. The full stop in the searched text
    // matters: without it "Players: 1" would be found in "Players: 10" too.
    const auto tells = [&](const char* players) {
        play.client.frames(2);
        return std::ranges::any_of(
            bar.detailGrid->object()->allInTree<CombatantStateDetail>(),
            [=](const auto* card) { return card->tmp_text->text.find(players) != std::string::npos; });
    };
    EXPECT_TRUE(tells("Players: 1."));
    BattleWorld& world = play.world().world();
    // The mate needs an id other than the hero's. The count is expected to follow when he is added
    // to the world and again when he is removed.
    const auto mate = world.createMonster(MonsterGenerator::generatePC(901, RaceType("DarkWizard"), 3, false),
                                          0, play.hero().getPos(), 0, nullptr);
    world.addEntity(mate);
    EXPECT_TRUE(tells("Players: 2."));
    world.removeEntity(mate->getUid());
    EXPECT_TRUE(tells("Players: 1."));
}

} // namespace
} // namespace game
