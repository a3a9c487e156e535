// Guilds that bid for a castle, besiege it and live on it.
#include <gtest/gtest.h>

#include <algorithm>
#include <utility>
#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"
#include "messages/castle/CastleStateNotify.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/system/SystemMsgNotify.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Entries.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/running/WakeUp.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "tests/server/guilds/TwoGuilds.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using namespace NetMsg;

// The fixture brings the Owls with ann, who may bid for them, and cid, who may not, and the Hawks
// with bob.
class CastleGuilds : public TwoGuilds {};

TEST_F(CastleGuilds, BidWhatTheGuildHas) {
    owls().info.skylight = 1500;
    const auto bid = [](int32_t lights, const char* castle = "OldCastle") {
        CastleBattleBid_Request request;
        request.castleId = castle;
        request.bid = lights;
        return request;
    };
    // cid lacks the right, while bob has it but his guild has no skylight.
    EXPECT_EQ(cid.refused(bid(700)), "guild.noright");
    EXPECT_EQ(bob.refused(bid(700)), "castle.poor");
    // The cases build on each other. Somebody else already bids 800, so that sum is taken. After
    // 1000 have been accepted, 500 are left, and a raise to 1501 is still one too many. A raise to
    // 1500 costs just the difference, which empties the purse. A guild may not go below its own
    // bid either.
    const std::pair<CastleBattleBid_Request, const char*> cases[] = {{bid(700, "Village"), "field.notfound"},
                                                                     {bid(499), "castle.lowbid"},
                                                                     {bid(-5), "castle.lowbid"},
                                                                     {bid(800), "castle.samebid"},
                                                                     {bid(1501), "castle.poor"},
                                                                     {bid(1000), ""},
                                                                     {bid(1000), "castle.samebid"},
                                                                     {bid(900), "castle.lowbid"},
                                                                     {bid(1501), "castle.poor"},
                                                                     {bid(1500), ""}};
    // An empty text means that the bid was accepted.
    for (const auto& [request, why] : cases) EXPECT_EQ(ann.refused(request), why) << request.bid;
    EXPECT_EQ(owls().info.skylight, 0);
    // The owner defends the castle anyway and has no use for a bid.
    Siege::take(game.server, "OldCastle", owls().Id());
    EXPECT_EQ(ann.refused(bid(1500)), "castle.owner");
}

// The members can still bid more.
TEST_F(CastleGuilds, HearWhenOthersTakeTheirPlace) {
    skipToHour(12);
    owls().info.skylight = 5000;
    Castle& castle = Siege::need(game.server, "OldCastle");
    castle.bids = {{hawks().Id(), 600}};
    // An owner takes one of the places in the siege. Without one, another bidder may come in.
    const int32_t places = CastleInfo::MaxBidCount() + (castle.ownerId == 0 ? 1 : 0);
    // Other guilds fill the places that are left, each put in front with more than the one before:
    // 1001, then 1002 and so on. The list stays sorted from the highest bid down, and the Hawks
    // remain last with 600.
    for (const auto& guild : guilds.of(game.server).all) {
        const bool isOther = guild.get() != &owls() && guild.get() != &hawks();
        if (isOther && std::ssize(castle.bids) < places)
            castle.bids.insert(castle.bids.begin(),
                               {guild->Id(), 1000 + static_cast<int32_t>(std::ssize(castle.bids))});
    }
    // With a place still free, the new bid would push nobody out, and the test would show nothing.
    ASSERT_EQ(std::ssize(castle.bids), places);
    CastleBattleBid_Request more;
    more.castleId = "OldCastle";
    more.bid = 4000;
    TestPlayer deputy(game, "Dee", "Crusader", 9);
    GuildLife::enter(game.server, hawks(), deputy.theirs(), GuildMemberType::SubMaster);
    ann.ask(more);
    // The 600 were written into the list and not taken from the guild, so all it has now is what
    // came back.
    EXPECT_EQ(hawks().info.skylight, 600);
    // Both of them may bid for the Hawks, so both have to learn of it.
    for (const TestPlayer* const each : {&bob, &deputy})
        EXPECT_EQ(mailboxes.of(game.server, each->team->Id()).mails->back()->msg, "F/OldCastle");
}

