// Guilds that meet for a flag or at the towers.
#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>

#include "battle/entities/Flag.h"
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/net/SyncedClock.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/ContentType.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/travel/Warps.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/server/guilds/TwoGuilds.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/battle/Scratch.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using namespace NetMsg;

// Drives guilds through the season's flag battles and the fights at the towers on a running test
// server, and checks what they gain: experience, prizes, entries and their place on the field. Ann
// and Cid belong to owls(), while Bob leads hawks(). A typical test moves the clock to a phase of
// the season, sends members to a field under one shared room number, lets beginBattle() open the
// Course, and ends it by naming the winning side. Prizes are tested without fights: scores are
// written straight into the guild, the clock moves on, and the mailboxes are read.
class FightingGuilds : public TwoGuilds {
protected:
    // Returns at once if the phase already is InBattle. A test that wants the following season
    // must therefore leave this phase first, or it stays in the same one. A phase shorter than the
    // 600 seconds of a step could be passed over.
    static void passToFlagSeason() {
        while (FlagSeason::now().phase != GuildPvPSeasonPhase::InBattle) skipSeconds(600);
    }
    // Of the battle in which Ann is.
    Flag& flag() const {
        // Ann must already be in a battle, so this belongs after beginBattle(). The first entity
        // that casts to Flag is taken.
        for (Entity& each : ann.there().battle->world().getEntities()) {
            if (auto* const found = dynamic_cast<Flag*>(&each)) return *found;
        }
        // A reference cannot be null, so a missing flag ends the test with an exception, which
        // gtest reports as a failure.
        throw std::runtime_error("There is no flag");
    }
};

TEST_F(FightingGuilds, RiseByFiveFlagBattlesADayWithTheSameGuild) {
    const int64_t before = owls().Exp();
    // The guilds change places in the second call, and the side changes with them from 0 to 1, so
    // the owls are meant both times. Four rounds make eight battles.
    for (int i = 0; i < 4; ++i) {
        FlagSeason::count(game.server, owls(), hawks(), 0, {ann.team->Id()});
        FlagSeason::count(game.server, hawks(), owls(), 1, {ann.team->Id()});
    }
    // Eight battles at 10 points would give 80. Only five count, which makes 50, and both orders
    // of the two guilds share one limit.
    EXPECT_EQ(owls().Exp() - before, 50);
}

// A friend loses to them all day, each time in a new guild of his own.
TEST_F(FightingGuilds, RiseByFiveFlagBattlesADayWithTheSamePlayer) {
    passToFlagSeason();
    // Has to listen before the first battle, so that a refusal which comes too early is counted as
    // well.
    const Heard<ServerError> reasons(ann.client);
    int rises = 0;
    // Six rooms, 7 to 12, are one battle more than the five that may count. Each has its own
    // number, so no battle is shared with the round before.
    for (uint64_t room = 7; room < 13; ++room) {
        for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, room);
        Course& course = beginBattle();
        const int64_t before = owls().Exp();
        course.end(course.sideOf(ann.team->Id()));
        if (owls().Exp() > before) ++rises;
        // refused() gives the reason of a refusal, and an empty text means that the request went
        // through.
        EXPECT_EQ(bob.refused(GuildDestroy()), "");
        bob.theirs().team.gold = 500;
        // The name is the same, but the guild is a new one. A limit kept only for pairs of guilds
        // would start again here, so the five rises below can come only from a limit that follows
        // the players.
        foundGuild(bob, "Hawks");
    }
    EXPECT_EQ(rises, 5);
    // The message travels to the client, so it may arrive some time after the last battle has
    // ended.
    ASSERT_TRUE(TestEngine::soon([&] { return !reasons.all.empty(); }));
    EXPECT_EQ(reasons.all.size(), 1u) << "of the last one, whose points he sees all the same";
    EXPECT_EQ(reasons.all[0].msg, "guildpvp.nopoints");
}

