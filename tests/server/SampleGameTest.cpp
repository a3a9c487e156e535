// Clients play the sample game on its server.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "battle/states/MonsterShield.h"
#include "client/news/AchievementManager.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/quests/QuestTable.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/States.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/UseItem.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "messages/skills/SkillLevels.h"
#include "messages/skills/SkillRuns.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/FieldBattle.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/BattleDifference.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/steps/StandBy.h"

namespace game {
namespace {

using namespace NetMsg;

// Gives each test a server of its own, and compares the two worlds of a fight: the one that the
// server reckons with and the copy that the hero's client keeps.
class SampleGameTest : public testing::Test {
protected:
    // The field is the one where the client believes itself to be, so a journey has to be over
    // before this is asked.
    BattleWorld& worldOf(const TestHero& hero) { return game.server.battle(hero.fieldId).world(); }
    // An empty text means that both worlds are equal; otherwise it tells the first thing that
    // differs.
    std::string difference(const TestHero& hero) {
        return firstDifference(worldOf(hero), hero.battle->world());
    }

    // Members are made in this order and destroyed in the opposite one, so the game never outlives
    // its engine.
    TestEngine engine;
    TestGame game;
};

// Both copies of the character live through all that it does, and are equal at the end.
TEST_F(SampleGameTest, AStoryFromTheFirstDayToTheNextLevel) {
    TestHero hero(game, "Hunter", "Crusader");
    AchievementManager::init();
    // Mine is the client's copy of the character, theirs the server's. The test asks through the
    // client and mostly looks at mine, which shows that the result has come back.
    TeamInfo &mine = *hero.team, &theirs = hero.theirs();
    EXPECT_EQ(hero.fieldId, "Village");

    VisitNpc visit;
    visit.npcId = "Village.Blacksmith";
    visit.questId = 1;
    standBy(hero, "Village.Blacksmith");
    hero.ask(visit);
    ReceiveQuestReward reward;
    reward.questId = 1;
    hero.ask(reward);
    // The reply may be there before the client's copy has moved on to the next quest.
    ASSERT_TRUE(TestPlayer::soon([&] { return mine.quest.mainQuestId() == 2; }));
    AcceptQuest tooEarly;
    tooEarly.questId = 101;
    EXPECT_EQ(hero.refused(tooEarly), "quest.notavailable");

    const auto weapon = mine.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    // Health with the weapon on. Taking it off and putting it on again must lead back to exactly
    // this value, with nothing lost or counted twice.
    const float strong = hero.unit()->getMaxHp();
    UnequipItem off;
    off.slotType = static_cast<int32_t>(ItemSlotType::Equip_Weapon);
    hero.ask(off);
    EXPECT_FALSE(hero.unit()->getInfo()->getEquipItem(ItemSlotType::Equip_Weapon));
    // The slot is empty by now, so the same request has to fail.
    EXPECT_EQ(hero.refused(off), "item.notworn");
    EquipItems on;
    on.ids = {weapon->Id};
    hero.ask(on);
    EXPECT_EQ(hero.unit()->getMaxHp(), strong);

    const int64_t gold = mine.getPoint(RewardType::Gold);
    SellItems sell;
    sell.sellTo = "inventory";
    sell.mats = {std::make_shared<MaterialSchema>(0, itemNumber("SmallHealingPotion"), 1)};
    hero.ask(sell);
    EXPECT_GT(mine.getPoint(RewardType::Gold), gold);

    StrengthenItem strengthen;
    strengthen.itemId = weapon->Id;
    strengthen.stone = itemType("StrengthenStone_Weapon_01");
    // A test that adds a stone by hand tells nobody, so both copies need it. With one copy alone
    // the request or the comparison at the end would fail.
    for (TeamInfo* const team : {&mine, &theirs}) {
        team->inventory.addMaterial(static_cast<int32_t>(strengthen.stone), 1);
    }
    hero.ask(strengthen);
    EXPECT_EQ(int{weapon->strengthen}, 1);

    // To the wolves, until one of both sides is dead, and again until it has learned from it.
    hero.travel("WolfMeadow");
    // Goes on until he has both level 2 and the first task of his quest behind him, but for 20
    // fights at most, so that bad luck ends in a failure and not in an endless loop.
    for (int i = 0; i < 20 && (mine.level() < 2 || mine.quest.mainQuest()->taskIdx == 0); ++i) {
        hero.fight(100);
        hero.wait(5);
        EXPECT_EQ(difference(hero), "");
        // The worlds are compared before this, so his death has to look the same on both sides
        // too.
        if (!hero.unit()->IsDead()) continue;
        hero.ask(Revive());
        EXPECT_TRUE(TestHero::play([&] { return !hero.unit()->IsDead(); }, 3));
    }
    EXPECT_GE(mine.level(), 2); // a lucky hero has killed enough for one more

    LevelUpSkill learn;
    learn.skillType = 10;
    hero.ask(learn);
    hero.travel("Village");
    standBy(hero, "Village.Blacksmith");
    // The messages from the first quest are used again; the smith is still the one to visit.
    visit.questId = reward.questId = 2;
    hero.ask(visit);
    hero.ask(reward);
    ASSERT_TRUE(TestPlayer::soon([&] { return mine.quest.mainQuestId() == 3; }));

    // These three may differ between the copies for good reasons and are made equal first.
    // Whatever else differs in the saved bytes is a change that one side has missed.
    mine.team.savedFieldId = hero.fieldId;
    mine.teamEvents = theirs.teamEvents;                 // EventDataManager keeps those
    mine.team.battleFatigue = theirs.team.battleFatigue; // the HUD counts on
    EXPECT_EQ(SynchronizerMem::Save(mine), SynchronizerMem::Save(theirs));
}

TEST_F(SampleGameTest, ATestAnswersInTheServersPlace) {
    TestPlayer player(game, "Hunter", "Crusader");
    UnequipItem off;
    off.slotType = static_cast<int32_t>(ItemSlotType::Equip_Weapon);
    // The test's own answer takes the place of the server's, so the refusal comes back and the
    // weapon stays on. An empty function further down gives the server its answer back, and the
    // same request succeeds.
    game.server.wire.answer<UnequipItem>([](const UnequipItem& ask) { return refusal(&ask, "not today"); });
    EXPECT_EQ(player.refused(off), "not today");
    EXPECT_TRUE(player.theirs().inventory.getEquipItem(ItemSlotType::Equip_Weapon));
    game.server.wire.answer<UnequipItem>({});
    EXPECT_EQ(player.refused(off), "");
}

// --- Fights: the client's side of them ends as the server's ---

class Classes : public SampleGameTest, public testing::WithParamInterface<std::tuple<std::string, int>> {};
// Three classes with three lags each make nine runs.
INSTANTIATE_TEST_SUITE_P(All, Classes,
                         testing::Combine(testing::Values<std::string>("Crusader", "ShadowArrow",
                                                                       "DarkWizard"),
                                          testing::Values(0, 3, 12)));

TEST_P(Classes, FightThroughAllFields) {
    TestHero hero(game, "Hunter", std::get<0>(GetParam()).c_str(), 30);
    game.server.wire.lag = static_cast<uint64_t>(std::get<1>(GetParam()));
    for (const char* const field : {"WolfMeadow", "GoblinCamp", "OgreDen"}) {
        hero.travel(field);
        hero.fight(60);
        game.server.wire.lag = 0; // what is still on its way arrives
        hero.wait(2);
        // Whom a blow pushes away while his own one is on its way stands elsewhere there until he moves.
        hero.stop();
        // Long enough for the server to hear that he has stopped, and too short for much else to
        // happen.
        hero.wait(0.1f);
        EXPECT_EQ(difference(hero), "") << field;
    }
}

// Tests the comparison itself: if it found nothing when a client misses messages, the other tests
// here would prove little.
TEST_F(SampleGameTest, TheCheckFindsWhatAClientHasMissed) {
    TestHero hero(game, "Hunter", "DarkWizard", 30);
    const std::pair<const std::type_info*, const char*> cases[] = {{&typeid(RefreshInfo), "Village"},
                                                                   {&typeid(SkillOperExecuted), "OgreDen"},
                                                                   {&typeid(StateRemoved), "GoblinCamp"}};
    for (const auto& [missed, field] : cases) {
        // The journey gives the client a fresh copy of a world, so what it missed in the round
        // before is gone. Both sides have to be equal here, or the difference found later could be
        // an old one.
        hero.travel(field);
        EXPECT_EQ(difference(hero), "");
        hero.deafTo = missed;
        // Changes the server's copy alone, so that the client depends on being told.
        hero.theirs().inventory.unequip(ItemSlotType::Equip_Body);
        hero.there().changed();
        // Fights on second by second, as it may take a while until a message of the missed kind
        // matters.
        const auto isFound = [&] {
            hero.fight(1);
            return !difference(hero).empty();
        };
        EXPECT_TRUE(TestHero::play(isFound, 60)) << missed->name();
        // He has to hear everything again before he travels, or the next round would not begin
        // with equal worlds.
        hero.deafTo = nullptr;
    }
}

// The story sends everybody to the ogre, also those who come when others have just brought it down.
TEST_F(SampleGameTest, TheOgreIsBackBeforeANewcomerGivesUp) {
    TestHero hero(game, "Hunter", "Crusader");
    hero.travel("OgreDen");
    // A unit has the same uid in both worlds, so the ogre that the client sees can be found on the
    // server and struck dead there.
    strikeDead(*worldOf(hero).findMonster(hero.nearest("Ogre")->getUid()));
    EXPECT_TRUE(TestHero::play([&] { return !hero.nearest("Ogre"); }, 5));
    // Three minutes are the longest that a newcomer should have to wait.
    EXPECT_TRUE(TestHero::play([&] { return hero.nearest("Ogre"); }, 180));
}

TEST_F(SampleGameTest, ShieldsTakeTheirPartOnBothSides) {
    TestHero hero(game, "Wizard", "DarkWizard", 30);
    hero.travel("WolfMeadow");
    hero.use(12, SkillTarget(*hero.unit()));
    hero.wait(2);
    // Brings him close enough for the wolf to strike at the shield. After eight seconds it has to
    // be still up, and worn equally on both sides.
    hero.walkTo(SkillTarget(*hero.nearest("Wolf")), 1);
    hero.wait(8);
    EXPECT_TRUE(hero.unit()->hasShield());
    EXPECT_EQ(difference(hero), "") << "behind a shield";
    EXPECT_TRUE(TestHero::play([&] { return !hero.unit()->hasShield(); }, 60));
    // Gives the news that the shield is gone time to arrive before the worlds are compared.
    hero.wait(1);
    EXPECT_EQ(difference(hero), "") << "it broke";
}

TEST_F(SampleGameTest, PoisonWearsShieldsOut) {
    TestHero hero(game, "Archer", "ShadowArrow", 30);
    hero.travel("OgreDen");
    const uint64_t ogre = hero.nearest("Ogre")->getUid();
    auto shield = std::make_shared<MonsterShield>();
    // After the arrow 1124 are left, after two ticks 612 and 100, and the third tick of 512 is
    // more than that. So it is the poison and not the arrow that breaks the shield.
    shield->hp = 4649; // an arrow takes 3525 and a tick of its poison 512: the third one breaks it
    worldOf(hero).findMonster(ogre)->addLegacyState(77, MonsterStateType::None, true, {}, 60, shield);
    // The shield was put on the server's ogre only; the client must have heard of it before the
    // first arrow flies.
    ASSERT_TRUE(TestHero::play([&] { return hero.battle->unit(ogre)->hasShield(); }, 1));
    hero.walkTo(SkillTarget(*hero.nearest("Ogre")), 8);
    const auto isNear = [&] {
        // He walks up to a distance of 8, and anything below 9 will do, so that he need not stand
        // on the exact spot.
        return MathHelper::CalcDist2D(hero.unit()->getPos(), hero.nearest("Ogre")->getPos()) < 9;
    };
    ASSERT_TRUE(TestHero::play(isNear, 30));
    hero.unit()->stopMove(hero.unit()->getPos());
    // Shoots whenever he has finished the last shot, until he dies or 25 seconds are over. Either
    // end is fine, as only the comparison counts.
    const auto poison = [&] {
        if (hero.unit()->isIdle(false)) hero.use(10, SkillTarget(*hero.battle->unit(ogre)));
        return hero.unit()->IsDead();
    };
    TestHero::play(poison, 25);
    EXPECT_EQ(difference(hero), "");
}

TEST_F(SampleGameTest, ABetterWeaponShowsInTheBattlePower) {
    const std::tuple<const char*, const char*, int32_t> cases[] = {
        {"Crusader", "WornSword", 3240}, {"ShadowArrow", "WornBow", 3503}, {"DarkWizard", "WornStaff", 3398}};
    for (const auto& [race, weapon, power] : cases) {
        const auto team = createCharacter("Hunter", RaceType(race), 7);
        // Puts another weapon into the place of the worn one and returns how far the battle power
        // is above the recommended one. It sets grade and strengthening anew each time, so in a
        // difference of two calls it does not matter which runs first, and the recommended power
        // cancels out.
        const auto wears = [&](const char* grade, int32_t strengthen) {
            auto& worn = *std::ranges::find_if(*team->inventory.equips, [](const auto& each) {
                return each->data()->slot == ItemSlotType::Equip_Weapon;
            });
            // The name is put together from both parts, such as WornSword and _C. The new weapon
            // takes over id and slot, so it counts as worn.
            const auto other = makeItem(weapon + std::string(grade), worn->Id);
            other->equipedSlot = worn->equipedSlot;
            other->strengthen = strengthen;
            worn = other;
            return team->getBattlePower() - power;
        };
        EXPECT_NEAR(wears("_C", 0), 0, 100) << race << ": what the first training recommends";
        // One step has to add at least 3 and five steps 15, while the next grade has to bring 40
        // at once.
        EXPECT_GE(wears("_C", 1) - wears("_C", 0), 3) << race;
        EXPECT_GE(wears("_C", 5) - wears("_C", 0), 15) << race;
        EXPECT_GE(wears("_B", 0) - wears("_C", 0), 40) << race;
    }
}

TEST_F(SampleGameTest, ANewLevelGivesNewStrength) {
    TestHero hero(game, "Riser", "Crusader");
    Monster& there = *hero.there().unit();
    EXPECT_LT(there.abilities.getBattlePower(), 10'000) << "a figure that players can read";
    // Both copies are hurt by hand, so that the full health further down can only come from the
    // new level.
    for (Monster* const unit : {&there, hero.unit()}) unit->setCurHp(1000);
    RewardInfo reward;
    RewardInfoHelper::addExpReward(reward, hero.theirs(), 1, {}, false, 0, 1.1f);
    // Given on the server only; the client learns of the level and the health through messages.
    hero.there().reward(&reward);
    hero.wait(0.5f);
    EXPECT_EQ(there.Level(), 2);
    EXPECT_EQ(there.getCurHp(), there.getMaxHp());
    EXPECT_EQ(hero.unit()->getCurHp(), there.getMaxHp());
}

// A unit that is sent whole goes on as before.
TEST_F(SampleGameTest, PotionsWorkOnAfterARefresh) {
    TestHero hero(game, "Drinker", "Crusader");
    Monster& there = *hero.there().unit();
    // Equal on both sides, and low enough that the potion has something to heal.
    for (Monster* const unit : {&there, hero.unit()}) unit->setCurHp(1000);
    UseItem drink;
    drink.itemType = itemType("SmallHealingPotion");
    drink.count = 1;
    hero.ask(drink);
    hero.wait(1);
    EXPECT_EQ(difference(hero), "") << "drinking";
    // Sends the whole unit while the potion is still at work. If its remaining effect got lost on
    // the way, the two healths would drift apart in the 15 seconds that follow.
    hero.there().battle->refresh(there);
    hero.wait(0.5f);
    EXPECT_EQ(difference(hero), "") << "after a refresh";
    hero.wait(15);
    EXPECT_EQ(difference(hero), "") << "after the potion";
    EXPECT_GT(hero.unit()->getCurHp(), 1000);
}

// The camera looks north: what stands in the south is below the buttons, and behind the heroes.
TEST_F(SampleGameTest, HeroesComeIntoADungeonWithTheirEnemiesInSight) {
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const auto starts = field->findNpcs(NpcType::SpawnPosition);
        const bool isLesson = field->type == BattleType::TutorialDungeon;
        // Leaves out open fields, the lesson, and fields without exactly one start, so starts[0]
        // exists below.
        if (field->isField() || isLesson || starts.size() != 1) continue;
        for (const auto& enemy : field->spawns) {
            // North is where z grows, so an enemy in sight has a greater z than the start.
            EXPECT_GT(enemy->pos->z, starts[0]->pos.z) << field->id.get();
        }
    }
}

TEST_F(SampleGameTest, RivalsBeginFaceToFaceWithTheirTowersBehindThem) {
    const auto isAhead = [](const NpcPointData& one, const NpcPointData& other) {
        // The product is positive for what lies in front. For one who looks along z from the
        // origin, a point at z 5 gives 5 and is ahead, one at z -5 gives -5 and is behind;
        // straight to the side gives 0 and does not count as ahead.
        return Vector3::Dot(other.pos - one.pos, PosRot{one.pos, one.angle}.forward()) > 0;
    };
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const auto starts = field->findNpcs(NpcType::SpawnPosition);
        const auto towers = field->findNpcs(NpcType::MobaTurretPoint);
        if (starts.size() != 2) continue;
        SCOPED_TRACE(field->id.get());
        EXPECT_TRUE(isAhead(*starts[0], *starts[1]) && isAhead(*starts[1], *starts[0]));
        // A tower is matched with the start of the same index, so a field has to list both in the
        // same order, and no more towers than starts.
        for (std::size_t i = 0; i < towers.size(); ++i) EXPECT_FALSE(isAhead(*starts[i], *towers[i]));
    }
}

// The doors that it has opened would close behind it.
TEST_F(SampleGameTest, TheStoryStaysAtItsEnd) {
    TestHero hero(game, "Hunter", "Crusader");
    QuestTotalInfo& log = hero.theirs().quest;
    constexpr int32_t last = 22;
    // Puts him straight at the last quest, on the server's side, without playing the story up to
    // it.
    log.setQuestList({std::make_shared<QuestInfo>(*Data::QuestTable()->Get(last))});
    NetMsg::VisitNpc visit;
    visit.questId = last;
    visit.npcId = "Village.Elder";
    standBy(hero, "Village.Elder");
    // Asks more than once, since a quest that ended or moved on might show it only at a later
    // visit.
    for (int times = 0; times < 3; ++times) hero.ask(visit);
    EXPECT_EQ(log.mainQuestId(), last);
}

} // namespace
} // namespace game