// The bid would go with those that have had their battle.
TEST_F(CastleGuilds, LoseNoBidThatComesFirst) {
    skipSeconds(1);
    owls().info.skylight = 1000;
    CastleBattleBid_Request first;
    first.castleId = "OldCastle";
    first.bid = 1000;
    first.session = &ann.there().connection;
    // The bids begin anew with the next frame, and the request is put on the wire directly. So
    // both fall together, which a player who waits for his answer could not bring about.
    castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
    game.server.wire.host(first);
    TestEngine::frames(5);
    // Either order is right. If the bid came after the change, it stands and is paid for, and if
    // it was swept away, the 1000 are back. Lights gone without a bid would be the loss.
    const bool isThere = Siege::need(game.server, "OldCastle").Find(owls().Id());
    EXPECT_EQ(owls().info.skylight, isThere ? 0 : 1000);
}

// This also happens where the server was not running during the siege.
TEST_F(CastleGuilds, SeeThatAllBidsBeginAnew) {
    CastleState_Subscribe watching;
    watching.subscribe = true;
    NetMsgExtension::Request(watching, ann.client);
    // The state that comes with the subscription has to be through before the counting starts, so
    // that the one message below is about the new bids.
    TestEngine::frames(5);
    const Heard<CastleStateNotify> states(ann.client);
    castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
    TestEngine::frames(5);
    EXPECT_EQ(states.all.size(), 1u);
}

TEST_F(CastleGuilds, PayForNoSiegeWhenTheServerWasOff) {
    CastleBattleBid_Request request;
    request.castleId = "OldCastle";
    request.bid = 1000;
    // 1500 left means that the bid came back, 500 that its 1000 were spent. That is so just where
    // the server was there at 18 o'clock. On the next day, or at 21:57, there was no siege that
    // could still begin.
    struct Case {
        int32_t hour, minute; // when it was there again; 0 for the next day
        int32_t left;
    };
    for (const Case& each : {Case{0, 0, 1500}, Case{18, 0, 500}, Case{21, 57, 1500}}) {
        owls().info.skylight = 1500;
        skipToHour(12);
        TestEngine::frames(5);
        ASSERT_EQ(ann.refused(request), "");
        // No frame runs between noon and this hour, so for the server the time in between did not
        // take place.
        if (each.hour != 0) skipToHour(each.hour);
        skipSeconds(each.minute * 60);
        TestEngine::frames(5);
        // Bids are settled by the following day, so the lights are counted after it.
        skipDays(1);
        TestEngine::frames(5);
        EXPECT_EQ(owls().info.skylight, each.left) << each.hour;
    }
}

// Who comes late in the evening would read "We take part in the battle" when it is over.
TEST_F(CastleGuilds, HearOfNoSiegeThatIsOver) {
    skipToHour(12);
    // The bid is there at noon, and then the clock jumps over the whole siege. The news that they
    // take part belongs to its beginning and must not be made up for.
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    TestEngine::frames(5);
    const std::size_t before = owls().news.size();
    skipToHour(23); // the server was off
    TestEngine::frames(5);
    EXPECT_EQ(owls().news.size(), before);
}

// Its guilds share the market's tax, the owner most of it: as much as they have read all day that they can
// win, however much is sold until the evening.
TEST_F(CastleGuilds, LiveOnTheMarketOfTheirCastle) {
    Siege::take(game.server, "OldCastle", owls().Id());
    // What is sold counts for the payment after the next one. The first turn sells 90,000 and
    // still pays the least, the second sells nothing and pays 1 %, which is 900, and the third
    // falls back to 45.
    for (const int32_t share : {45, 900, 45}) { // the least, 1 % of what was sold on the first day, the least
        const Heard<CastleStateNotify> states(ann.client);
        // The state is sent before the payment, and it has to name the same share that is paid out
        // afterwards.
        Siege::tellState(ann.there());
        TestEngine::frames(5);
        const int32_t before = owls().info.crystal;
        marketTurnover.of(game.server).present = share == 45 ? 90'000 : 0;
        castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
        TestEngine::frames(5);
        EXPECT_EQ(owls().info.crystal - before, share);
        EXPECT_EQ(states.all.at(0).taxesOfLastWeek.get().at(0), share);
    }
}

