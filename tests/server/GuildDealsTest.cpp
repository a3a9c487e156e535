// What members may do for their guild: give to it, unite it with others and bid for a castle.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/world/BattleWorld.h"
#include "client/net/SyncedClock.h"
#include "core/ids/Uid.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/parameters/GuildParameters.h"
#include "data/quests/ContentType.h"
#include "messages/battle/EnterBattle.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "messages/chat/SendMail.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/guildlife/GuildFunds.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/travel/Warps.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/mail/MailSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/LeftBehind.h"
#include "server/subjects/Mailbox.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/GuildUnions.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Market.h"
#include "tests/support/FoundGuild.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/WaitUntil.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::SizeIs;

// Ann leads the Owls, to whom Cid belongs, and Bob the Hawks.
class GuildDeals : public testing::Test {
protected:
    // Both guilds must be founded before Cid asks to join, as owls() looks the guild up by its
    // name and dereferences what it finds. He is a member at once, without an answer from Ann, and
    // the tests below rely on that.
    GuildDeals() {
        for (TestPlayer* const each : {&ann, &bob}) {
            each->theirs().team.gold = 500;
            foundGuild(*each, each == &ann ? "Owls" : "Hawks");
        }
        GuildRequestJoin joining;
        joining.guildId = owls().Id();
        cid.ask(joining);
    }
    // Looked up anew at each call, so it sees the guild as the server holds it now. It must not be
    // called once the guild is dissolved.
    Guild& owls() const { return *guilds.of(game.server).find("Owls"); }
    Guild& hawks() const { return *guilds.of(game.server).find("Hawks"); }

    // The order matters: the players are built with the game, and members are destroyed in
    // reverse, so the players go before the game and the game before the engine.
    TestEngine engine;
    TestGame game;
    TestPlayer ann{game, "Ann", "Crusader", 9}, bob{game, "Bob", "Crusader", 9},
        cid{game, "Cid", "Crusader", 9};
};

TEST_F(GuildDeals, TakeOnlyStonesThatAreThere) {
    const auto stone = static_cast<int32_t>(itemType("RaidStone"));
    const auto potion = static_cast<int32_t>(itemType("HealingPotion"));
    for (const int32_t type : {stone, potion}) cid.theirs().inventory.addMaterial(type, 5);
    // Builds a donation with one entry for each pair of type and number. The same type may stand
    // in it twice, which the server has to add up.
    const auto gift = [](std::vector<std::pair<int32_t, int32_t>> stacks) {
        GuildDonate request;
        for (const auto& [type, num] : stacks)
            request.mat.edit().push_back(std::make_shared<MaterialSchema>(0, type, num));
        return request;
    };
    // Cid has five stones. Refused are an empty gift, something other than stones, 6 of 5, a
    // negative number, 3 + 3 of the same type, which only the sum shows to be too many, and stones
    // mixed with a potion.
    for (const GuildDonate& each : {gift({}), gift({{potion, 1}}), gift({{stone, 6}}), gift({{stone, -1}}),
                                    gift({{stone, 3}, {stone, 3}}), gift({{stone, 2}, {potion, 1}})}) {
        EXPECT_EQ(cid.refused(each), "guild.cannotdonate");
    }
    // A refused gift takes nothing at all, not even the two good stones that came along with the
    // potion.
    EXPECT_EQ(cid.theirs().inventory.countMaterial(stone), 5);
    const Heard<GuildDonate::Result> heard(ann.client);
    // Here 3 + 1 = 4 stones are given in two entries: one of five is left, 400 skylight makes 100
    // for each stone, and there is one history entry and one merit for the whole gift.
    cid.ask(gift({{stone, 3}, {stone, 1}}));
    TestEngine::frames(5);
    EXPECT_THAT(heard.all, SizeIs(1));
    EXPECT_EQ(cid.theirs().inventory.countMaterial(stone), 1);
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalSkylight, 400);
    EXPECT_THAT(owls().GetDonateHistory(cid.team->Id(), 0), SizeIs(1));
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalContribution, 1);

    cid.theirs().inventory.addMaterial(stone, 2000);
    // These are sent without waiting for their answers. Cid has 1 + 2000 stones, so all gifts have
    // been handled when his count is back at 1, and only then are the histories looked at.
    for (int i = 0; i < 2000; ++i) NetMsgExtension::Request(gift({{stone, 1}}), cid.client);
    GuildGetDonateHistories look;
    look.teamId = cid.team->Id();
    TestPlayer::soon([&] { return cid.theirs().inventory.countMaterial(stone) == 1; });
    EXPECT_THAT(ann.ask(look).histories, SizeIs(1)) << "thousands would be saved each time";
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalContribution, 1) << "a merit of one day";
    // The next day opens a new history entry and brings a second merit, while the 2000 gifts
    // before it went into the entry of their day.
    SyncedClock::instance()->AddTestTick(DateTimeOffset::ticksPerDay);
    cid.ask(gift({{stone, 1}}));
    EXPECT_EQ(owls().findMember(cid.team->Id())->totalContribution, 2);
    EXPECT_THAT(ann.ask(look).histories, SizeIs(2));
    // These entries go straight into the guild, past the merging by day, on top of the two that
    // are there. The answer must stop at 200.
    for (int i = 0; i < 300; ++i) {
        owls().AddDonateHistory(std::make_shared<GuildDonateHistory>(Uid::genUnique(), owls().Id()));
        owls().GetDonateHistory(0, 1)[0]->teamId = cid.team->Id();
    }
    EXPECT_THAT(ann.ask(look).histories, SizeIs(200)) << "all of them are too many for a packet";
}

