// Guilds in their own raids.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldRewardTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GuildParameters.h"
#include "data/rewards/RewardTable.h"
#include "engine/loop/MachineSleep.h"
#include "messages/battle/EnterBattle.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildRaids.h"
#include "records/mail/MailSchema.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/running/WakeUp.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/server/guilds/TwoGuilds.h"
#include "tests/support/BadDisk.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/steps/OpenRaid.h"

namespace game {
namespace {

using namespace NetMsg;

// These tests play guild raids and experience dungeons on a running game server, mostly as Ann. To
// enter, a player sends EnterBattleState where he stands, then the dungeon's own request, then
// EnterBattleState again on arrival; a test that leaves out the last one keeps him loading.
// Instead of fighting, many tests write remainHp, created or timeLimit straight into the guild's
// record and let frames pass until the server notices. Tests about pay credit damage with
// countHit, close the raid, and then count letters in the mailboxes.
class RaidingGuilds : public TwoGuilds {}; // Ann leads the owls

// The raid goes on while nobody is there.
TEST_F(RaidingGuilds, AreBackInWhatTheyHaveOpenedAfterALostLine) {
    const uint64_t account = ann.there().account->id;
    // Logs in twice with the same account. The first login is dropped at once, and the wait lets
    // its battle end, so the second one shows where the player is put when no battle is left to
    // return to.
    const auto comesBackTo = [&] {
        TestPlayer(game, "Ann", "Crusader", 9, account).there().setAccount(nullptr);
        TestHero::wait(1); // the battle ends
        return TestPlayer(game, "Ann", "Crusader", 9, account).there().fieldId;
    };
    const EnterGuildRaidBattle enter = openRaid(ann);
    ann.ask(EnterBattleState());
    ann.ask(enter);
    ann.ask(EnterBattleState());
    ann.there().setAccount(nullptr);
    EXPECT_EQ(comesBackTo(), "GuildLair");
    // With no health left the raid is over, so the same way back must now lead to the village.
    owls().findRaid(enter.raidId)->remainHp = 0;
    EXPECT_EQ(comesBackTo(), "Village");

    CreateGuildExpDungeon opening;
    opening.fieldId = "GuildMound";
    // The experience is written directly into the record, so RefreshLevel has to follow before the
    // guild asks for the dungeon.
    owls().info.exp = 1000000;
    owls().RefreshLevel();
    EnterGuildExpDungeonBattle training;
    TestPlayer back(game, "Ann", "Crusader", 9, account);
    training.dungeonId = back.ask(opening).info->Id;
    back.ask(EnterBattleState());
    back.ask(training);
    back.there().setAccount(nullptr);
    EXPECT_EQ(comesBackTo(), "GuildMound");
}

// Nobody tells them of the end a second time: they would stand there until they give up.
TEST_F(RaidingGuilds, LeadHomeWhoStillLoadsWhenItEnds) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    ann.ask(EnterBattleState());
    ann.ask(enter);
    // Ann has asked to enter but has not sent her second EnterBattleState, so the raid ends while
    // she is between two fields.
    owls().findRaid(enter.raidId)->remainHp = 0;
    TestHero::wait(1.5f);
    EXPECT_EQ(ann.there().fieldId, "Village");

    owls().info.exp = 1000000;
    owls().RefreshLevel();
    CreateGuildExpDungeon opening;
    opening.fieldId = "GuildMound";
    EnterGuildExpDungeonBattle training;
    training.dungeonId = ann.ask(opening).info->Id;
    ann.ask(training);
    // Moving the start back makes the dungeon an hour older and leaves the clock alone, so nothing
    // else on the server ages with it.
    owls().findExpDungeon(training.dungeonId)->created -= 3600;
    TestHero::wait(1.5f);
    EXPECT_EQ(ann.there().fieldId, "Village");
}

// Whoever came to her after the end would wait for it, too.
TEST_F(RaidingGuilds, EndWithTheirTimeAlsoBeforeTheFight) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    ann.ask(EnterBattleState());
    ann.ask(enter);
    ann.ask(EnterBattleState());
    TestHero::wait(1.5f);
    // Ann is already in the battle here. The raid becomes a day older under her, and the running
    // course has to end by that alone, without a blow being struck.
    owls().findRaid(enter.raidId)->created -= TimeUtil::Const_SecPerDay;
    TestHero::wait(1.5f);
    EXPECT_TRUE(ann.there().battle->course->isOver());
}