// Operators have taken one out of the game, or have given it another name.
TEST_F(CastleGuilds, ArePaidOnceAlsoWhenACastleIsGone) {
    Siege::take(game.server, "OldCastle", owls().Id());
    Siege::need(game.server, "OldCastle");
    const auto gone = castles.of(game.server).all.emplace_back(std::make_shared<Castle>());
    // The game's tables have no castle of this name, yet the Hawks are entered as its owner and
    // the Owls bid for it.
    gone->castleId = hawks().castleOwned = "SunkenCastle";
    gone->bids = {{owls().Id(), 700}};
    const int32_t crystals = owls().info.crystal, lights = owls().info.skylight;
    castles.of(game.server).nextBids = TimeUtil::GetCurrentUSec();
    TestEngine::frames(5);
    // The Owls get the 45 for OldCastle once, and nothing is added for the castle that is gone.
    // Their bid there comes back in full.
    EXPECT_EQ(owls().info.crystal, crystals + 45);
    EXPECT_EQ(owls().info.skylight, lights + 700);
    EXPECT_TRUE(hawks().castleOwned.empty()) << "they may bid for another one";
}

TEST_F(CastleGuilds, MayBidForAnotherOneAtOnceWhenTheirsIsGone) {
    const auto gone = castles.of(game.server).all.emplace_back(std::make_shared<Castle>());
    gone->castleId = "SunkenCastle";
    gone->bids = {{hawks().Id(), 700}};
    const int32_t lights = hawks().info.skylight;
    // The change of bids is not due here. A castle without a place in the tables is cleared away
    // at the next chance, and bids for it are returned then.
    TestEngine::frames(5);
    EXPECT_EQ(hawks().info.skylight, lights + 700);
    // The pointer held here keeps the castle alive, so its address can belong to no new one in the
    // list.
    EXPECT_EQ(std::ranges::count(castles.of(game.server).all, gone), 0);
}

// The evening in which the Owls defend their castle.
static void beginSiege(GameServer& server, const Guild& owls) {
    // The second parameter is whoever shall own the castle: several tests give it to the Hawks and
    // let the Owls bid. It is handed over without a fight, and bids are set by the tests after
    // this call.
    skipToHour(18);
    Siege::take(server, "OldCastle", owls.Id());
}

TEST_F(CastleGuilds, CallWhoComesWhenTheSiegeHasBegun) {
    // The number is noted while the character is there, since it is needed to choose him again
    // later.
    const uint64_t late = cid.team->Id();
    cid.there().leaveCharacter();
    beginSiege(game.server, owls());
    TestEngine::frames(60);
    const Heard<SystemMsgNotify> calls(cid.client);
    // The second turn chooses the character anew, as after a lost line, and the count has to stay
    // at 1.
    for (int i = 0; i < 2; ++i) { // once, however often he loses his line
        cid.select(late);
        cid.ask(EnterBattleState());
        TestEngine::frames(60);
        EXPECT_EQ(calls.all.size(), 1u);
    }
}

// He would be told to join a siege that nobody can begin any more.
TEST_F(CastleGuilds, CallNobodyWhenItIsTooLate) {
    const uint64_t late = cid.team->Id();
    cid.there().leaveCharacter();
    beginSiege(game.server, owls());
    // A minute before the end is too late to begin a siege, so a call would be in vain.
    skipSeconds(Siege::now().ends - TimeUtil::GetCurrentUSec() - 60);
    const Heard<SystemMsgNotify> calls(cid.client);
    cid.select(late);
    cid.ask(EnterBattleState());
    TestEngine::frames(60);
    EXPECT_TRUE(calls.all.empty());
    // With Ann in the castle there is a battle that he can still join, and the call that was held
    // back reaches him.
    ann.there().goTo("OldCastle", {}, Siege::room);
    TestEngine::frames(60);
    EXPECT_EQ(calls.all.size(), 1u) << "somebody fights there";
}