TEST_F(GuildDeals, UniteGuildsOnce) {
    const auto request = [](uint64_t guild) {
        GuildUnionRequest request;
        request.targetGuildId = guild;
        return request;
    };
    EXPECT_EQ(cid.refused(request(hawks().Id())), "guild.noright");
    EXPECT_EQ(ann.refused(request(77)), "guild.notfound");
    // Asking one's own guild, or the same guild twice, is answered with an error code in the
    // result and not with a refusal, so these lines use ask() and read errorCode.
    EXPECT_EQ(ann.ask(request(owls().Id())).errorCode, 10502);
    ann.ask(request(hawks().Id()));
    EXPECT_EQ(ann.ask(request(hawks().Id())).errorCode, 10503);
    bob.ask(request(owls().Id())); // the other way, too

    const GuildUnions& unions = guildUnions.of(game.server);
    // Bob agrees to the first entry while his own request to the Owls is still open. The agreement
    // must remove that reverse request, which deleteReversUnion reports, so that one union is left
    // of the two entries.
    GuildUnionComplete agreement;
    agreement.unionUid = unions.all[0]->unionUid;
    const auto done = bob.ask(agreement);
    EXPECT_TRUE(done.deleteReversUnion);
    EXPECT_THAT(unions.all, SizeIs(1));
    EXPECT_TRUE(unions.areUnited(hawks().Id(), owls().Id()));
    // The same uid can't be agreed to a second time: it no longer stands for an open request.
    EXPECT_EQ(bob.refused(agreement), "guildunion.gone");

    const Heard<GuildUnionReuqestAutoCancel::Result> ended(bob.client);
    // Cid is taken out directly, so that Ann is alone in the guild when she dissolves it. Its
    // union must go with it, and Bob must be told without having asked.
    owls().RemoveMember(cid.team->Id());
    ann.ask(GuildDestroy());
    EXPECT_TRUE(TestEngine::until([&] { return !ended.all.empty(); }, 2));
    EXPECT_THAT(unions.all, SizeIs(0));
}

// They wait until somebody answers, and the server looks after all of them.
TEST_F(GuildDeals, AskTenOthersAtATime) {
    GuildUnionRequest request;
    // The request's own field is the counter. Each guild it names is a bare one with nothing but
    // an Id, enough to be found. None of them answers, so 5001 to 5010 fill the ten places and
    // 5011 is refused.
    for (request.targetGuildId = 5001; request.targetGuildId <= 5011; ++request.targetGuildId) {
        guilds.of(game.server).all.push_back(std::make_shared<Guild>());
        guilds.of(game.server).all.back()->info.Id = request.targetGuildId;
        // refused() gives an empty string when the request was accepted, so the expected value
        // covers both cases.
        EXPECT_EQ(ann.refused(request), request.targetGuildId <= 5010 ? "" : "family.toomany");
    }
}

