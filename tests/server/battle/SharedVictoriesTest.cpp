// What each of several gets for what they have won together, when one of them is away or does nothing.
#include <algorithm>
#include <array>

#include "battle/world/BattleWorld.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/quests/QuestTable.h"
#include "messages/battle/Areas.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/eventgames/DiceContest.h"
#include "records/mail/MailSchema.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/battle/deaths/Spoils.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/social/Mailbox.h"
#include "state/quests/QuestInfo.h"
#include "tests/server/unfair/FairFights.h"
#include "tests/support/Heard.h"
#include "tests/support/TestItems.h"
#include "tests/support/steps/JoinParty.h"

namespace game {
namespace {

using namespace NetMsg;

// Lets several heroes win a battle in which one loses his line, leaves, idles or comes late, and
// compares what they get. Most tests end the course themselves for the side of the characters,
// then look at letters, entries or quests. The last ones look at the health of the boss, which
// grows with the number of those who count.
class SharedVictories : public FairFights {
protected:
    // Begins his first skill without a target. That is enough to count as a fighter, as the tests
    // with quests show.
    static void fightsOn(const TestHero& each) {
        Strikes::begin(each.there(), unit(each), *unit(each).findSkill(0));
    }
    static bool strikes(TestHero& by, const Monster& whom) {
        // Puts him one metre from the enemy, wherever he stood before, so that the distance does
        // not make him miss.
        unit(by).setPos(whom.getPos() + Vector3(0, 0, 1));
        return hits(by, whom);
    }
    // As if the line were cut.
    static void cut(const TestHero& each) { each.there().setAccount(nullptr); }
};

TEST_F(SharedVictories, APartyHasItsShareWhenItsBestFighterHasLostHisLine) {
    TestHero best(game, "Best", "Crusader", 9), friendly(game, "Friendly", "Crusader", 9);
    joinParty(friendly.there(), best.there());
    for (TestHero* const each : {&best, &friendly, &hero}) each->travel("OgreDen");
    Monster& ogre = *unit(hero).world.findBoss();
    ogre.setBrain(nullptr);
    ogre.setCurHp(ogre.getMaxHp() / 2);
    fightsOn(friendly);
    Spoils spoils(*hero.there().battle);
    // These spoils belong to the test, so the hits are exactly those told to them: 900 and 100 out
    // of 1000.
    spoils.hit(ogre, best.team->Id(), 900);
    spoils.hit(ogre, friendly.team->Id(), 100);
    const int64_t before = friendly.theirs().team.exp;
    // Nine tenths of the damage now belong to somebody without a line. His party is still to have
    // its experience, which goes to the friend.
    cut(best);
    spoils.share(ogre, friendly.team->Id());
    EXPECT_GT(friendly.theirs().team.exp, before);
}

TEST_F(SharedVictories, WhoIsLeftOfTwoRollsForTheLoot) {
    TestHero other(game, "Other", "Crusader", 9);
    for (TestHero* const each : {&other, &hero}) each->travel("OgreDen");
    Monster& ogre = *unit(hero).world.findBoss();
    ogre.setBrain(nullptr);
    ogre.setCurHp(ogre.getMaxHp() / 2);
    Spoils spoils(*hero.there().battle);
    spoils.hit(ogre, other.team->Id(), 900);
    // These two are in no party, so each has a claim of his own: 900 for the one who goes, 100 for
    // the one who stays.
    spoils.hit(ogre, hero.team->Id(), 100);
    const Heard<DiceStartNotify> dice(hero.client);
    cut(other);
    spoils.share(ogre, hero.team->Id());
    TestHero::wait(1);
    // The smaller part does not shut him out, and he is told once to roll.
    EXPECT_EQ(dice.all.size(), 1u);
}

TEST_F(SharedVictories, OfADungeonCountForTheQuestsOfWhoHasFought) {
    TestHero idler(game, "Idler", "Crusader", 20);
    joinParty(idler.there(), hero.there());
    constexpr int32_t mine = 9; // its second task is to win there
    NormalDungeon_StartBattle way;
    way.dungeonId = "OldMine";
    for (TestHero* const each : {&hero, &idler}) {
        // Both have the quest from its beginning, so that the difference at the end comes from the
        // fight alone.
        each->theirs().quest.setQuest(std::make_shared<QuestInfo>(*Data::QuestTable()->Get(mine)));
        each->ask(way);
        each->ask(EnterBattleState());
    }
    ASSERT_EQ(hero.there().battle, idler.there().battle);
    fightsOn(hero);
    hero.there().battle->course->end(BattleRules::characterSide);
    // From task 0 past the victory, which is task 1, to 2. Being in the same party and the same
    // mine does not move the idler's quest at all.
    EXPECT_EQ(hero.theirs().quest.findQuest(mine)->taskIdx, 2);
    EXPECT_EQ(idler.theirs().quest.findQuest(mine)->taskIdx, 0);
}

// Who helps in a chaos dungeon has no ticket that he could use again, and alone nobody wins against a boss.
TEST_F(SharedVictories, AlsoBelongToWhoHasLostHisLineMeanwhile) {
    struct Case {
        const char *field, *helper, *onlooker;
        uint64_t account; // the helper's; the next one is the onlooker's
        bool takesEntry;  // of the day by the victory, as from those who are there
    };
    for (const Case& each :
         {Case{"StoneCircle", "Ann", "Bob", 11, true}, Case{"Rift", "Cid", "Dan", 21, false},
          Case{"OgreHall", "Eve", "Fay", 31, false}, Case{"OldMine", "Gus", "Hal", 41, false}}) {
        SCOPED_TRACE(each.field);
        TestHero helper(game, each.helper, "Crusader", 30, each.account),
            onlooker(game, each.onlooker, "Crusader", 30, each.account + 1);
        const std::array all{&hero, &helper, &onlooker};
        for (const TestHero* const one : all) {
            one->there().goTo(each.field, {}, uint64_t{1} << 40);
            if (!each.takesEntry) // it was taken on the way in
                Tickets::use(one->there(), *Data::FieldTable()->Get(each.field));
            one->there().pushWaiting();
        }
        for (TestHero* const one : all) one->ask(EnterBattleState());
        Course& course = *hero.there().battle->course;
        ASSERT_TRUE(TestHero::play(
            [&] {
                // Asked again in each turn of the wait, until the fight is on.
                for (const TestHero* const one : all) NetMsgExtension::Request(StartArea(), one->client);
                return course.isFighting();
            },
            60));
        Monster* const enemy = unit(hero).world.monsterList().getNearestEnemy(unit(hero), 1000, {});
        ASSERT_TRUE(enemy);
        enemy->setBrain(nullptr);
        // This one strike is all that sets the helper apart from the onlooker.
        ASSERT_TRUE(strikes(helper, *enemy));
        // Kept here, because letters and entries are looked up by id after the lines are cut.
        const std::array ids{helper.team->Id(), onlooker.team->Id()};
        const auto letters = [&](std::size_t who) {
            return mailboxes.of(game.server, ids[who]).mails->size();
        };
        const std::array before{letters(0), letters(1)};
        const auto entries = [&, content = Data::FieldTable()->Get(each.field)->GetContentType()] {
            // Where the ticket is no entry but time, there is nothing to compare, and both counts
            // are 0.
            if (!Data::LoadedTable<ContentsUnlockTable>().IsEntranceTicketType(content)) return 0; // seconds
            return game.server.accounts.character(ids[0])->GetTicketRemain(content, TimeUtil::getGameDay());
        };
        // In the cases without takesEntry the entry has been used by now. So an equal count at the
        // end means that he did not get it back.
        const int32_t entriesBefore = entries();
        for (const TestHero* const one : {&helper, &onlooker}) cut(*one);
        game.server.accounts.saveAndRest(); // which takes up to ten seconds else
        course.end(BattleRules::characterSide);
        EXPECT_EQ(letters(0), before[0] + 1);
        EXPECT_EQ(letters(1), before[1]) << "he has only watched";
        // Comes back with the helper's account after the victory. He has to find himself in the
        // village and not in the dungeon that is won.
        const TestHero back(game, each.helper, "Crusader", 30, each.account);
        EXPECT_EQ(entries(), entriesBefore - (each.takesEntry ? 1 : 0)) << "he has it back beside the reward";
        EXPECT_EQ(back.there().fieldId, "Village") << "he would win the next one without an entry";
    }
}

// Friends set out together, and the slower phone would come to a mine that the other one has won. Nobody
// waits there for long.
TEST_F(SharedVictories, BeginWhenTheFriendHasLoadedToo) {
    TestHero friendly(game, "Friendly", "Crusader", 20);
    joinParty(friendly.there(), hero.there());
    NormalDungeon_StartBattle way;
    way.dungeonId = "DeepMine";
    // True when the battle has an enemy within 1000 metres of him. Before he has a battle it is
    // false, so it may be asked of the friend who has not come.
    const auto hasEnemies = [](const TestHero& each) {
        return each.battle &&
               each.battle->world().monsterList().getNearestEnemy(*each.unit(), 1000, {}) != nullptr;
    };
    for (const bool comes : {true, false}) {
        SCOPED_TRACE(comes);
        for (TestHero* const each : {&hero, &friendly}) each->ask(way);
        hero.ask(EnterBattleState());
        TestHero::wait(8);
        // The hero has been inside for 8 seconds, and the mine is still empty because his friend
        // has set out too.
        EXPECT_FALSE(hasEnemies(hero));
        if (comes) friendly.ask(EnterBattleState());
        // When the friend comes, the enemies are there within a second. When he does not, the hero
        // has to have them 25 seconds later, 33 after he came.
        EXPECT_TRUE(TestHero::play([&] { return hasEnemies(hero); }, comes ? 1 : 25));
        EXPECT_EQ(hasEnemies(friendly), comes);
        for (TestHero* const each : {&hero, &friendly}) each->travel("Village");
    }
    // The friend is still in the party but has not set out this time, so there are enemies at
    // once.
    hero.ask(way);
    hero.ask(EnterBattleState());
    EXPECT_TRUE(hasEnemies(hero)) << "who is alone waits for nobody";
}

TEST_F(SharedVictories, CountForTheQuestsOfWhoHasLostHisLineWhenHeIsBack) {
    constexpr int32_t mine = 9; // its second task is to win there
    auto helper = std::make_unique<TestHero>(game, "Ann", "Crusader", 20, 11);
    helper->theirs().quest.setQuest(std::make_shared<QuestInfo>(*Data::QuestTable()->Get(mine)));
    for (TestHero* const each : {&hero, helper.get()}) {
        each->there().goTo("OldMine", {}, uint64_t{1} << 40);
        each->ask(EnterBattleState());
    }
    fightsOn(*helper);
    // First the line is cut, then the player is taken away, as his client would be. The game goes
    // on without him.
    cut(*helper);
    helper.reset();
    // Saved and put to rest before the victory, so the quest has to move without a player who is
    // there.
    game.server.accounts.saveAndRest();
    hero.there().battle->course->end(BattleRules::characterSide);
    TestHero back(game, "Ann", "Crusader", 20, 11);
    // The same 2 as for a fighter who was there to the end.
    EXPECT_EQ(back.theirs().quest.findQuest(mine)->taskIdx, 2);
}

// Ten times a day friends would win him the reward for nothing.
TEST_F(SharedVictories, DoNotBelongToWhoHasHisEntryBack) {
    const FieldData& field = *Data::FieldTable()->Get("OgreHall");
    auto helper = std::make_unique<TestHero>(game, "Ann", "Crusader", 30, 11);
    helper->theirs().quest.quests.clear();
    helper->theirs().quest.AddQuest(19, 0, 0); // the story waits for a victory there
    // The id is copied, because the helper is gone when this is asked for the last time.
    const auto entries = [&, id = helper->team->Id()] {
        return game.server.accounts.character(id)->GetTicketRemain(field.GetContentType(),
                                                                   TimeUtil::getGameDay());
    };
    // Read before the entry is used, so the same number below means that it was given back.
    const int32_t before = entries();
    for (TestHero* const each : {&hero, helper.get()}) {
        each->there().goTo(field.id, {}, uint64_t{1} << 40);
        Tickets::use(each->there(), field);
        each->ask(EnterBattleState());
    }
    fightsOn(*helper);
    cut(*helper);
    helper.reset();
    const TestPlayer back(game, "Ann", "Crusader", 30, 11);
    // He comes back into the battle that still goes on. Only then is going home his own choice,
    // and not what the lost line has brought about.
    ASSERT_EQ(back.there().fieldId, field.id);
    back.there().goHome();
    EXPECT_EQ(entries(), before);
    const auto& letters = mailboxes.of(game.server, back.team->Id()).mails;
    const std::size_t had = letters->size();
    hero.there().battle->course->end(BattleRules::characterSide);
    // He had fought, which would have brought him a letter had he stayed away. With the entry back
    // there is none.
    EXPECT_EQ(letters->size(), had);
}

// He would have both by turning back on the way, ten times a day.
TEST_F(SharedVictories, OfAnOpenedDungeonBelongToItsOpenerInsteadOfHisEntry) {
    const FieldData& field = *Data::FieldTable()->Get("Rift");
    const auto ticket = itemNumber("Ticket_ChaosDungeon");
    TestHero opener(game, "Ann", "Crusader", 30, 11);
    opener.theirs().quest.quests.clear();
    opener.theirs().quest.AddQuest(20, 0, 0); // the story waits for a victory there
    const auto entries = [&] {
        return opener.theirs().GetTicketRemain(field.GetContentType(), TimeUtil::getGameDay());
    };
    uint64_t room = uint64_t{1} << 40;
    // In the first round the hero is already inside when the opener turns back, in the second
    // nobody is. The outcome has to be the same.
    for (const bool hasBegun : {true, false}) {
        SCOPED_TRACE(hasBegun);
        // A room of its own for each round, so that the second does not meet the battle that was
        // won in the first.
        ++room;
        const int32_t before = entries();
        opener.theirs().inventory.addMaterial(ticket, 1);
        for (TestHero* const each : {&hero, &opener}) {
            each->there().goTo(field.id, {}, room);
            Tickets::use(each->there(), field);
        }
        // The scroll is used on top of the entry, and by the opener alone.
        Tickets::useThing(opener.there(), ItemType{ticket});
        if (hasBegun) hero.ask(EnterBattleState());
        opener.there().goHome();
        if (!hasBegun) hero.ask(EnterBattleState());
        const auto& letters = mailboxes.of(game.server, opener.team->Id()).mails;
        // Counted after he has gone home, so the one letter more comes from the victory.
        const std::size_t had = letters->size();
        hero.there().battle->course->end(BattleRules::characterSide);
        EXPECT_EQ(letters->size(), had + 1);
        // Unlike in the test before, a waiting story does not give the entry back, because the
        // letter takes its place.
        EXPECT_EQ(entries(), before - 1);
    }
}

// The others may win before he is back.
TEST_F(SharedVictories, BelongToAnOpenerWhoHasLostHisLineBeforeAnybodyWasThere) {
    const FieldData& field = *Data::FieldTable()->Get("Rift");
    const auto ticket = itemNumber("Ticket_ChaosDungeon");
    TestHero opener(game, "Ann", "Crusader", 30, 11);
    // Taken while he is there, as the mailbox is looked up after his line is cut.
    const uint64_t id = opener.team->Id();
    opener.theirs().inventory.addMaterial(ticket, 1);
    for (TestHero* const each : {&hero, &opener}) {
        each->there().goTo(field.id, {}, uint64_t{1} << 40);
        Tickets::use(each->there(), field);
    }
    Tickets::useThing(opener.there(), ItemType{ticket});
    // He has neither entered nor fought. That he opened it has to be enough for his part.
    cut(opener);
    game.server.accounts.saveAndRest();
    hero.ask(EnterBattleState());
    const auto& letters = mailboxes.of(game.server, id).mails;
    const std::size_t had = letters->size();
    hero.there().battle->course->end(BattleRules::characterSide);
    EXPECT_EQ(letters->size(), had + 1);
    const TestPlayer back(game, "Ann", "Crusader", 30, 11);
    EXPECT_EQ(back.theirs().inventory.countMaterial(ticket), 0) << "it has opened what is won";
}

// Three would bring down in ten seconds what each of them can beat alone, and twenty the boss of the world in
// four: who strikes a moment later has no part in it.
TEST_F(SharedVictories, TakeATougherBoss) {
    TestHero other(game, "Ann", "Crusader", 30, 11);
    uint64_t room = uint64_t{1} << 40;
    const auto healthFor = [&](const char* field, const std::vector<TestHero*>& all) {
        ++room;
        // All set out before the first one enters, so the battle can know from the beginning for
        // how many it is.
        for (TestHero* const each : all) each->there().goTo(field, {}, room);
        for (TestHero* const each : all) each->ask(EnterBattleState());
        const BattleWorld& world = hero.there().battle->world();
        EXPECT_TRUE(TestHero::play([&] { return world.findBoss(); }, 10));
        const float most = world.findBoss()->getMaxHp();
        // It begins with full health, also when that is more than usual.
        EXPECT_EQ(world.findBoss()->getCurHp(), most);
        // They leave, so that the next call begins in a new room with nobody left over from this
        // one.
        for (TestHero* const each : all) each->there().goHome();
        return most;
    };
    for (const char* const field : {"OgreHall", "StoneCircle"}) {
        const float alone = healthFor(field, {&hero});
        // The second hero adds six tenths: a boss with 1000 for one has 1600 for two.
        EXPECT_NEAR(healthFor(field, {&hero, &other}) / alone, 1.6f, 0.001f) << field;
    }
}

// Many could come and go at once, and the others would not bring it down in its time.
TEST_F(SharedVictories, NeedNotBeatThePartOfWhoHasGone) {
    TestHero other(game, "Ann", "Crusader", 30, 11);
    for (TestHero* const each : {&hero, &other}) each->there().goTo("StoneCircle", {}, uint64_t{1} << 40);
    for (TestHero* const each : {&hero, &other}) each->ask(EnterBattleState());
    const BattleWorld& world = hero.there().battle->world();
    ASSERT_TRUE(TestHero::play([&] { return world.findBoss(); }, 10));
    Monster& boss = *world.findBoss();
    const float forTwo = boss.getMaxHp();
    // Half of its health is gone, so it can be seen whether the share stays when the full health
    // changes.
    boss.setCurHp(forTwo / 2);
    boss.setBrain(nullptr);
    other.there().goHome();
    // The boss is not weaker at once, so it gets a moment to follow.
    TestHero::wait(1.5f);
    EXPECT_NEAR(forTwo / boss.getMaxHp(), 1.6f, 0.001f);
    // What is left shrinks with the whole: 800 of 1600 become 500 of 1000. Else a boss would look
    // healthier, or almost dead, because somebody has left.
    EXPECT_NEAR(boss.getCurHpRatio(), 0.5f, 0.001f);
}

// Many could strike once and only stand there. Whoever goes on counts again.
TEST_F(SharedVictories, NeedNotBeatThePartOfWhoDoesNothing) {
    TestHero idler(game, "Ann", "Crusader", 30, 11);
    for (TestHero* const each : {&hero, &idler}) each->there().goTo("StoneCircle", {}, uint64_t{1} << 40);
    for (TestHero* const each : {&hero, &idler}) each->ask(EnterBattleState());
    const FieldBattle& battle = *hero.there().battle;
    ASSERT_TRUE(TestHero::play(
        [&] {
            for (const TestHero* const each : {&hero, &idler})
                NetMsgExtension::Request(StartArea(), each->client);
            return battle.course->isFighting();
        },
        60));
    Monster& boss = *battle.world().findBoss();
    boss.setBrain(nullptr);
    // Both count when the fight begins, although neither of them has struck yet.
    const float forTwo = boss.getMaxHp();
    TestHero::wait(50);
    // The hero shows himself again after 50 seconds. When the wait below is over, his last strike
    // is 15 seconds old, while the idler has done nothing for 65.
    ASSERT_TRUE(strikes(hero, boss));
    TestHero::wait(15);
    EXPECT_NEAR(forTwo / boss.getMaxHp(), 1.6f, 0.001f);
    ASSERT_TRUE(strikes(idler, boss));
    // One strike of the idler brings back the full health for two, without a wait.
    EXPECT_NEAR(forTwo / boss.getMaxHp(), 1, 0.001f);
}

// Who heals the others, or lets his pet fight, has his reward as well.
TEST_F(SharedVictories, TakeATougherBossAlsoOfWhoOnlyHelps) {
    TestHero late(game, "Ann", "Crusader", 30, 11);
    const auto go = [](TestHero& each) {
        each.there().goTo("OgreHall", {}, uint64_t{1} << 40);
        each.ask(EnterBattleState());
    };
    go(hero);
    const BattleWorld& world = hero.there().battle->world();
    ASSERT_TRUE(TestHero::play([&] { return world.findBoss(); }, 10));
    const float alone = world.findBoss()->getMaxHp();
    go(late);
    // Neither of them touches the boss. Skills without a target have to count as helping.
    for (const TestHero* const each : {&hero, &late}) fightsOn(*each);
    TestHero::wait(1.5f);
    EXPECT_NEAR(world.findBoss()->getMaxHp() / alone, 1.6f, 0.001f);
}

// One would open it, and the others come a moment later to a boss as strong as for him alone.
TEST_F(SharedVictories, TakeATougherBossAlsoOfWhoComesLate) {
    TestHero late(game, "Ann", "Crusader", 30, 11);
    uint64_t room = uint64_t{1} << 40;
    for (const char* const field : {"StoneCircle", "OgreHall"}) {
        SCOPED_TRACE(field);
        // Takes field and room by reference, so it goes to the room that is counted up below.
        const auto go = [&](TestHero& each) {
            each.there().goTo(field, {}, room);
            each.ask(EnterBattleState());
        };
        ++room;
        go(hero);
        ASSERT_TRUE(TestHero::play(
            [&] {
                NetMsgExtension::Request(StartArea(), hero.client);
                return hero.there().battle->course->isFighting();
            },
            60));
        Monster& boss = *hero.there().battle->world().findBoss();
        boss.setBrain(nullptr);
        // The hero counts before the other comes, so this health is the measure for one.
        ASSERT_TRUE(strikes(hero, boss));
        const float alone = boss.getMaxHp();
        go(late);
        // Being there does not make the boss stronger. The first strike does.
        EXPECT_NEAR(boss.getMaxHp() / alone, 1, 0.001f) << "he only watches";
        for (int i = 0; i < 2; ++i) { // also when he comes again
            // Set back to half in both rounds, as the strikes take something off. For the same
            // reason the share is compared with a wide margin.
            boss.setCurHp(boss.getMaxHp() / 2);
            ASSERT_TRUE(strikes(late, boss));
            // 1.6 in the second round too. Going and coming again does not add his part twice,
            // which would give more than that.
            EXPECT_NEAR(boss.getMaxHp() / alone, 1.6f, 0.001f);
            EXPECT_NEAR(boss.getCurHpRatio(), 0.5f, 0.2f);
            late.there().goHome();
            go(late);
        }
    }
}

} // namespace
} // namespace game