// Whoever has won it may have gone to bed.
TEST_F(CastleGuilds, CallAllAgainWhenOthersGoBackToTheCastle) {
    beginSiege(game.server, owls());
    Siege::need(game.server, "OldCastle").bids = {{hawks().Id(), 900}};
    const Heard<SystemMsgNotify> calls(ann.client);
    for (TestPlayer* const each : {&ann, &bob}) each->ask(EnterBattleState());
    TestEngine::frames(60);
    // Ann has been called once, as the siege has begun.
    EXPECT_EQ(calls.all.size(), 1u);
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    // The first time bob sets out, the Owls are called again. He is still waiting when he asks the
    // second time, and that must not call them once more.
    for (int i = 0; i < 2; ++i) {
        bob.ask(enter);
        TestEngine::frames(60);
        EXPECT_EQ(calls.all.size(), 2u);
    }
}

// They may all have been away when it was taken, and others may try as often as they like.
TEST_F(CastleGuilds, MayWinBackWhatTheyHaveLostThatEvening) {
    beginSiege(game.server, owls());
    Siege::need(game.server, "OldCastle").bids = {{hawks().Id(), 900}};
    ann.ask(EnterBattleState());
    Siege::take(game.server, "OldCastle", hawks().Id());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    // The Owls have no bid, but they owned the castle at the beginning of this evening, which is
    // enough to go back.
    EXPECT_EQ(ann.refused(enter), "");
    // Five hours later the evening is over and with it that right. The Hawks alone are counted
    // among the castle's guilds.
    skipSeconds(5 * 3600);
    EXPECT_EQ(Siege::guildsOf(game.server, "OldCastle").size(), 1u) << "the others have the taxes";
}

TEST(RestartedCastles, AreStillWonBackThatEvening) {
    const TestEngine engine;
    const TempFolder folder;
    constexpr uint64_t owner = 1, winner = 2;
    {
        TestGame game(folder.path);
        // Without bids, the only way for the former owner to be among the guilds is that he has
        // lost the castle this evening.
        Siege::need(game.server, "OldCastle").bids = {};
        // The guild 1 takes the castle first and then loses it to 2.
        for (const uint64_t each : {owner, winner}) Siege::take(game.server, "OldCastle", each);
    }
    TestGame game(folder.path);
    // The second server knows of the loss by what the first one has saved. The hour lies within
    // the same evening.
    skipToHour(19);
    const auto all = Siege::guildsOf(game.server, "OldCastle");
    EXPECT_EQ(std::ranges::count(all, owner, [](const auto& each) { return each->Id(); }), 1);
}

// Otherwise one member could call all others there each minute, until the evening is over.
TEST_F(CastleGuilds, CallAllAgainThreeTimesEach) {
    beginSiege(game.server, owls());
    Siege::need(game.server, "OldCastle").bids = {{hawks().Id(), 900}};
    for (TestPlayer* const each : {&ann, &bob}) each->ask(EnterBattleState());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    // Three times he may set out for an empty castle and so call the others. The fourth time is
    // refused.
    for (const char* const why : {"", "", "", "castle.enough"}) {
        EXPECT_EQ(bob.refused(enter), why);
        bob.ask(CastleBattle_leave());
        TestEngine::frames(60);
        // The castle goes back to the Owls after each try, so that all four begin alike.
        Siege::take(game.server, "OldCastle", owls().Id());
    }
    // The count is kept for each player, so Ann may still go. As soon as she is on her way, bob
    // calls nobody by joining, and his limit does not hold him back.
    EXPECT_EQ(ann.refused(enter), "");
    EXPECT_EQ(bob.refused(enter), "") << "he may follow others";
}

// During a siege all are asked for once a second.
TEST_F(CastleGuilds, AreNotSavedByWhoOnlyCallsThem) {
    // A guild is written by sync, so the number of calls tells how often it was saved.
    struct Counted : Guild {
        int times = 0;
        void sync(ISynchronizer& s) override {
            ++times;
            Guild::sync(s);
        }
    };
    const auto counted = std::make_shared<Counted>();
    counted->info.Id = 77;
    guilds.of(game.server).all.push_back(counted);
    beginSiege(game.server, owls());
    TestEngine::frames(60);
    // Whatever was changed until now is written first, and the count starts after it. The siege
    // then asks for the guilds during 60 frames. If asking alone marked a guild as changed, the
    // last save would write this one too.
    game.server.accounts.saveAndRest();
    counted->times = 0;
    TestEngine::frames(60);
    game.server.accounts.save();
    EXPECT_EQ(counted->times, 0);
}