TEST_F(FightingGuilds, TakeBackWhoHasLostHisLine) {
    passToFlagSeason();
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    const int32_t side = beginBattle().sideOf(ann.team->Id());
    // Read before the account is taken away, since the new connection has to log in with the same
    // one.
    const uint64_t account = ann.there().account->id;
    // Without an account her character stays on the server while nobody plays it, as when a line
    // breaks.
    ann.there().setAccount(nullptr);
    TestPlayer back(game, "Ann", "Crusader", 1, account);
    EXPECT_EQ(back.there().fieldId, "FlagHill");
    back.ask(EnterBattleState());
    // The same battle is meant, not a new one in the same field. The check stops the test here,
    // because the next line relies on her unit in it.
    ASSERT_EQ(back.there().battle, bob.there().battle);
    EXPECT_EQ(back.there().unit()->teamFlag, side);
}

TEST_F(FightingGuilds, FallAlsoWhenTheyLoseTheirLines) {
    passToFlagSeason();
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    beginBattle();
    const FieldBattle& battle = *bob.there().battle;
    scratch(bob, *ann.there().unit());
    // The scratch needs some time until the battle regards her as disturbed. Her line must break
    // only after that, in the middle of a fight.
    ASSERT_TRUE(TestEngine::until([&] { return battle.isDisturbed(ann.there()); }, 3));
    const uint64_t account = ann.there().account->id;
    ann.there().setAccount(nullptr);
    // Her unit stays in the world without her and is still found by the id of her team, so that
    // Bob can strike it dead.
    ASSERT_TRUE(battle.world().findMonster(ann.team->Id()));
    strikeDead(*battle.world().findMonster(ann.team->Id()), *bob.there().unit());
    TestPlayer back(game, "Ann", "Crusader", 1, account);
    back.ask(EnterBattleState());
    // She gets back the unit that died in her absence, so a new login is no way to escape a
    // defeat.
    EXPECT_TRUE(back.there().unit()->IsDead());
}

// A spy would cut his line on the way, and be back on the other side.
TEST_F(FightingGuilds, MeetNoneOfTheirOwnAmongTheirEnemies) {
    passToFlagSeason();
    for (TestPlayer* const each : {&ann, &bob, &cid}) each->there().goTo("FlagHill", {}, 7);
    const uint64_t account = ann.there().account->id;
    ann.there().setAccount(nullptr);
    // The battle starts from Bob's side while Ann has no line and has never entered it.
    bob.ask(EnterBattleState()); // Cid is still on his way
    TestPlayer back(game, "Ann", "Crusader", 1, account);
    // Her place is kept only if she was in the battle when the line broke, as in the tests above.
    // Here she was merely called, so she finds herself elsewhere.
    EXPECT_NE(back.there().fieldId, "FlagHill");
}

// Its master is alone in it, and ends it when he sees that he loses.
TEST_F(FightingGuilds, RiseAlsoWhenTheOtherGuildEndsInTheBattle) {
    passToFlagSeason();
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    Course& course = beginBattle();
    const int64_t before = owls().Exp();
    // The hawks are gone before the result is counted, so counting must manage with a losing guild
    // that no longer exists.
    EXPECT_EQ(bob.refused(GuildDestroy()), "");
    course.end(course.sideOf(ann.team->Id()));
    EXPECT_GT(owls().Exp(), before);
}