TEST_F(GuildDeals, NobodyDrivesOutTheNewsOfOthers) {
    GuildUnionRequest request;
    request.targetGuildId = hawks().Id();
    // Each request is withdrawn by the uid from its answer, so the limit of ten open requests is
    // never what stops Ann. The eleventh is refused for coming too often.
    for (int i = 0; i < 10; ++i) {
        GuildUnionRequestCancel cancel;
        cancel.unionUids = {ann.ask(request).guildUnion->unionUid};
        ann.ask(cancel);
    }
    EXPECT_EQ(ann.refused(request), "request.toooften");
    // Ten rounds of asking and withdrawing leave no more than three news with the Hawks, and the
    // founding of their guild is still in front.
    EXPECT_THAT(hawks().news, SizeIs(3));
    EXPECT_EQ(hawks().news.front()->type, GuildNewsType::Create);
}

TEST_F(GuildDeals, BidWhatTheGuildHas) {
    owls().info.skylight = 1500;
    const auto bid = [](int32_t lights, const char* castle = "OldCastle") {
        CastleBattleBid_Request request;
        request.castleId = castle;
        request.bid = lights;
        return request;
    };
    EXPECT_EQ(cid.refused(bid(700)), "guild.noright");
    EXPECT_EQ(bob.refused(bid(700)), "castle.poor");
    // The cases run in this order on the same guild, and later ones build on earlier ones. After
    // 1000 is accepted, 500 of the 1500 skylight are left. A higher bid costs only the difference:
    // 1501 would need 501 and is refused, 1500 needs just 500 and leaves nothing.
    const std::pair<CastleBattleBid_Request, const char*> cases[] = {{bid(700, "Village"), "field.notfound"},
                                                                     {bid(499), "castle.lowbid"},
                                                                     {bid(-5), "castle.lowbid"},
                                                                     {bid(800), "castle.samebid"},
                                                                     {bid(1501), "castle.poor"},
                                                                     {bid(1000), ""},
                                                                     {bid(1000), "castle.samebid"},
                                                                     {bid(1501), "castle.poor"},
                                                                     {bid(1500), ""}};
    for (const auto& [request, why] : cases) EXPECT_EQ(ann.refused(request), why) << request.bid;
    EXPECT_EQ(owls().info.skylight, 0);
    // The guild has no skylight left now, and yet the answer names the owner: that is looked at
    // before the purse.
    Siege::take(game.server, "OldCastle", owls().Id());
    EXPECT_EQ(ann.refused(bid(1500)), "castle.owner");
}

// It would go with the bids that have had their battle.
TEST_F(GuildDeals, LoseNoBidThatComesFirst) {
    SyncedClock::instance()->AddTestTick(DateTimeOffset::ticksPerSecond);
    owls().info.skylight = 1000;
    CastleBattleBid_Request first;
    first.castleId = "OldCastle";
    first.bid = 1000;
    first.session = &ann.there().connection;
    // The round of bids is made due at this very moment, and the bid is handed to the server
    // without a frame in between, so both fall together.
    castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
    game.server.wire.host(first);
    TestEngine::frames(5);
    // Either outcome will do, as long as bid and payment agree: the bid stands and the 1000 are
    // gone, or it doesn't and the guild still has them. A bid that is paid for and missing is what
    // must not happen.
    const bool isThere = Siege::need(game.server, "OldCastle").Find(owls().Id());
    EXPECT_EQ(owls().info.skylight, isThere ? 0 : 1000);
}

// Its guilds share the market's tax, the owner most of it.
TEST_F(GuildDeals, LiveOnTheMarketOfTheirCastle) {
    Siege::take(game.server, "OldCastle", owls().Id());
    Siege::need(game.server, "OldCastle");
    const int64_t crystals = owls().info.crystal;
    // The turnover is written directly and the round made due now, so the next frames share it
    // out: 1 % of 90,000 is 900.
    marketTurnover.of(game.server).present = 90'000;
    castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
    TestEngine::frames(5);
    EXPECT_EQ(owls().info.crystal, crystals + 900) << "1 %";
    // The second round brings 45 and not 900 again, so the turnover of the first is used up and
    // isn't shared out twice.
    castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
    TestEngine::frames(5);
    EXPECT_EQ(owls().info.crystal, crystals + 900 + 45) << "the least, when nobody has sold anything";
}

// The evening in which the Owls defend their castle.
static void beginSiege(GameServer& server, const Guild& owls) {
    // The clock is moved on here, so each test that begins a siege clears the test ticks again
    // before it ends.
    waitUntil(18);
    Siege::take(server, "OldCastle", owls.Id());
}