// They have paid for it, and may not open another one for hours.
TEST_F(RaidingGuilds, HaveTheWholeTimeAgainAfterAStandstill) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(enter);
        each->ask(EnterBattleState());
    }
    TestHero::wait(1.5f);
    // The id is read before the standstill, because Ann comes back below as a new TestPlayer on
    // the same account.
    const uint64_t account = ann.there().account->id;
    // The clock jumps by 3000 seconds and wakeUp is told the same number. Both must agree, or the
    // raid would be given back more or less time than it lost.
    skipSeconds(3000);
    wakeUp(game.server, 3000);
    TestHero::wait(1.5f);
    TestPlayer back(game, "Ann", "Crusader", 9, account);
    back.ask(EnterBattleState());
    EXPECT_EQ(back.there().fieldId, "GuildLair");
    TestHero::wait(1.5f);
    // The battle and the guild's record are checked separately, since a raid can still be active
    // while the course in it is over.
    EXPECT_FALSE(back.there().battle->course->isOver());
    EXPECT_TRUE(owls().findRaid(enter.raidId)->isActive());
}

// Who plays alone would have to leave the game before he closes his laptop.
TEST_F(RaidingGuilds, HaveTheWholeTimeAgainAfterALaptopWasClosed) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    double slept = 0;
    // The lambda holds slept by reference, so the sleep starts out with 0 and later reads 3000: a
    // growth of 3000 seconds.
    MachineSleep sleep([&] { return slept; });
    slept = 3000;
    wakeUpAlone(game.server, sleep);
    TestHero::wait(1.5f);
    EXPECT_TRUE(owls().findRaid(enter.raidId)->isActive());
}

// Players see it also when they are there before the boss appears.
TEST_F(RaidingGuilds, SeeWhatTheLastAttackHasLeftOfTheBoss) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    // The remaining health is a share of the whole, not a number of points: 0.25 here must appear
    // as a ratio of 0.25 on the boss.
    owls().findRaid(enter.raidId)->remainHp = 0.25f;
    TestHero dee(game, "Dee", "Crusader", 9);
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    dee.ask(joining);
    dee.ask(enter);
    dee.ask(EnterBattleState());
    // This must be an ASSERT, as the next line dereferences the ogre. Dee is there first and waits
    // for it to appear.
    ASSERT_TRUE(TestHero::play([&] { return dee.nearest("Ogre"); }, 10));
    EXPECT_NEAR(dee.nearest("Ogre")->getCurHpRatio(), 0.25f, 0.01f);
}

// Who leads sends him away just before the others win.
TEST_F(RaidingGuilds, PayWhoeverHasFoughtInTheirRaid) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    ann.ask(EnterBattleState());
    ann.ask(enter);
    ann.ask(EnterBattleState());
    // Cid never enters the battle; his damage is credited directly, so that he has a claim when he
    // is sent away.
    GuildDungeons::countHit(game.server, owls(), enter.raidId, cid.team->Id(), 1000);
    GuildBanMember ban;
    ban.memberid = cid.team->Id();
    ann.ask(ban);
    // Counted only after the ban, so that a letter about the ban itself could not pass for the
    // reward.
    const std::size_t before = mailboxes.of(cid.there()).mails.size();
    ann.there().battle->course->end(BattleRules::characterSide);
    EXPECT_EQ(mailboxes.of(cid.there()).mails.size(), before + 1);
}

// Each comes for one blow, and makes room for the next.
TEST_F(RaidingGuilds, PayNoMoreInARaidThanTheyHavePlacesFor) {
    // Ann deals 1000 and twelve passers deal 1 each, which makes thirteen with a claim. Ann and
    // nine passers are paid, ten in all, and three go without.
    const uint64_t raid = openRaid(ann).raidId;
    GuildDungeons::countHit(game.server, owls(), raid, ann.team->Id(), 1000);
    std::vector<uint64_t> passers;
    for (const char* const name :
         {"Da", "Ed", "Fi", "Gu", "Ha", "Ida", "Jo", "Kim", "Lu", "Max", "Nat", "Oz"}) {
        TestPlayer each(game, name, "Crusader", 9);
        GuildRequestJoin joining;
        joining.guildId = owls().Id();
        each.ask(joining);
        GuildDungeons::countHit(game.server, owls(), raid, each.team->Id(), 1);
        each.ask(GuildLeave());
        // Only the id outlives the turn of the loop, so the mailboxes are looked up by id
        // afterwards.
        passers.push_back(each.team->Id());
    }
    owls().findRaid(raid)->remainHp = 0;
    GuildDungeons::end(game.server, owls(), *owls().findRaid(raid));
    const auto isPaid = [&](uint64_t id) {
        const auto& mails = *mailboxes.of(game.server, id).mails;
        // Other letters may lie in the box as well, so only those of the reward's type count.
        return std::ranges::count(mails, static_cast<int32_t>(MailType::GuildRaidReward), &MailSchema::type) >
               0;
    };
    EXPECT_TRUE(isPaid(ann.team->Id()));
    EXPECT_EQ(std::ranges::count_if(passers, isPaid), 9);
}