// Friends arrive in time, say that they are not ready until all ranks are final, and then raise their own.
TEST_F(FightingGuilds, RiseByNoFlagBattleThatBeginsAfterTheSeason) {
    passToFlagSeason();
    // Kept in a variable, because now() speaks of another phase once the clock has passed this
    // end.
    const uint32_t end = FlagSeason::now().phaseEndSec;
    const auto risesAfter = [&](uint32_t seconds) { // by a battle that begins so long after the end
        // The rooms become 67 and 207, so the second battle does not meet the first.
        for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7 + seconds);
        // The clock is set to an exact moment: the end plus the given seconds, less the present
        // time. All three are in seconds, also what GetCurrentUSec() returns. The shorter delay
        // has to be tested first, since the second skip starts from where the first one left the
        // clock.
        Course& course = beginBattle([=] { skipSeconds(end + seconds - TimeUtil::GetCurrentUSec()); });
        const int64_t before = owls().Exp();
        course.end(course.sideOf(ann.team->Id()));
        return owls().Exp() > before;
    };
    EXPECT_TRUE(risesAfter(60)) << "they have set out in its last minute";
    // The limit lies somewhere between 60 and 200 seconds after the end of the season.
    EXPECT_FALSE(risesAfter(200));
}

// Its places would go round, until all whom it knows have the prize.
TEST_F(FightingGuilds, ShareTheirPrizeWithNobodyWhoComesAfterTheSeason) {
    passToFlagSeason();
    // Gives the owls a result for this season without a battle. The number ties the scores to the
    // season, so it must be read while that season runs.
    owls().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
    while (FlagSeason::now().phase != GuildPvPSeasonPhase::OffSeason) skipSeconds(600);
    TestPlayer late(game, "Late", "Crusader", 30);
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    late.ask(joining);
    // He is a full member by now, but he joined in the off-season. Ann's request below succeeds
    // for the same guild, so it is his late coming that counts.
    EXPECT_EQ(late.refused(ReceiveGuildPvPRankingReward()), "guildpvp.joinedlater");
    EXPECT_EQ(ann.refused(ReceiveGuildPvPRankingReward()), "");
}

// The first guild takes its prizes and ends, then the second one, until all have the first prize.
TEST_F(FightingGuilds, DoNotComeUpToThePrizeOfOneThatEnds) {
    passToFlagSeason();
    // With 1 against 10 the owls are second and the hawks first.
    owls().info.SetGuildPvPScores(FlagSeason::now().number, 1, 0, 1, 0);
    hawks().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
    while (FlagSeason::now().phase != GuildPvPSeasonPhase::OffSeason) skipSeconds(600);
    EXPECT_EQ(bob.ask(ReceiveGuildPvPRankingReward()).reward->points->Gold(), 5000);
    EXPECT_EQ(bob.refused(GuildDestroy()), "");
    // The first place is empty by now, yet the owls get the 1000 of the second and not the 5000
    // that Bob had. Ranks are not moved up when a guild ends.
    EXPECT_EQ(ann.ask(ReceiveGuildPvPRankingReward()).reward->points->Gold(), 1000);
    EXPECT_EQ(FlagSeason::now().rankOf(game.server, owls()), 2U);
}

// Who comes back when the next season has begun finds it in a letter, also when his guild has fought again.
TEST_F(FightingGuilds, HaveTheirPrizeByMailWhenTheyWereAway) {
    passToFlagSeason();
    owls().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
    while (FlagSeason::now().phase != GuildPvPSeasonPhase::OffSeason) skipSeconds(600);
    // She goes before she has asked for her prize, while Cid takes his in time.
    ann.there().leaveCharacter();
    EXPECT_EQ(cid.refused(ReceiveGuildPvPRankingReward()), "");
    TestPlayer late(game, "Late", "Crusader", 30);
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    late.ask(joining);
    passToFlagSeason();
    // Lets the server run, so that it notices the new season before new scores are written.
    TestEngine::frames(2);
    owls().info.SetGuildPvPScores(FlagSeason::now().number, 1, 0, 1, 0);
    // Two logins, since the letter must come with the first and not again with the second.
    for (int i = 0; i < 2; ++i) ann.select(ann.team->Id());
    const auto prizes = [](const TestPlayer& whose) {
        // Counts letters by their chest. The projection reads chestid through the pointers of
        // which the list consists.
        return std::ranges::count(*mailboxes.of(whose.there()).mails, Text("Rank_First"),
                                  &MailSchema::chestid);
    };
    EXPECT_EQ(prizes(ann), 1);
    EXPECT_EQ(prizes(cid), 0) << "he has taken it himself";
    EXPECT_EQ(prizes(late), 0) << "he came after the season";
}