TEST_F(CastleGuilds, LeadNobodyToTheSiegeWhoHasLeft) {
    beginSiege(game.server, owls());
    for (TestPlayer* const each : {&ann, &cid}) each->ask(EnterBattleState());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    ann.ask(enter);
    cid.ask(enter);
    // He is heard before he leaves his guild, since the answer that ends his waiting may come at
    // once.
    const Heard<CastleBattle_leave::Result> ends(cid.client);
    cid.ask(GuildLeave());
    // Ann waits in the same line and has to be led there, so that cid is seen to be left out and
    // not just to be slow.
    TestPlayer::soon([&] { return ann.there().fieldId == "OldCastle"; });
    EXPECT_EQ(ends.all.size(), 1U) << "he would read on that he waits";
    EXPECT_EQ(ann.there().fieldId, "OldCastle");
    EXPECT_NE(cid.there().fieldId, "OldCastle");
}

// A hero who lies dead when the siege begins is led there when he gets up, perhaps an hour later.
TEST_F(CastleGuilds, LeadNobodyToASiegeThatIsOver) {
    beginSiege(game.server, owls());
    ann.ask(EnterBattleState());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    ann.ask(enter);
    Monster& unit = *ann.there().unit();
    // While he lies dead he cannot be led anywhere. The server has to end his waiting by itself
    // and tell him so, and that is what the last line waits for.
    strikeDead(unit);
    const Heard<CastleBattle_leave::Result> missed(ann.client);
    EXPECT_TRUE(TestEngine::until([&] { return !missed.all.empty(); }, 90));
}

// Where somebody is on his way already: he would fight for its owner.
TEST_F(CastleGuilds, LeaveNobodyInTheSiegeWhoHasLeft) {
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    // All three are sent to the castle but have not yet said that they are there. In this gap cid
    // leaves his guild, and the check has to come when he arrives.
    for (TestPlayer* const each : {&bob, &ann, &cid}) each->there().goTo("OldCastle", {}, Siege::room);
    cid.ask(GuildLeave());
    for (TestPlayer* const each : {&bob, &ann, &cid}) each->ask(EnterBattleState());
    EXPECT_TRUE(TestEngine::until([&] { return cid.there().fieldId != "OldCastle"; }, 2));
    EXPECT_EQ(ann.there().fieldId, "OldCastle");
    // Bob and Ann are left, one for each side, so the siege goes on without him.
    EXPECT_EQ(bob.there().battle->players().size(), 2u);
}

// It was said to have won the castle, which nobody had then.
TEST_F(CastleGuilds, LeaveTheirTowersToTheOthersWhenTheyEnd) {
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    for (TestPlayer* const each : {&bob, &ann}) each->there().goTo("OldCastle", {}, Siege::room);
    const Course& course = beginBattle();
    // A battle of another kind would throw here, and the test would end instead of reading towers
    // that are not there.
    const auto& param = dynamic_cast<CastleBattleParam&>(*ann.there().battle->simulation.param);
    Monster& unit = *bob.there().unit();
    Entity* const tower = unit.world.findEntity(param.towerStates[0]->towerId);
    unit.setPos(tower->getPos());
    // The tower is taken through the events of the world, as if the hero had stood there and
    // finished. He is set beside it first, so that the distance is right.
    unit.world.events.onOperateStarted({}, unit, tower, 1, 0, 0);
    unit.world.events.onOperateEnded({}, unit, tower, true);
    // The Hawks must really hold a tower before they end. Otherwise the empty tower below would
    // prove nothing.
    ASSERT_TRUE(TestEngine::soon([&] { return param.GetTowerCounts().find(hawks().Id())[0] == 1; }));
    EXPECT_EQ(bob.refused(GuildDestroy()), "");
    TestEngine::frames(60);
    EXPECT_EQ(param.towerStates[0]->state, CastleBattleTowerState::State::Empty);
    // With the Hawks gone, the course comes to its end by itself, and the castle falls to the
    // Owls.
    EXPECT_TRUE(TestEngine::until([&] { return course.isOver(); }, 200));
    EXPECT_EQ(owls().castleOwned, "OldCastle");
}