TEST_F(GuildDeals, LeadNobodyToTheSiegeWhoHasLeft) {
    beginSiege(game.server, owls());
    for (TestPlayer* const each : {&ann, &cid}) each->ask(EnterBattleState());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    ann.ask(enter);
    cid.ask(enter);
    // Cid leaves after he has asked to enter and before anybody is taken there. That he was a
    // member when he asked must not be enough: it counts who belongs to the guild at departure.
    cid.ask(GuildLeave());
    TestPlayer::soon([&] { return ann.there().fieldId == "OldCastle"; });
    SyncedClock::instance()->ClearTestTick();
    EXPECT_EQ(ann.there().fieldId, "OldCastle");
    EXPECT_NE(cid.there().fieldId, "OldCastle");
}

// Where somebody is on his way already: he would fight for its owner.
TEST_F(GuildDeals, LeaveNobodyInTheSiegeWhoHasLeft) {
    beginSiege(game.server, hawks());
    // The Hawks own the castle, and this bid, written directly and not paid for, makes the Owls
    // those who attack it.
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    for (TestPlayer* const each : {&bob, &ann, &cid}) each->there().goTo("OldCastle", {}, Siege::room);
    // All three have been sent to the siege but haven't arrived. Cid is let go of only once he
    // comes in, so he has to be led out again, while Ann and Bob remain as the two players of the
    // battle.
    cid.ask(GuildLeave());
    for (TestPlayer* const each : {&bob, &ann, &cid}) each->ask(EnterBattleState());
    EXPECT_TRUE(TestEngine::until([&] { return cid.there().fieldId != "OldCastle"; }, 2));
    SyncedClock::instance()->ClearTestTick();
    EXPECT_EQ(ann.there().fieldId, "OldCastle");
    EXPECT_EQ(bob.there().battle->players().size(), 2u);
}

// He waits outside until nobody else may come, and has the castle to himself.
TEST_F(GuildDeals, LetNobodyIntoTheSiegeWhenItsHoursAreOver) {
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    for (TestPlayer* const each : {&ann, &cid}) each->there().goTo("OldCastle", {}, Siege::room);
    ann.ask(EnterBattleState());
    TestEngine::frames(5);
    EXPECT_EQ(ann.there().fieldId, "OldCastle");
    // Four hours after 18 the siege is over for newcomers. Ann's battle has begun and isn't cut
    // off by the clock, so it has to be ended by hand before Cid arrives.
    SyncedClock::instance()->AddTestTick(4 * 3600 * DateTimeOffset::ticksPerSecond);
    TestEngine::frames(5);
    EXPECT_EQ(ann.there().fieldId, "OldCastle") << "what has begun goes on to its end";
    ann.there().battle->course->end(0);
    cid.ask(EnterBattleState());
    EXPECT_TRUE(TestEngine::until([&] { return cid.there().fieldId != "OldCastle"; }, 2));
    SyncedClock::instance()->ClearTestTick();
}

// Letters to all, and looks at all, are work for each member. A program asks all the time.
TEST_F(GuildDeals, KeepTheServerFromNobody) {
    Mail_SendGuild letter;
    letter.title = letter.msg = "Tonight";
    // Ten letters are accepted in a row, and the eleventh is refused.
    for (int i = 0; i < 10; ++i) ann.ask(letter);
    EXPECT_EQ(ann.refused(letter), "request.toooften");
    GuildGetBasicInfo look;
    look.id = owls().Id();
    // Counts the looks that are answered before the first refusal. The bound of 1000 ends the loop
    // even if no refusal ever comes, and the check below then fails.
    int answered = 0;
    while (answered < 1000 && ann.refused(look).empty()) ++answered;
    EXPECT_LT(answered, 200);
}

// Their leader writes each day, and not everybody clears his mailbox.
TEST_F(GuildDeals, ReadTheNewestLettersOfTheirLeader) {
    Mail_SendGuild letter;
    letter.msg = "Tonight";
    // An hour passes after each letter, whatever its title says, since more than ten at once would
    // be refused as too many.
    for (int day = 1; day <= 25; ++day) {
        letter.title = format("Day {0}", day);
        ann.ask(letter);
        SyncedClock::instance()->AddTestTick(3600 * DateTimeOffset::ticksPerSecond);
    }
    const auto& mails = mailboxes.of(game.server, cid.team->Id()).mails.get();
    const auto isLetter = [](const auto& each) { return each->type == int32_t(MailType::GuildMessage); };
    // Of 25 letters the newest 20 are kept, which are Day 6 to Day 25. So Day 5 is the last one to
    // go. Only guild letters are counted, as the mailbox may hold others.
    EXPECT_EQ(std::ranges::count_if(mails, isLetter), 20);
    EXPECT_EQ(std::ranges::count(mails, "Day 25", [](const auto& each) { return each->title.get(); }), 1);
    EXPECT_EQ(std::ranges::count(mails, "Day 5", [](const auto& each) { return each->title.get(); }), 0);
    SyncedClock::instance()->ClearTestTick();
}