// Else their leader would send them away before they take it, or just before the fights end.
TEST_F(FightingGuilds, OweTheirPrizeAlsoToWhoHasLeftThemSince) {
    // Cid is sent away once while the fights go on and once after them. In the first round the
    // loop below has nothing to wait for.
    for (const GuildPvPSeasonPhase then : {GuildPvPSeasonPhase::InBattle, GuildPvPSeasonPhase::OffSeason}) {
        passToFlagSeason();
        owls().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
        while (FlagSeason::now().phase != then) skipSeconds(600);
        GuildBanMember ban;
        ban.memberid = cid.team->Id();
        EXPECT_EQ(ann.refused(ban), "");
        GuildLife::enter(game.server, hawks(), cid.theirs(), GuildMemberType::Member); // who have won nothing
        while (FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle) skipSeconds(600);
        // The phase was left just before, so this reaches the next season, in which the prize of
        // the last one is due.
        passToFlagSeason();
        TestEngine::frames(2);
        auto& mails = mailboxes.of(cid.there()).mails.edit();
        // Checks that exactly one letter came and removes it at once, so that the second round
        // starts from none.
        EXPECT_EQ(std::erase_if(mails, [](const auto& each) { return each->chestid == "Rank_First"; }), 1u);
        GuildLife::remove(game.server, hawks(), cid.team->Id());
        // Back among the owls, so that he can be sent away from them again in the next round.
        GuildLife::enter(game.server, owls(), cid.theirs(), GuildMemberType::Member);
    }
}

// Their leader sends all others away and ends the guild, before the season is over.
TEST_F(FightingGuilds, OweTheirPrizeAlsoWhenTheyEnd) {
    TestPlayer dan(game, "Dan", "Crusader", 9);
    GuildRequestJoin joining;
    joining.guildId = hawks().Id();
    dan.ask(joining);
    skipDays(1); // today the fights may have begun
    passToFlagSeason();
    owls().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
    hawks().info.SetGuildPvPScores(FlagSeason::now().number, 1, 0, 1, 0);
    // Sends away the only other member and then ends the guild, so neither of the two has a guild
    // when the letters are due.
    const auto end = [](TestPlayer& leader, const TestPlayer& member) {
        GuildBanMember ban;
        ban.memberid = member.team->Id();
        leader.ask(ban);
        EXPECT_EQ(leader.refused(GuildDestroy()), "");
    };
    // The owls end while the fights go on, the hawks only after them. Both moments must leave the
    // prizes owed.
    end(ann, cid);
    while (FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle) skipSeconds(300);
    end(bob, dan);
    passToFlagSeason();
    TestEngine::frames(2);
    const auto hasPrize = [](const TestPlayer& whose, const char* chest) {
        return std::ranges::count(*mailboxes.of(whose.there()).mails, Text(chest), &MailSchema::chestid) == 1;
    };
    for (const TestPlayer* const each : {&ann, &cid}) EXPECT_TRUE(hasPrize(*each, "Rank_First"));
    // A score of 1 against 10 brings the hawks a lower chest than the first, and both of their
    // former members get it.
    for (const TestPlayer* const each : {&bob, &dan}) EXPECT_TRUE(hasPrize(*each, "Rank_Ten"));
}

TEST_F(FightingGuilds, OweTheirPrizeAlsoToALeaderWhoWasAloneAndEndsThem) {
    skipDays(1); // today the fights may have begun
    passToFlagSeason();
    hawks().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
    // There is nobody to send away first, so the debt to Bob must be noted when the guild itself
    // ends.
    EXPECT_EQ(bob.refused(GuildDestroy()), "");
    while (FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle) skipSeconds(600);
    passToFlagSeason();
    TestEngine::frames(2);
    EXPECT_EQ(std::ranges::count(*mailboxes.of(bob.there()).mails, Text("Rank_First"), &MailSchema::chestid),
              1);
}