// Of five guilds none stands beside another one: heroes fall by two blows.
TEST_F(CastleGuilds, BeginApartFromEachOther) {
    beginSiege(game.server, owls());
    ann.there().goTo("OldCastle", {}, Siege::room);
    ann.ask(EnterBattleState());
    const FieldBattle& battle = *ann.there().battle;
    std::vector<std::pair<int32_t, Vector3>> all;
    // Side 0 is the owner, and the bidders follow, so the last number is included.
    for (int32_t side = 0; side <= CastleInfo::MaxBidCount(); ++side) {
        const PosRot start = battle.placeOf(side);
        // Places are compared within one side. If two sides came upon the same spot, it would not
        // be avoided here but found by the distance below.
        const auto isFree = [&](const Vector3& pos) {
            return std::ranges::find(all, std::pair(side, pos)) == all.end();
        };
        // Ten members of each side come one after the other, and each needs a place of his own on
        // walkable ground.
        for (int32_t member = 0; member < 10; ++member) {
            const Vector3 place = besideOthers(battle.world(), start.pos, start.forward(), isFree);
            EXPECT_TRUE(isFree(place) && battle.world().isMovable(place)) << side;
            for (const auto& [other, pos] : all)
                if (other != side) EXPECT_GT(Vector3::Distance(place, pos), 3) << side << " and " << other;
            all.emplace_back(side, place);
        }
    }
}

// Else the sides would decide between equals, and not the players.
TEST_F(CastleGuilds, HaveAsFarToTheTowersAsEachOther) {
    beginSiege(game.server, owls());
    ann.there().goTo("OldCastle", {}, Siege::room);
    ann.ask(EnterBattleState());
    const FieldBattle& battle = *ann.there().battle;
    std::vector<float> ways;
    for (int32_t side = 0; side <= CastleInfo::MaxBidCount(); ++side) {
        float& way = ways.emplace_back();
        // The way of a side is the sum of the straight distances from its start to all towers.
        for (const NpcPointData* const tower :
             battle.world().fieldData.findNpcs(NpcType::CastleBattleTowerPoint))
            way += Vector3::Distance(battle.placeOf(side).pos, tower->pos);
    }
    EXPECT_FLOAT_EQ(ways[0], ways[1]) << "the owner and who has bid most";
    // Between the others a small difference is allowed: if the shortest sum is 100, the longest
    // has to stay below 125.
    EXPECT_LT(std::ranges::max(ways), 1.25f * std::ranges::min(ways));
}

// The way through the line takes a third of the siege.
TEST_F(CastleGuilds, TakeBackWhoHasLostHisLineInTheSiege) {
    changeable(*Data::FieldTable()->Get("OldCastle")).maxUser = 1; // as many more may come as they like
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    for (TestPlayer* const each : {&bob, &ann}) each->there().goTo("OldCastle", {}, Siege::room);
    for (TestPlayer* const each : {&bob, &ann}) each->ask(EnterBattleState());
    // Side and account are noted before the line is cut, since they are compared with what he has
    // after his return.
    const int32_t side = ann.there().unit()->teamFlag;
    const uint64_t account = ann.there().account->id;
    ann.there().setAccount(nullptr);
    // Another client signs in to the same account. With maxUser at 1 and bob inside, a newcomer's
    // place would be doubtful, but his own has to be kept.
    TestPlayer back(game, "Ann", "Crusader", 1, account);
    back.ask(EnterBattleState());
    // The very same battle is meant, not another one in the same field.
    EXPECT_EQ(back.there().battle, bob.there().battle);
    EXPECT_EQ(back.there().unit()->teamFlag, side);
}

TEST_F(CastleGuilds, ThankAlsoWhoLosesHisLineInTheLastSeconds) {
    beginSiege(game.server, owls());
    for (TestPlayer* const each : {&ann, &cid}) each->there().goTo("OldCastle", {}, Siege::room);
    for (TestPlayer* const each : {&ann, &cid}) each->ask(EnterBattleState());
    // The number of the character is copied now, because cid is without a line when the merits are
    // read the second time.
    const auto merits = [this, id = cid.team->Id()] {
        return owls().findMember(id)->GetControbution(TimeUtil::getGameWeek());
    };
    const int32_t before = merits();
    cid.there().setAccount(nullptr);
    // No frame runs between the lost line and the end, so he still counts as somebody who has
    // fought.
    ann.there().battle->course->end(ann.there().unit()->teamFlag);
    EXPECT_GT(merits(), before);
}