// He chooses his character again in the middle of a fight, and could not be led away for ten seconds.
TEST_F(GuildDeals, WaitForNobodyOnTheirWayToTheSiege) {
    TestHero spy(game, "Spy", "Crusader", 9);
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    spy.ask(joining);
    spy.travel("WolfMeadow");
    ann.ask(EnterBattleState());
    beginSiege(game.server, owls());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    // The list's type is spelled out because &spy and &ann are pointers to different classes, from
    // which no common type would be deduced.
    for (TestPlayer* const each : std::initializer_list<TestPlayer*>{&spy, &ann}) each->ask(enter);
    spy.fight(13);
    // The base class is named so that its own select() runs and not one of TestHero. Spy's
    // character now remains in the fight, and the next line makes sure of it: without that, Ann's
    // quick departure would prove nothing.
    spy.TestPlayer::select(spy.team->Id());
    ASSERT_TRUE(LeftBehind::has(spy.there()));
    // The limit is 5, well below the ten seconds for which Spy can't be led away, so Ann would
    // miss it if she had to wait for him.
    EXPECT_TRUE(TestEngine::until([&] { return ann.there().fieldId == "OldCastle"; }, 5));
    SyncedClock::instance()->ClearTestTick();
}

// In the evening nobody else may come for hours.
TEST_F(GuildDeals, GrowByThreeSiegesADay) {
    beginSiege(game.server, owls());
    // Wins five sieges in a row for Ann's side and returns by how much the guild's experience has
    // grown. Three that count at 100 each make 300, and the other two add nothing.
    const auto winAll = [&] {
        const int64_t before = owls().Exp();
        for (int i = 0; i < 5; ++i) {
            ann.ask(EnterBattleState());
            ann.there().goTo("OldCastle", {}, Siege::room);
            ann.ask(EnterBattleState());
            ann.there().battle->course->end(ann.there().battle->course->sideOf(ann.team->Id()));
            ann.ask(WarpToField());
        }
        return owls().Exp() - before;
    };
    EXPECT_EQ(winAll(), 300);
    // A whole day is added, so it is the same evening hour again, and the next three sieges count.
    SyncedClock::instance()->AddTestTick(DateTimeOffset::ticksPerDay);
    EXPECT_EQ(winAll(), 300);
    SyncedClock::instance()->ClearTestTick();
}

TEST_F(GuildDeals, GrowOnceADayByTheSameMember) {
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    // Cid has joined once already in the fixture, and that is part of this value. So on the first
    // day leaving and joining twice adds 0, and on the next day two more joinings add
    // exp_newMember once.
    const int64_t before = owls().info.exp;
    for (const int32_t days : {0, 1}) {
        SyncedClock::instance()->AddTestTick(days * DateTimeOffset::ticksPerDay);
        for (int i = 0; i < 2; ++i) {
            cid.ask(GuildLeave());
            SyncedClock::instance()->AddTestTick(301 * DateTimeOffset::ticksPerSecond);
            cid.ask(joining);
        }
        EXPECT_EQ(owls().info.exp, before + days * GuildLife::rules().exp_newMember);
    }
}

// Two of them would do it all day, for letters that are kept for a month.
TEST_F(GuildDeals, RefuseSomebodyWithOneLetter) {
    TestPlayer dan(game, "Dan", "Crusader");
    // With NeedAllow Dan's request waits for the leader, and Bob's GuildBanMember turns it down.
    // The letters are held by reference, so the size read at the end includes what has arrived
    // since.
    hawks().info.joinType = GuildSchema::JoinType::NeedAllow;
    const auto& letters = mailboxes.of(dan.there()).mails;
    const std::size_t before = letters.size();
    GuildRequestJoin joining;
    joining.guildId = hawks().Id();
    GuildBanMember refusal;
    refusal.memberid = dan.team->Id();
    // Twenty refusals, with six seconds before each request, must bring a single letter.
    for (int i = 0; i < 20; ++i) {
        SyncedClock::instance()->AddTestTick(6 * DateTimeOffset::ticksPerSecond);
        dan.ask(joining);
        bob.ask(refusal);
    }
    EXPECT_EQ(letters.size(), before + 1);
}