// Else it would come again each week, until the season has come of which the clock was ahead.
TEST_F(FightingGuilds, HaveTheirPrizeOnceThoughTheClockWasWeeksAhead) {
    skipDays(28);
    passToFlagSeason();
    TestEngine::frames(2);
    // These scores carry a season number that the right clock reaches only weeks later.
    owls().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
    ann.select(ann.team->Id());
    SyncedClock::instance()->ClearTestTick(); // it is right again
    // Seven weeks are 49 days and go past the 28 by which the clock was ahead. So the season with
    // that number comes round within the loop, and the count must still be one.
    for (int i = 0; i < 7; ++i) {
        ann.select(ann.team->Id());
        EXPECT_EQ(
            std::ranges::count(*mailboxes.of(ann.there()).mails, Text("Rank_First"), &MailSchema::chestid),
            1);
        skipDays(7);
        TestEngine::frames(2);
    }
}

// Leaders send away who has not come for weeks. He finds his prizes all the same.
TEST_F(FightingGuilds, OweTheirPrizesAlsoToWhoIsSentAwaySeasonsLater) {
    // Kept for later, because he is banned and logs in again after he has left his character.
    const uint64_t cidsId = cid.team->Id();
    cid.there().leaveCharacter();
    // Two whole seasons pass without him, each with a first place for the owls.
    for (int i = 0; i < 2; ++i) {
        passToFlagSeason();
        TestEngine::frames(2);
        owls().info.SetGuildPvPScores(FlagSeason::now().number, 10, 1, 0, 0);
        while (FlagSeason::now().phase != GuildPvPSeasonPhase::OffSeason) skipSeconds(600);
    }
    passToFlagSeason();
    TestEngine::frames(2);
    GuildBanMember ban;
    ban.memberid = cidsId;
    EXPECT_EQ(ann.refused(ban), "");
    cid.select(cidsId);
    // One letter for each season that he missed, though he was no longer a member when he logged
    // in.
    EXPECT_EQ(std::ranges::count(*mailboxes.of(cid.there()).mails, Text("Rank_First"), &MailSchema::chestid),
              2);
}

// If it could be taken from the goal itself, one would win after ten seconds without a step.
TEST_F(FightingGuilds, HaveToCarryTheFlag) {
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    beginBattle();
    constexpr float reach = 4, goal = 3; // metres
    const Vector3 flag = ann.there().battle->world().fieldData.findNpc(NpcType::FlagSpawnPoint)->pos;
    for (const int32_t side : {0, 1})
        EXPECT_GT(Vector3::Distance(ann.there().battle->placeOf(side).pos, flag), reach + goal + 1);
}

TEST_F(FightingGuilds, CarryTheFlagToTheGoalOfTheField) {
    // The goal goes into the field's table entry before anybody travels there, so that the battle
    // starts with it.
    auto& field = changeable(*Data::FieldTable()->Get("FlagHill"));
    const auto goal = std::make_shared<NpcPointData>();
    goal->npcType = NpcType::FlagGoalArea;
    goal->pos = field.getCenterPos().pos + Vector3(0, 0, 6);
    field.npcs.edit().push_back(goal);
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    beginBattle();
    Monster& unit = *ann.there().unit();
    // He gets the flag directly, without walking to it, since only the way to the goal matters
    // here.
    flag().Hold(unit.getUid());
    using State = GuildPvPBattle_StateNotify;
    const Heard<State> news(ann.client);
    unit.setPos(goal->pos);
    EXPECT_TRUE(TestEngine::until([&] { return !news.all.empty(); }, 2));
    // The listener was set up after he took the flag, so the first news it hears must be the
    // score.
    EXPECT_EQ(news.all.at(0).evt, State::EventType::Scored);
}