// He would wait all evening in a line that the server has forgotten, while others take the castle.
TEST_F(CastleGuilds, HearAfterAStandstillThatTheyNoLongerWait) {
    beginSiege(game.server, owls());
    const uint64_t account = ann.there().account->id, id = ann.team->Id();
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    ann.ask(EnterBattleState());
    ann.ask(enter);
    TestEngine::frames(60);
    // Each call signs in anew and chooses the same character. It returns how often he was told
    // that he no longer waits, and how often he was called to the siege.
    const auto comesBack = [&] {
        TestPlayer back(game, "Ann", "Crusader", 9, account);
        const Heard<CastleBattle_leave::Result> ends(back.client);
        const Heard<SystemMsgNotify> calls(back.client);
        back.select(id);
        back.ask(EnterBattleState());
        TestEngine::frames(60);
        return std::pair(ends.all.size(), calls.all.size());
    };
    // A lost line alone does not take him out of the waiting, so there is nothing to tell and no
    // reason to call him again.
    EXPECT_EQ(comesBack(), std::pair(std::size_t{0}, std::size_t{0})) << "only his line was lost";
    skipSeconds(600);
    // The server learns that it stood still for ten minutes and gives up those who waited. He
    // hears of it once and is called once more, so that he can set out again.
    wakeUp(game.server, 600);
    TestEngine::frames(2);
    EXPECT_EQ(comesBack(), std::pair(std::size_t{1}, std::size_t{1}));
}

// A player waits outside until nobody else may come, and would have the castle to himself.
TEST_F(CastleGuilds, LetNobodyIntoTheSiegeWhenItsHoursAreOver) {
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    // Both are sent in time, but cid does not say that he is there until the hours are over.
    for (TestPlayer* const each : {&ann, &cid}) each->there().goTo("OldCastle", {}, Siege::room);
    ann.ask(EnterBattleState());
    TestEngine::frames(5);
    EXPECT_EQ(ann.there().fieldId, "OldCastle");
    // Four hours after 18 o'clock no siege may begin, but Ann's is under way and must not be
    // broken off.
    skipSeconds(4 * 3600);
    TestEngine::frames(5);
    EXPECT_EQ(ann.there().fieldId, "OldCastle") << "what has begun goes on to its end";
    ann.there().battle->course->end(0);
    cid.ask(EnterBattleState());
    EXPECT_TRUE(TestEngine::until([&] { return cid.there().fieldId != "OldCastle"; }, 2));
}

// Nobody could come any more to fight him.
TEST_F(CastleGuilds, BeginNoSiegeInTheLastMoment) {
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    for (TestPlayer* const each : {&bob, &ann}) each->ask(EnterBattleState());
    // This leaves one minute of the siege.
    const uint32_t left = Siege::now().ends - TimeUtil::GetCurrentUSec() - 60;
    skipSeconds(left);
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    EXPECT_EQ(ann.refused(enter), "castle.toolate");
    bob.there().goTo("OldCastle", {}, Siege::room);
    // With somebody in the castle, the same request is accepted a moment later: it joins a battle
    // and begins none.
    EXPECT_EQ(ann.refused(enter), "") << "somebody fights there";
    const Heard<ServerError> reasons(bob.client);
    // Bob has been sent there but has not arrived yet. By himself he would begin the battle, so he
    // is led out again, and he is told the reason.
    bob.ask(EnterBattleState());
    EXPECT_TRUE(TestEngine::until([&] { return bob.there().fieldId != "OldCastle"; }, 2));
    EXPECT_TRUE(TestEngine::until([&] { return !reasons.all.empty(); }, 2));
}