TEST_F(GuildDeals, RiseByFiveFlagBattlesADayWithTheSameGuild) {
    const int64_t before = owls().Exp();
    // The Owls stand first with 0 and second with 1, so battles in both orders have to count
    // towards the same limit. Four rounds make eight battles, but 50 is what five of them bring at
    // 10 each.
    for (int i = 0; i < 4; ++i) {
        FlagSeason::count(game.server, owls(), hawks(), 0, {ann.team->Id()});
        FlagSeason::count(game.server, hawks(), owls(), 1, {ann.team->Id()});
    }
    EXPECT_EQ(owls().Exp() - before, 50);
}

// Friends wait on their way until all ranks are final, and then raise their own.
TEST_F(GuildDeals, RiseByNoFlagBattleThatBeginsBehindTheSeason) {
    uint64_t room = uint64_t{1} << 40;
    // Moves the clock on in steps of ten minutes until the season is in the given phase, lets
    // Ann's side win a flag battle and tells whether her guild has gained experience. Each call
    // takes a room of its own, so the second battle can't be mixed up with the first. The clock
    // only goes forward, so the phases are asked for one after the other.
    const auto risesIn = [&](GuildPvPSeasonPhase phase) {
        while (FlagSeason::now().phase != phase)
            SyncedClock::instance()->AddTestTick(600 * DateTimeOffset::ticksPerSecond);
        ++room;
        for (TestPlayer* const each : {&ann, &bob}) each->there().goTo("FlagHill", {}, room);
        for (TestPlayer* const each : {&ann, &bob}) each->ask(EnterBattleState());
        const int64_t before = owls().Exp();
        ann.there().battle->course->end(ann.there().battle->course->sideOf(ann.team->Id()));
        return owls().Exp() > before;
    };
    EXPECT_TRUE(risesIn(GuildPvPSeasonPhase::InBattle));
    EXPECT_FALSE(risesIn(GuildPvPSeasonPhase::OffSeason));
    SyncedClock::instance()->ClearTestTick();
}

TEST_F(GuildDeals, GoToTheTowersTwiceADay) {
    GuildBattleField_StartBattle start;
    start.dungeonId = "GuildField";
    // Two entries are accepted, and the third finds no ticket. After the refusal there is no
    // journey to wait for, so the loop ends there.
    for (const char* const refusal : {"", "", "dungeon.noticket"}) {
        ann.ask(EnterBattleState());
        ASSERT_EQ(ann.refused(start), refusal);
        if (*refusal) break;
        ASSERT_TRUE(TestEngine::until([&] { return ann.there().fieldId == "GuildField"; }, 20));
        // Ann has to arrive and leave again, so that she is free for the next entry.
        ann.ask(EnterBattleState());
        ann.ask(WarpToField());
    }
}

// He would have another one to himself.
TEST_F(GuildDeals, NobodyComesToTheTowersBehindTheOthers) {
    GuildBattleField_StartBattle start;
    start.dungeonId = "GuildField";
    // What Cid has left of today's entries. It is read again at each call, since the entry is
    // taken when he is called, and must come back when he can't take part.
    const auto left = [&] {
        return cid.theirs().GetTicketRemain(ContentType::Battle_GuildBattleField, TimeUtil::getGameDay());
    };
    const int32_t before = left();
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(start);
    }
    ASSERT_TRUE(TestEngine::until([&] { return cid.there().fieldId == "GuildField"; }, 20));
    EXPECT_EQ(left(), before - 1);
    // Ann comes in alone, waits until the battle has begun and leaves it. Cid hasn't arrived by
    // then, and the battle mustn't stay open for him: he is sent to the village.
    ann.ask(EnterBattleState());
    ASSERT_TRUE(TestEngine::until([&] { return ann.there().battle->course->hasBegun(); }, 40));
    ann.ask(WarpToField());
    EXPECT_TRUE(TestEngine::soon([&] { return cid.there().fieldId == "Village"; }));
    EXPECT_EQ(left(), before) << "he could not come in time";
}