// Else clients would show another score than that which has decided.
TEST_F(FightingGuilds, AFlagThatComesHomeWhenTheBattleIsOverCountsNoMore) {
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    Course& course = beginBattle();
    Monster& carrier = *ann.there().unit();
    flag().Hold(carrier.getUid());
    // The carrier is put at his own side's place, where a flag would count. No frame has run yet
    // when the battle ends in the next line, so the arrival is noticed only afterwards.
    carrier.setPos(ann.there().battle->placeOf(carrier.teamFlag).pos);
    course.end(MonsterTeamFlagType::Draw);
    const Heard<GuildPvPBattle_StateNotify> news(ann.client);
    TestEngine::frames(5);
    // Other news may still arrive after the end, but none that tells of a score.
    for (const auto& each : news.all) EXPECT_NE(each.evt, GuildPvPBattle_StateNotify::EventType::Scored);
}

// A dash may end in a wall, where others could not get it.
TEST_F(FightingGuilds, TheFlagFallsOntoFreeGround) {
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    beginBattle();
    BattleWorld& world = ann.there().battle->world();
    Monster& carrier = *ann.there().unit();
    carrier.setPos(flag().getPos());
    world.events.onOperateEnded({}, carrier, &flag(), true); // he takes it
    TestEngine::frames(2);
    // Goes along x in steps of one metre until the ground is no longer free, and so finds a wall
    // without fixed coordinates.
    Vector3 wall = carrier.getPos();
    while (world.isMovable(wall)) wall.x += 1;
    carrier.setPos(wall);
    TestEngine::frames(2);
    // Being in a wall does not take the flag from him. It falls only when he dies, and 0 then
    // stands for no holder.
    EXPECT_EQ(flag().holder(), carrier.getUid());
    carrier.setCurHp(0);
    TestEngine::frames(2);
    EXPECT_EQ(flag().holder(), 0u);
    EXPECT_TRUE(world.isMovable(flag().getPos()));
}

// It runs by the battle's clock, which clients show.
TEST_F(FightingGuilds, HaveTheirWholeMinuteAtTheTowers) {
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("GuildField", {}, 7);
    beginBattle();
    // Right after the start less than half a second may have passed, so the time spent on
    // gathering does not shorten the fight.
    EXPECT_LT(ann.there().battle->simulation.elapsedTicks(), GameTime::TicksPerSec / 2);
}

TEST_F(FightingGuilds, GoToTheTowersTwiceADay) {
    GuildBattleField_StartBattle start;
    start.dungeonId = "GuildField";
    // An empty text stands for an accepted start: two entries a day are granted, and the third
    // request finds no ticket.
    for (const char* const refusal : {"", "", "dungeon.noticket"}) {
        ann.ask(EnterBattleState());
        ASSERT_EQ(ann.refused(start), refusal);
        if (*refusal) break;
        ASSERT_TRUE(TestEngine::until([&] { return ann.there().fieldId == "GuildField"; }, 20));
        ann.ask(EnterBattleState());
        // He must be out of the towers again before the next start is asked for.
        ann.ask(WarpToField());
    }
}

// A member who comes late would have another battle to himself.
TEST_F(FightingGuilds, NobodyComesToTheTowersAfterTheOthers) {
    GuildBattleField_StartBattle start;
    start.dungeonId = "GuildField";
    const auto left = [&] {
        return cid.theirs().GetTicketRemain(ContentType::Battle_GuildBattleField, TimeUtil::getGameDay());
    };
    const int32_t before = left();
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(start);
    }
    ASSERT_TRUE(TestEngine::until([&] { return cid.there().fieldId == "GuildField"; }, 20));
    // The entry is taken when he is called, before he has entered the battle.
    EXPECT_EQ(left(), before - 1);
    ann.ask(EnterBattleState());
    // The battle begins without Cid after some waiting, and from then on he is too late.
    ASSERT_TRUE(TestEngine::until([&] { return ann.there().battle->course->hasBegun(); }, 40));
    ann.ask(WarpToField());
    EXPECT_TRUE(TestEngine::soon([&] { return cid.there().fieldId == "Village"; }));
    EXPECT_EQ(left(), before) << "he could not come in time";
}