// Else each of them would found a guild of his own, in which he is always the first.
TEST_F(RaidingGuilds, PayTogetherAboutWhatARaidBringsAlone) {
    const FieldRewardTable& table = *Data::FieldRewardTable();
    // Takes the lower bound of the first gold entry, or 0 if the reward holds no gold.
    const auto goldOf = [](const RewardData& reward) {
        const auto gold = std::ranges::find(reward.points, RewardType::Gold, &RewardPoint::type);
        return gold == reward.points.end() ? 0 : gold->min;
    };
    // What a place brings is the common reward plus the one for the rank.
    const auto forPlace = [&](int32_t place) {
        return goldOf(*table.GetCommonReward("GuildLair", 0)) +
               goldOf(*table.GetRewardByRank("GuildLair", 0, place));
    };
    EXPECT_GT(forPlace(1), forPlace(2));
    // If the second place brings 100, the first must bring more than 100 and less than 150.
    // Multiplying before dividing keeps an odd amount from being rounded too early.
    EXPECT_LT(forPlace(1), forPlace(2) * 3 / 2);
}

// Otherwise the end of the server would pay a member again.
TEST_F(RaidingGuilds, PayAPlaceInTheirRaidOnce) {
    const uint64_t raid = openRaid(ann).raidId;
    GuildDungeons::countHit(game.server, owls(), raid, ann.team->Id(), 1000);
    owls().findRaid(raid)->remainHp = 0;
    GuildDungeons::end(game.server, owls(), *owls().findRaid(raid));
    Accounts& accounts = game.server.accounts;
    const auto saved = [&] {
        return accounts.database().select<Bytes>("SELECT row FROM states WHERE subject = 'guildopenings'");
    };
    while (FrameLoop::frame() % Chore::onceInSecond != 1) TestEngine::frames(1); // all is looked at then
    // Everything is written out first, so that the row read next already holds the ended raid and
    // differs later only through the taking.
    accounts.saveAndRest();
    const auto before = saved();
    ReceiveGuildRaidReward taking;
    taking.raidId = raid;
    ann.ask(taking);
    // No saveAndRest comes before this, so the taken reward must have reached the database with
    // the request itself.
    EXPECT_NE(saved(), before);
}

// The guild's window no longer shows the raid then.
TEST_F(RaidingGuilds, SendWhatNobodyHasFetchedWhenTheBossHasRested) {
    const uint64_t raid = openRaid(ann).raidId;
    GuildDungeons::countHit(game.server, owls(), raid, ann.team->Id(), 1000);
    owls().findRaid(raid)->remainHp = 0;
    GuildDungeons::end(game.server, owls(), *owls().findRaid(raid));
    const auto countLetters = [&] { return mailboxes.of(ann.there()).mails.size(); };
    const std::size_t before = countLetters();
    // Two seconds' worth of frames give the work done once a second time to run. While the boss
    // still rests, no letter may come, since Ann can fetch the reward herself.
    TestEngine::frames(2 * Chore::onceInSecond);
    EXPECT_EQ(countLetters(), before);
    // The rest is over from this moment, so the next round sends the letter. After that the reward
    // can no longer be fetched, or it would be paid twice.
    owls().findRaid(raid)->timeLimit = TimeUtil::GetCurrentUSec();
    TestEngine::frames(2 * Chore::onceInSecond);
    EXPECT_EQ(countLetters(), before + 1);
    ReceiveGuildRaidReward taking;
    taking.raidId = raid;
    EXPECT_EQ(ann.refused(taking), "guilddungeon.noreward");
}