// Who leads sends him away just before the others win.
TEST_F(GuildDeals, PayWhoeverHasFoughtInTheirRaid) {
    owls().info.skylight = 1000;
    CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    EnterGuildRaidBattle enter;
    enter.raidId = ann.ask(opening).info->Id;
    ann.ask(EnterBattleState());
    ann.ask(enter);
    ann.ask(EnterBattleState());
    // The hit is booked directly, so Cid has a share in the raid without having been in the
    // battle.
    GuildDungeons::countHit(game.server, owls(), enter.raidId, cid.team->Id(), 1000);
    GuildBanMember ban;
    ban.memberid = cid.team->Id();
    ann.ask(ban);
    // Taken after the ban, so that a letter about the ban itself would not be mistaken for the
    // prize.
    const std::size_t before = mailboxes.of(cid.there()).mails.size();
    ann.there().battle->course->end(BattleRules::characterSide);
    EXPECT_EQ(mailboxes.of(cid.there()).mails.size(), before + 1);
}

// Each comes for one blow, and makes room for the next.
TEST_F(GuildDeals, PayNoMoreInARaidThanTheyHavePlacesFor) {
    owls().info.skylight = 1000;
    CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    const auto raid = ann.ask(opening).info;
    // Ann has done by far the most, so she must be among those who are paid, however many pass
    // through after her.
    GuildDungeons::countHit(game.server, owls(), raid->Id, ann.team->Id(), 1000);
    std::vector<uint64_t> passers;
    for (const char* const name :
         {"Da", "Ed", "Fi", "Gu", "Ha", "Ida", "Jo", "Kim", "Lu", "Max", "Nat", "Oz"}) {
        // Each player lasts for one round of the loop. Their ids are kept, because their mailboxes
        // are looked into after they have gone.
        TestPlayer each(game, name, "Crusader", 9);
        GuildRequestJoin joining;
        joining.guildId = owls().Id();
        each.ask(joining);
        GuildDungeons::countHit(game.server, owls(), raid->Id, each.team->Id(), 1);
        each.ask(GuildLeave());
        passers.push_back(each.team->Id());
    }
    // The raid is ended directly, without a battle. With Ann paid, nine of the twelve others are
    // too, which makes ten places in all.
    owls().findRaid(raid->Id)->remainHp = 0;
    GuildDungeons::end(game.server, owls(), *owls().findRaid(raid->Id));
    const auto isPaid = [&](uint64_t id) {
        const auto& mails = *mailboxes.of(game.server, id).mails;
        return std::ranges::count(mails, static_cast<int32_t>(MailType::GuildRaidReward), &MailSchema::type) >
               0;
    };
    EXPECT_TRUE(isPaid(ann.team->Id()));
    EXPECT_EQ(std::ranges::count_if(passers, isPaid), 9);
}

// He would be their enemy there, and strike them from behind.
TEST_F(GuildDeals, WhoLeavesThemLeavesTheirRaid) {
    owls().info.skylight = 1000;
    CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    EnterGuildRaidBattle enter;
    enter.raidId = ann.ask(opening).info->Id;
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(enter);
        each->ask(EnterBattleState());
    }
    // Both must be in the same battle, or Cid's absence from Ann's world below would mean nothing.
    ASSERT_EQ(ann.there().battle, cid.there().battle);
    cid.ask(GuildLeave());
    TestEngine::frames(5);
    EXPECT_NE(cid.there().fieldId, "GuildLair");
    EXPECT_FALSE(ann.there().battle->world().findMonster(cid.team->Id()));
}

// He goes first, and has left the guild before he is there: it is still the raid of the others.
TEST_F(GuildDeals, NobodyTakesTheirRaidAlong) {
    owls().info.skylight = 1000;
    CreateGuildRaid opening;
    opening.fieldId = "GuildLair";
    EnterGuildRaidBattle enter;
    enter.raidId = ann.ask(opening).info->Id;
    for (TestPlayer* const each : {&ann, &cid}) {
        each->ask(EnterBattleState());
        each->ask(enter);
    }
    // Cid leaves while both are on their way and is the first to arrive, so the battle opens with
    // somebody who is no longer an Owl. Ann's victory must still bring the raid of the Owls down
    // to 0.
    cid.ask(GuildLeave());
    cid.ask(EnterBattleState());
    ann.ask(EnterBattleState());
    ann.there().battle->course->end(BattleRules::characterSide);
    EXPECT_EQ(owls().findRaid(enter.raidId)->remainHp, 0);
}