// A player may also come in time, and say that he is not ready until all others are gone.
TEST_F(CastleGuilds, BeginNoSiegeThatWaitsForItsEnd) {
    beginSiege(game.server, hawks());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    ann.there().goTo("OldCastle", {}, Siege::room);
    const Heard<AreaPreparedNotify> prepared(ann.client);
    ann.ask(EnterBattleState());
    ASSERT_TRUE(TestEngine::until([&] { return !prepared.all.empty(); }, 10));
    skipSeconds(4 * 3600);
    // The field was prepared in time, but the battle begins with this message. The hour is checked
    // again then, and he is led out.
    NetMsgExtension::Request(StartArea(), ann.client);
    EXPECT_TRUE(TestEngine::until([&] { return ann.there().fieldId != "OldCastle"; }, 5));
}

// A player who chooses his character again in the middle of a fight cannot be led away for ten seconds.
TEST_F(CastleGuilds, WaitForNobodyOnTheirWayToTheSiege) {
    TestHero spy(game, "Spy", "Crusader", 9);
    GuildRequestJoin joining;
    joining.guildId = owls().Id();
    spy.ask(joining);
    spy.travel("WolfMeadow");
    ann.ask(EnterBattleState());
    beginSiege(game.server, owls());
    CastleBattle_Enter enter;
    enter.castleId = "OldCastle";
    // The two pointers are of different types, so the list has to be given its type.
    for (TestPlayer* const each : std::initializer_list<TestPlayer*>{&spy, &ann}) each->ask(enter);
    spy.fight(13);
    // TestHero has more to do with a choice than is wanted here, so the plain one of its base is
    // called in the middle of the fight.
    spy.TestPlayer::select(spy.team->Id());
    ASSERT_TRUE(LeftBehind::has(spy.there()));
    // Five seconds are less than the ten for which the spy is held. If Ann had to wait for him,
    // this would fail.
    EXPECT_TRUE(TestEngine::until([&] { return ann.there().fieldId == "OldCastle"; }, 5));
}

TEST_F(CastleGuilds, ReadWhetherTheyHaveWonAPlaceAndTheCastle) {
    skipToHour(12);
    Siege::take(game.server, "OldCastle", hawks().Id());
    Siege::need(game.server, "OldCastle").bids = {{owls().Id(), 900}};
    // The server has to see the bid at noon and then the hour of the siege, since the news about
    // the place comes with that change.
    TestEngine::frames(5);
    skipToHour(18);
    TestEngine::frames(5);
    const auto lastNews = [this] { return owls().news.back()->type; };
    EXPECT_EQ(lastNews(), GuildNewsType::CastleBidSuccess);
    // She is ready in her present field first, and once more after she has been sent to the
    // castle.
    ann.ask(EnterBattleState());
    ann.there().goTo("OldCastle", {}, Siege::room);
    ann.ask(EnterBattleState());
    ann.there().battle->course->end(0); // the Hawks have kept it
    EXPECT_EQ(lastNews(), GuildNewsType::CastleFailedtoAcqurire);
}

// In the evening nobody else may come for hours.
TEST_F(CastleGuilds, GrowByThreeSiegesADay) {
    beginSiege(game.server, owls());
    const auto winAll = [&] {
        const int64_t before = owls().Exp();
        // Five sieges are won in a row. Three of them count with 100 each, so the guild grows by
        // 300 and not by 500.
        for (int i = 0; i < 5; ++i) {
            ann.ask(EnterBattleState());
            ann.there().goTo("OldCastle", {}, Siege::room);
            ann.ask(EnterBattleState());
            // Her side is asked for each time, so the course ends in favour of the Owls wherever
            // they stand.
            ann.there().battle->course->end(ann.there().battle->course->sideOf(ann.team->Id()));
            ann.ask(WarpToField());
        }
        return owls().Exp() - before;
    };
    EXPECT_EQ(winAll(), 300);
    // The guild has had its three for this day, but merits of a member are counted apart from its
    // growth, so cid still gets his.
    cid.there().goTo("OldCastle", {}, Siege::room);
    cid.ask(EnterBattleState());
    cid.there().battle->course->end(0);
    EXPECT_GT(owls().findMember(cid.team->Id())->GetControbution(TimeUtil::getGameWeek()), 0)
        << "what Ann does alone leaves him his merits";
    // The limit belongs to the day, and the next one brings three sieges again.
    skipDays(1);
    EXPECT_EQ(winAll(), 300);
}

} // namespace
} // namespace game