// When the guild is destroyed, unfetched rewards go out as letters, also to Cid, who has fought
// but is no longer a member.
TEST_F(RaidingGuilds, SendWhatNobodyHasFetchedWhenTheyEnd) {
    const uint64_t raid = openRaid(ann).raidId;
    for (const TestPlayer* const each : {&ann, &cid})
        GuildDungeons::countHit(game.server, owls(), raid, each->team->Id(), 1000);
    owls().findRaid(raid)->remainHp = 0;
    GuildDungeons::end(game.server, owls(), *owls().findRaid(raid));
    cid.ask(GuildLeave());
    // Counted after Cid has left, in the order of the loop: Ann first, then Cid.
    std::vector<std::size_t> before;
    for (const TestPlayer* const each : {&ann, &cid})
        before.push_back(mailboxes.of(each->there()).mails.size());
    ann.ask(GuildDestroy());
    EXPECT_EQ(mailboxes.of(ann.there()).mails.size(), before[0] + 1);
    EXPECT_EQ(mailboxes.of(cid.there()).mails.size(), before[1] + 1);
}

// Paying can fail at two moments: when the boss is found dead, and when his rest is over. Each
// time the disk is bad for two seconds' worth of frames and then good again for as many, and
// exactly one letter must arrive: before + 1, then before + 2.
TEST_F(RaidingGuilds, PayWhenTheDiskCanBeReadAgain) {
    const uint64_t raid = openRaid(ann).raidId;
    GuildDungeons::countHit(game.server, owls(), raid, ann.team->Id(), 1000);
    owls().findRaid(raid)->remainHp = 0;
    const auto countLetters = [&] { return mailboxes.of(ann.there()).mails.size(); };
    const std::size_t before = countLetters();
    const LogCapture log;
    // The optional lets the disk go bad and recover twice: emplace breaks it again, reset mends
    // it.
    std::optional<BadDisk> disk(std::in_place, game.server);
    TestEngine::frames(2 * Chore::onceInSecond);
    disk.reset();
    TestEngine::frames(2 * Chore::onceInSecond);
    EXPECT_EQ(countLetters(), before + 1);

    disk.emplace(game.server);
    owls().findRaid(raid)->timeLimit = TimeUtil::GetCurrentUSec();
    TestEngine::frames(2 * Chore::onceInSecond);
    disk.reset();
    TestEngine::frames(2 * Chore::onceInSecond);
    EXPECT_EQ(countLetters(), before + 2) << "for his place in it";
}

// Some members ask for all places, and stay on their way.
TEST_F(RaidingGuilds, WhoNeverArrivesKeepsNobodyFromTheirRaid) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    changeable(GuildLife::rules()).maxGuildRaidMemebers = 1;
    for (TestPlayer* const each : {&ann, &cid}) each->ask(EnterBattleState());
    // Cid takes the only place and never reports his arrival, so Ann is refused at first. After
    // 121 seconds his claim has lapsed, she is let in, and he is back in the village.
    cid.ask(enter);
    EXPECT_EQ(ann.refused(enter), "guilddungeon.full");
    skipSeconds(121);
    EXPECT_EQ(ann.refused(enter), "");
    EXPECT_EQ(cid.there().fieldId, "Village");
}

// A former member would be the others' enemy there, and strike them from behind.
TEST_F(RaidingGuilds, WhoLeavesThemLeavesTheirRaid) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(enter);
        each->ask(EnterBattleState());
    }
    // Both must share one battle, or the last check would hold even if Cid had never been in it.
    ASSERT_EQ(ann.there().battle, cid.there().battle);
    cid.ask(GuildLeave());
    TestEngine::frames(5);
    EXPECT_NE(cid.there().fieldId, "GuildLair");
    // Players' heroes are found among the monsters of the world by their team's id.
    EXPECT_FALSE(ann.there().battle->world().findMonster(cid.team->Id()));
}

// A member sets out first, and has left the guild before he is there. The raid still belongs to the others.
TEST_F(RaidingGuilds, NobodyTakesTheirRaidAlong) {
    const EnterGuildRaidBattle enter = openRaid(ann);
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(enter);
    }
    cid.ask(GuildLeave());
    // The order matters: Cid, no longer a member, arrives before Ann, so the battle must not be
    // tied to the guild of whoever comes first.
    cid.ask(EnterBattleState());
    ann.ask(EnterBattleState());
    ann.there().battle->course->end(BattleRules::characterSide);
    // The victory has to reach the owls' own record, which shows that the battle still counted for
    // their raid.
    EXPECT_EQ(owls().findRaid(enter.raidId)->remainHp, 0);
}

} // namespace
} // namespace game