// All members are called together. Whoever waits outside until the others are through would be alone there,
// with the prizes.
TEST_F(FightingGuilds, WhoComesTooLateForTheirBattlesGoesHome) {
    // The shift needs a 64-bit one, because shifting a plain int by 40 is undefined.
    uint64_t room = uint64_t{1} << 40;
    for (const char* const field : {"FlagHill", "GuildField", "DuelRing"}) {
        ++room;
        for (TestPlayer* const each : {&ann, &bob, &cid}) each->there().goTo(field, {}, room);
        for (TestPlayer* const each : {&ann, &bob}) each->ask(EnterBattleState());
        ann.there().battle->course->end(0);
        TestEngine::frames(2);
        EXPECT_EQ(cid.there().fieldId, "Village") << field;
        EXPECT_EQ(ann.there().fieldId, field); // who reads the result
        // Called again to the very room whose battle is over, while Ann is still in it. He must
        // not be sent home a second time because of the old result.
        cid.there().goTo(field, {}, room);
        TestEngine::frames(2);
        EXPECT_EQ(cid.there().fieldId, field) << "He is called to the next one";
        cid.ask(EnterBattleState());
        // The finished battle is not given to him, so he cannot collect its prizes alone.
        EXPECT_NE(cid.there().battle, ann.there().battle);
    }
}

TEST_F(FightingGuilds, WhoComesTooLateForTheTowersHasHisEntryBack) {
    GuildBattleField_StartBattle start;
    start.dungeonId = "GuildField";
    // Both had a battle of their own before the call, so the same field alone would prove nothing.
    // Only when Cid has none has he been moved and not yet entered.
    const auto areCalled = [&] { return ann.there().fieldId == cid.there().fieldId && !cid.there().battle; };
    const auto entriesOf = [](const TeamInfo& team) {
        return team.GetTicketRemain(ContentType::Battle_GuildBattleField, TimeUtil::getGameDay());
    };
    // These are the entries that Ann has left: 2 less one in each round. Cid comes too late both
    // times and still has 2.
    for (const int32_t left : {1, 0}) { // his phone is slow each time
        for (TestPlayer* const each : {&ann, &cid}) {
            each->ask(EnterBattleState());
            each->ask(start);
        }
        ASSERT_TRUE(TestEngine::until(areCalled, 20));
        ann.ask(EnterBattleState());
        ann.there().battle->course->end(0);
        TestEngine::frames(5);
        EXPECT_EQ(entriesOf(ann.theirs()), left);
        EXPECT_EQ(entriesOf(cid.theirs()), 2);
        ann.ask(WarpToField());
    }
}

// A member waits outside until the others are through, and would even have his entry back.
TEST_F(FightingGuilds, PayNobodyForABattleToWhichHeDoesNotCome) {
    passToFlagSeason();
    for (TestPlayer* const each : {&ann, &bob, &cid}) each->there().goTo("FlagHill", {}, 7);
    Course& course = beginBattle();
    const auto meritsOf = [&](const TestPlayer& player) {
        // Contributions are kept by week, so both readings use the present game week.
        return owls().findMember(player.team->Id())->GetControbution(TimeUtil::getGameWeek());
    };
    // Taken before the end, since the battle pays at that moment. Cid has been called to the room
    // but is not in the battle.
    const int32_t anns = meritsOf(ann), cids = meritsOf(cid);
    course.end(0);
    EXPECT_GT(meritsOf(ann), anns);
    EXPECT_EQ(meritsOf(cid), cids);
}