// They are called together. Who waits outside until the others are through would be alone there, with its
// prizes.
TEST_F(GuildDeals, WhoComesTooLateForTheirBattlesGoesHome) {
    uint64_t room = uint64_t{1} << 40;
    for (const char* const field : {"FlagHill", "GuildField", "DuelRing"}) {
        ++room;
        for (TestPlayer* const each : {&ann, &bob, &cid}) each->there().goTo(field, {}, room);
        for (TestPlayer* const each : {&ann, &bob}) each->ask(EnterBattleState());
        // Cid is still outside when the battle ends, so he is sent home at once, while Ann stays
        // until she leaves by herself.
        ann.there().battle->course->end(0);
        TestEngine::frames(2);
        EXPECT_EQ(cid.there().fieldId, "Village") << field;
        EXPECT_EQ(ann.there().fieldId, field); // who reads the result
        // The same room number is used on purpose: being sent home once must not keep him from a
        // later call, and he gets a new battle and not the finished one of Ann.
        cid.there().goTo(field, {}, room);
        TestEngine::frames(2);
        EXPECT_EQ(cid.there().fieldId, field) << "He is called to the next one";
        cid.ask(EnterBattleState());
        EXPECT_NE(cid.there().battle, ann.there().battle);
    }
}

TEST_F(GuildDeals, WhoComesTooLateForTheTowersHasHisEntryBack) {
    GuildBattleField_StartBattle start;
    start.dungeonId = "GuildField";
    // Both are in the same field before the call as well. That Cid has no battle tells that he has
    // been called and hasn't arrived yet.
    const auto areCalled = [&] { return ann.there().fieldId == cid.there().fieldId && !cid.there().battle; };
    const auto entriesOf = [](const TeamInfo& team) {
        return team.GetTicketRemain(ContentType::Battle_GuildBattleField, TimeUtil::getGameDay());
    };
    // The numbers are what Ann has left after each round, from two entries. Cid is called both
    // times and never comes in, so he still has two.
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

// He waits outside until the others are through, and has even his entry back.
TEST_F(GuildDeals, PayNobodyForABattleToWhichHeDoesNotCome) {
    while (FlagSeason::now().phase != GuildPvPSeasonPhase::InBattle)
        SyncedClock::instance()->AddTestTick(600 * DateTimeOffset::ticksPerSecond);
    for (TestPlayer* const each : {&ann, &bob, &cid}) each->there().goTo("FlagHill", {}, 7);
    for (TestPlayer* const each : {&ann, &bob}) each->ask(EnterBattleState());
    // The merits of this week only. They are read before the battle ends, so what Ann gains and
    // Cid doesn't comes from its result.
    const auto meritsOf = [&](const TestPlayer& player) {
        return owls().findMember(player.team->Id())->GetControbution(TimeUtil::getGameWeek());
    };
    const int32_t anns = meritsOf(ann), cids = meritsOf(cid);
    ann.there().battle->course->end(0);
    EXPECT_GT(meritsOf(ann), anns);
    EXPECT_EQ(meritsOf(cid), cids);
    SyncedClock::instance()->ClearTestTick();
}

// He would belong to neither side, and the room could never go.
TEST_F(GuildDeals, WhoLeavesThemKeepsNobodyFromTheFlag) {
    while (FlagSeason::now().phase != GuildPvPSeasonPhase::InBattle)
        SyncedClock::instance()->AddTestTick(600 * DateTimeOffset::ticksPerSecond);
    for (TestPlayer* const each : {&ann, &bob, &cid}) {
        each->theirs().team.level = 30;
        each->ask(EnterBattleState());
    }
    DungeonRoomCreate create;
    DungeonQueue_Enqueue join;
    join.dungeonId = create.dungeonId = "FlagHill";
    join.roomId = ann.ask(create).roomId;
    for (TestPlayer* const each : {&bob, &cid}) each->ask(join);
    // Cid already sits in the room when he leaves the guild. The room must still be able to start
    // for Ann and Bob.
    cid.ask(GuildLeave());
    // Listening has to begin before the start is requested, as the notice is heard only by whoever
    // is already listening. It must reach Bob exactly once.
    const Heard<DungeonRoomStart::WillBeStartedNotify> begins(bob.client);
    NetMsgExtension::Request(DungeonRoomStart(), ann.client);
    EXPECT_TRUE(TestEngine::until([&] { return begins.all.size() == 1; }, 1));
    SyncedClock::instance()->ClearTestTick();
}

} // namespace
} // namespace game