TEST_F(FightingGuilds, PayAlsoWhoLosesHisLineInTheLastSeconds) {
    constexpr ContentType content = ContentType::Battle_GuildPvP;
    // Makes flag battles cost an entrance ticket in this test, so that a wrongly returned one
    // would show in the count.
    changeable(*Data::GetTable<ContentsUnlockTable>()->Get(content)).ticketType = TicketType::Entrance;
    ann.theirs().AddTicketPaid(content, TimeUtil::getGameDay(), 2);
    for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, 7);
    // goTo() leads her to the field without the usual start, so her ticket is used up by hand: 2
    // become 1.
    Tickets::use(ann.there(), *Data::FieldTable()->Get("FlagHill"));
    Course& course = beginBattle();
    const int32_t side = course.sideOf(ann.team->Id());
    const uint64_t account = ann.there().account->id;
    ann.there().setAccount(nullptr);
    course.end(side);
    TestPlayer back(game, "Ann", "Crusader", 1, account);
    const auto& mails = *mailboxes.of(back.there()).mails;
    // Stops here if no letter came, because back() of an empty list is undefined.
    ASSERT_FALSE(mails.empty());
    EXPECT_EQ(MailType{mails.back()->type}, MailType::GuildPvPReward);
    // She was paid by letter, so the ticket is spent. If it came back as for those who are too
    // late, there would be 2.
    EXPECT_EQ(back.theirs().GetTicketRemain(content, TimeUtil::getGameDay()), 1) << "that was for his ticket";
}

// A player without the guild would belong to neither side, and the room could never go.
TEST_F(FightingGuilds, WhoLeavesThemKeepsNobodyFromTheFlag) {
    while (FlagSeason::now().phase != GuildPvPSeasonPhase::InBattle) skipSeconds(600);
    for (TestPlayer* const each : {&ann, &bob, &cid}) {
        each->theirs().team.level = 30;
        each->ask(EnterBattleState());
    }
    DungeonRoomCreate create;
    DungeonQueue_Enqueue join;
    join.dungeonId = create.dungeonId = "FlagHill";
    join.roomId = ann.ask(create).roomId;
    for (TestPlayer* const each : {&bob, &cid}) each->ask(join);
    // He leaves the guild while he is in the room, before Ann starts it.
    cid.ask(GuildLeave());
    // Bob has to listen before the request goes out, or he could miss the notice.
    const Heard<DungeonRoomStart::WillBeStartedNotify> begins(bob.client);
    NetMsgExtension::Request(DungeonRoomStart(), ann.client);
    EXPECT_TRUE(TestEngine::until([&] { return begins.all.size() == 1; }, 1));
}

// Anybody can found a guild, and come first.
TEST_F(FightingGuilds, StrangersLeaveTheFlagToWhomItsLeaderHasInvited) {
    passToFlagSeason();
    TestPlayer dan(game, "Dan", "Crusader", 9);
    dan.theirs().team.gold = 500;
    foundGuild(dan, "Crows");
    for (TestPlayer* const each : {&ann, &bob, &dan}) {
        each->theirs().team.level = 30;
        each->ask(EnterBattleState());
    }
    DungeonRoomCreate create;
    DungeonQueue_Enqueue join;
    join.dungeonId = create.dungeonId = "FlagHill";
    join.roomId = ann.ask(create).roomId;
    using enum DungeonQueue_Enqueue::ResultCode;
    EXPECT_EQ(dan.ask(join).result, Success);
    // The room has space, but Dan's guild has taken the other side, and a third guild finds no
    // place.
    EXPECT_EQ(bob.refused(join), "guildpvp.noplace") << "it is not full";
    DungeonRoomInvite invite;
    invite.roomId = join.roomId;
    invite.invitee = bob.team->Id();
    ann.ask(invite);
    EXPECT_EQ(bob.ask(join).result, Success);
    // The invitation has given that side to the hawks, so Dan, who had been let in before, is now
    // refused.
    EXPECT_EQ(dan.refused(join), "guildpvp.noplace");
}

} // namespace
} // namespace game
