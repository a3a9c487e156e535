// Accounts cost nothing, so a program may make thousands. Nobody gains or loses by that.
#include <gtest/gtest.h>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/FighterModes.h"
#include "messages/chat/Chat.h"
#include "messages/chat/SendMail.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/dungeons/ResourceDungeon.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/friends/Friends.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/inventory/UseItem.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/store/PlatformPurchases.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Pictures.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Crowd.h"
#include "tests/support/Heard.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/battle/Scratch.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/FoundGuild.h"
#include "tests/support/steps/OpenMatch.h"
#include "tests/support/steps/OpenRaid.h"

namespace game {
namespace {

using namespace NetMsg;

// Sets fresh low-level accounts beside players who have got further on one test server, and checks
// which effects on others the newcomers are denied and what they may still do. The fixture gives
// each test a level 9 hero who has played, and the tests make their guests at lower levels.
// Requests go through ask for the answer or refused for the refusal text, which is empty when the
// server agrees. Where no answer is awaited, a message is handed over directly and frames are run
// until its effect can be seen. Some limits are shared by all beginners, so the order of requests
// within a test matters.
class GuestsTest : public testing::Test {
protected:
    // Moves the player on the server first and lets his client ask for the battle state
    // afterwards. The five frames let that request be handled, because callers use his battle and
    // his unit right after this.
    static void go(const TestPlayer& who, const char* field) {
        who.there().goTo(field);
        who.there().pushWaiting();
        NetMsgExtension::Request(EnterBattleState(), who.client);
        TestEngine::frames(5);
    }

    // Members are built from top to bottom and destroyed in reverse. The engine therefore outlives
    // the game, and hero, who is made from the game, is gone before it.
    TestEngine engine;
    TestGame game;
    TestPlayer hero{game, "Trickster", "Crusader", 9};
};

// Every case is a deed that returns whether it had its effect. It must fail for a guest of level 2
// and succeed for a player of level 9, which shows that the request itself is sound and that only
// the one who makes it matters.
TEST_F(GuestsTest, HaveNothingForOthersUntilTheyHavePlayed) {
    hero.theirs().team.gold = 2000;
    foundGuild(hero, "Owls");
    const Guild& owls = *guilds.of(game.server).find("Owls");
    hero.ask(openMatch(ContentType::Battle_ShowDownSingleBounty, "BountyField"));
    Exchange_Register pelt;
    pelt.itemType = itemType("WolfPelt");
    pelt.count = 1;
    pelt.price = 20;
    hero.theirs().inventory.addMaterial(static_cast<int32_t>(pelt.itemType), 1);
    const uint64_t offer = hero.ask(pelt).exchange->Id;
    // The start of the sale is moved back by 3600, so that the purchase below is not judged as one
    // of an offer put up a moment ago.
    Market::of(game.server).find(offer)->row->saleStartTime -= 3600;

    // The lambdas hold references to the guild, the offer and hero, so both runs work on the same
    // things, and what the first run changes is still changed in the second.
    const std::pair<const char*, std::function<bool(TestPlayer&)>> cases[] = {
        {"whispers",
         [&](TestPlayer& guest) {
             ChatWhisper whisper;
             whisper.receiver = hero.team->Id();
             whisper.msg = "Cheap gold";
             return guest.refused(whisper).empty();
         }},
        {"presents",
         [&](TestPlayer& guest) {
             // He gets plenty of gold, so that a refusal cannot come from an empty purse. The
             // bounty and the pelt below are prepared in the same way.
             guest.theirs().team.gold = 10'000;
             auto gift = buyOne("GiftPotions");
             gift.targetId = hero.team->Id();
             return guest.refused(gift).empty();
         }},
        {"bounties",
         [&](TestPlayer& guest) {
             guest.theirs().team.gold = 500;
             Competition::CompetitionJoin joining;
             joining.roomId = matchRooms.of(game.server).of(hero.team->Id())->info.roomId;
             return guest.refused(joining).empty();
         }},
        {"crystals for a pelt",
         [&](TestPlayer& guest) {
             // The 20 crystals are exactly the price of the pelt offered above.
             guest.theirs().addCrystal({Platform::Character, {}, 20});
             Exchange_Buy deal;
             deal.exchangeUid = offer;
             return guest.refused(deal).empty();
         }},
        {"growth of a guild",
         [&](TestPlayer& guest) {
             // Read anew in each run, since the guild stays the same: the player's joining must
             // raise the value on its own account. Joining itself may succeed for the guest, and
             // only the growth is compared.
             const auto before = owls.info.exp;
             GuildRequestJoin joining;
             joining.guildId = owls.Id();
             guest.ask(joining);
             return owls.info.exp > before;
         }},
        {"fish that nobody has seen", [&](TestPlayer& guest) {
             // The client itself states its 5000 points when it selects its character again. Gold
             // before and after tells whether the server paid for them.
             const int64_t before = guest.theirs().team.gold;
             SelectTeam again;
             again.teamId = guest.team->Id();
             again.fishingPoint = 5000;
             guest.ask(again);
             return guest.theirs().team.gold > before;
         }}};
    TestPlayer guest(game, "Guest", "Crusader", 2), player(game, "Player", "Crusader", 9);
    // The guest goes first in each case. There is a single pelt, so if he could buy it, the
    // player's purchase would fail too.
    for (const auto& [what, gives] : cases) {
        EXPECT_FALSE(gives(guest)) << what;
        EXPECT_TRUE(gives(player)) << what;
    }
}

// Which keeps all characters. Players have their four at any time, and newcomers their first one.
TEST_F(GuestsTest, FillNoDisk) {
    // He is made before the allowance is used up, so what he is refused below is a second
    // character and not his first.
    TestPlayer guest(game, "Guest", "Crusader");
    // Each granted call counts against the allowance, so the loop ends at the first refusal, with
    // nothing left for this hour.
    while (newBeginners.of(game.server).allows(mostNewBeginners, 3600)) {
    }
    CreateTeam create;
    create.raceType = RaceType("Crusader");
    create.teamname = "Second";
    EXPECT_EQ(guest.refused(create), "signin.nonewcharacters");
    // The same request at the same moment passes for hero: the used up allowance binds beginners,
    // not those who have played.
    EXPECT_EQ(hero.refused(create), "");
    const TestPlayer newcomer(game, "Newcomer", "Crusader");
    // Saves first, because the table shows a character only after the accounts were written.
    // Without that, a missing row would prove nothing.
    const auto isKept = [&](const TestPlayer& who) {
        game.server.accounts.save();
        return !game.server.accounts.database()
                    .select<uint64_t>("SELECT id FROM characters WHERE id = ?", who.team->Id())
                    .empty();
    };
    EXPECT_FALSE(isKept(newcomer));
    {
        // The inner block ends his life as a test player, so the same name and the same 77 can
        // sign in again below.
        const TestPlayer lost(game, "Lost", "Crusader", 1, 77);
        lost.theirs().team.gold = 4711;
        lost.client.Disconnect(DisconnectType::Graceful);
    }
    // Gives the server time to notice the cut line and to do whatever it does with those who left.
    TestEngine::frames(400);
    // He was never more than a level 1 beginner, yet his 4711 gold must be there: a lost
    // connection may not cost him his character.
    const TestPlayer back(game, "Lost", "Crusader", 1, 77);
    EXPECT_EQ(back.theirs().team.gold, 4711) << "his line was cut";
    RewardInfo lessons;
    // A little experience is what turns the newcomer from an unkept character into a kept one. The
    // same reward is used again for the talker, with another outcome.
    lessons.exp.edit().gainExp = 130;
    newcomer.there().reward(&lessons);
    EXPECT_TRUE(isKept(newcomer)) << "he has begun to play";

    // A program talks to the blacksmith, or asks for crystals, with each of them.
    while (endedTrials.of(game.server).allows(mostNewBeginners, 3600)) {
    }
    // By now both allowances are used up, the one for new beginners and the one for ended trials.
    TestPlayer talker(game, "Talker", "Crusader");
    BuyItemQuery crystals;
    crystals.storeId = "Crystals60";
    // The answer is to wait, not a plain refusal: beginning a purchase would end his trial, and no
    // more trials may end in this hour.
    EXPECT_EQ(talker.ask(crystals).result, BuyItemResultType::Wait);
    talker.there().reward(&lessons);
    // The reward that was enough for the newcomer is not enough here, since the allowance for
    // ended trials is spent.
    EXPECT_FALSE(isKept(talker));
    // Level 5 is kept even while that allowance is empty, so real progress does not depend on how
    // many others began in the same hour.
    talker.theirs().team.level = 5;
    EXPECT_TRUE(isKept(talker));
    // After an hour the allowance is there again, and the guest who was refused above gets his
    // character. It has a new name, as hero took the other one.
    skipSeconds(3600);
    create.teamname = "Third";
    EXPECT_EQ(guest.refused(create), "");
}

// A program would begin hundreds of thousands in an hour, and never pay. Each is kept for a month.
TEST_F(GuestsTest, BeginFewPurchases) {
    TestPlayer guest(game, "Guest", "Crusader");
    BuyItemQuery crystals;
    crystals.storeId = "Crystals60";
    // Counts purchases that were begun until the first other answer. The 20 is the test's own
    // bound, so that the loop ends for somebody without a limit in this range.
    const auto begun = [&](TestPlayer& who) {
        int32_t count = 0;
        while (count < 20 && who.ask(crystals).result == BuyItemResultType::Ok) ++count;
        return count;
    };
    EXPECT_EQ(begun(guest), 10);
    // Reaching 20 shows that hero passes the guest's limit of 10. It does not show that he has no
    // limit.
    EXPECT_EQ(begun(hero), 20);
}

// Each joins, and is gone when he has not played: only his place would stay.
TEST_F(GuestsTest, FillNoGuildWithWhoWasOnlyOnTrial) {
    const auto guild = guilds.of(game.server).find("Red Foxes");
    // Enters characters straight into the guild, without a request or an account that holds them.
    // They stand for guests who are gone and have left their entries behind. A number of zero or
    // less enters nobody.
    const auto fill = [&](GuildMemberType as, int32_t number) {
        while (number-- > 0)
            GuildLife::enter(game.server, *guild, *createCharacter("Guest", RaceType("Crusader"), 1), as);
    };
    const GuildParameters& rules = GuildLife::rules();
    fill(GuildMemberType::Waiting, rules.maxWaitingCount);
    // Fills just the places still free: with 30 places and 1 member, 29 would be added. Now
    // neither the members nor the waiting list has room left.
    fill(GuildMemberType::Member, rules.GetMaxMemberNum(guild->Level) - guild->getMemberCount());
    GuildRequestJoin joining;
    joining.guildId = guild->Id();
    EXPECT_EQ(hero.refused(joining), "");
    // The stale entries are gone from the waiting list, and hero is not on it either.
    EXPECT_EQ(guild->getWaitingCount(), 0);
}

// A thousand of them may have one. Who was only on trial is gone by then.
TEST_F(GuestsTest, LeaveNoPicturesBehind) {
    Pictures pictures(game.server);
    // Each number is an account of its own, so no limit for a single account explains the result.
    // The character is in the account while its picture is stored, and is taken out afterwards, as
    // happens to one who was only on trial.
    const auto send = [&](uint64_t number) {
        const auto account = game.server.accounts.guest("phone", number);
        account->teams = {createCharacter("Guest", RaceType("Crusader"), 1)};
        const uint64_t uid = pictures.reserve(account->teams[0]->Id(), 0);
        pictures.put(uid, std::vector<uint8_t>{1});
        account->teams.clear();
        return uid;
    };
    const uint64_t first = send(1);
    // A thousand more accounts follow the first, numbers 2 to 1001. Only the oldest picture is
    // asked for, since it is the one that must have made room.
    for (uint64_t number = 2; number <= 1001; ++number) send(number);
    EXPECT_TRUE(pictures.get(first).empty());
}

TEST_F(GuestsTest, TakeNoPlacesAmongFriends) {
    auto& list = friends.of(hero.there()).list.edit();
    // The limit comes from the game's parameters, so the list is exactly full whatever they say.
    const auto most = static_cast<uint64_t>(Data::LoadedTable<GameParameters>().friend_.maxFriendNum);
    // The entries run from the oldest to the newest, with ids from 1 up to the limit, and all are
    // open requests.
    for (uint64_t i = 1; i <= most; ++i) {
        list.push_back(std::make_shared<FriendInfo>());
        list.back()->id = i;
        list.back()->type = FriendType::Requested;
    }
    const TestPlayer known(game, "Known", "Crusader", 9), friendly(game, "Friendly", "Crusader");
    // Sends without waiting for an answer, so that it also works where a request is silently
    // dropped. The frames let it arrive before the list is looked at.
    const auto ask = [](const TestPlayer& by, const TestPlayer& whom) {
        FriendListAddRequest request;
        request.friendId = whom.team->Id();
        NetMsgExtension::Request(request, by.client);
        TestEngine::frames(5);
    };
    ask(known, hero);
    // Brings the last entry to the front: 2, 3, known becomes known, 2, 3. If the beginner's
    // request pushed out the oldest, it would now hit the known player, and the next check would
    // fail.
    std::ranges::rotate(list, list.end() - 1); // he has waited longest
    ask(friendly, hero);
    EXPECT_EQ(friends.of(hero.there()).typeOf(known.team->Id()), FriendType::Requested);
    ask(hero, friendly);
    // The limit on beginners' requests does not bind hero: when he asks himself, they become
    // friends although his list was full.
    EXPECT_EQ(friends.of(hero.there()).typeOf(friendly.team->Id()), FriendType::Friend);
    EXPECT_EQ(friends.of(hero.there()).typeOf(1), FriendType::None) << "the oldest wish makes room";
}

// Each says a few lines, and the next one comes. Whoever has played is heard all the same.
TEST_F(GuestsTest, DrownNobodyInTheVillage) {
    TestPlayer listener(game, "Listener", "Crusader", 9);
    for (TestPlayer* const each : {&hero, &listener}) go(*each, "Village");
    // The listeners are set up before anybody speaks, so no line is missed in the counts.
    const Heard<ChatPublic::Result> lines(listener.client);
    const Heard<ChatWhisper::Result> whispers(listener.client);
    ChatPublic line;
    ChatWhisper whisper;
    line.msg = whisper.msg = "Cheap gold!";
    whisper.receiver = listener.team->Id();
    std::vector<std::unique_ptr<TestPlayer>> guests;
    for (int i = 0; i < 8; ++i) {
        guests.push_back(std::make_unique<TestPlayer>(game, format("Guest{0}", i), "Crusader", 3));
        go(*guests.back(), "Village");
    }
    for (const auto& guest : guests) {
        for (int i = 0; i < 6; ++i) {
            // Three public lines and then three whispers from each of eight guests: 24 of each
            // kind are sent.
            NetMsgBase& next = i < 3 ? static_cast<NetMsgBase&>(line) : whisper;
            // The session tells the server who speaks. One message object serves all guests, so it
            // must be set anew before each call.
            next.session = &guest->there().connection;
            game.server.wire.host(next);
        }
    }
    // More than 40 is never reached when the limits hold, as 14 and 20 make 34. The wait then runs
    // its full time, which lets surplus lines show up.
    TestEngine::until([&] { return lines.all.size() + whispers.all.size() > 40; }, 1);
    // The first three guests bring nine lines and the fourth one more, which makes ten. The last
    // four are heard with one line each, which makes 14.
    EXPECT_EQ(lines.all.size(), 14u) << "ten, and the first ones of those who come last";
    EXPECT_EQ(whispers.all.size(), 20u);
    // Hero speaks after the guests have used up their share, and must not be held back by it.
    EXPECT_EQ(hero.refused(line), "");
    EXPECT_EQ(hero.refused(whisper), "");
}

// When a server opens, all are beginners, and each has something to say.
TEST_F(GuestsTest, SpeakToEachOtherWhenThereAreMany) {
    TestPlayer listener(game, "Listener", "Crusader", 3), veteran(game, "Veteran", "Crusader", 9);
    for (TestPlayer* const each : {&listener, &veteran}) go(*each, "Village");
    // The same lines are counted at two clients, one of a beginner and one of a player of level 9.
    const Heard<ChatPublic::Result> heard(listener.client), known(veteran.client);
    const Crowd crowd(game, 50, 3);
    ChatPublic line;
    line.msg = "Where are the wolves?";
    crowd.ask(line);
    TestEngine::until([&] { return heard.all.size() == 50; }, 1);
    EXPECT_EQ(heard.all.size(), 50u);
    // The beginner hears all 50, but the veteran just 20 of them: the limit lies with who listens,
    // not with who speaks.
    EXPECT_EQ(known.all.size(), 20u);
}

// Twelve beginners whisper once and are answered, then whisper twice more. These 24 are more than
// the 20 which a listener got from strangers in the village test, so the answers must have lifted
// the limit.
TEST_F(GuestsTest, TalkWithWhoAnswersThem) {
    const TestPlayer helper(game, "Helper", "Crusader", 9);
    const Crowd crowd(game, 12, 3);
    ChatWhisper question, answer;
    question.msg = "Where are the wolves?";
    question.receiver = helper.team->Id();
    answer.msg = "Behind the gate.";
    crowd.ask(question);
    for (const Player* const each : crowd.all) {
        answer.receiver = each->team->Id();
        answer.session = &helper.there().connection;
        game.server.wire.host(answer);
        FrameLoop::step(5);
    }
    // The first questions must have arrived before counting starts, or up to 12 of them would be
    // added to the 24.
    TestEngine::frames(5);
    const Heard<ChatWhisper::Result> heard(helper.client);
    for (int i = 0; i < 2; ++i) crowd.ask(question);
    TestEngine::until([&] { return heard.all.size() == 24; }, 1);
    EXPECT_EQ(heard.all.size(), 24u);
}

// A seller of gold whispers to all who play. Whoever answers him, or is his friend, hears him at any time.
TEST_F(GuestsTest, HearNotAllOfWhoWhispersToEverybody) {
    TestPlayer seller(game, "Seller", "Crusader", 9);
    const Crowd crowd(game, 35, 3);
    ChatWhisper offer, answer;
    offer.msg = "Cheap gold!";
    // Tells whether the server takes the seller's whisper to this one. It changes the seller's
    // count, so the order of calls matters.
    const auto hears = [&](const Player* each) {
        TestEngine::wait(4); // nobody may write faster for long
        offer.receiver = each->team->Id();
        return seller.refused(offer).empty();
    };
    // The crowd is asked in order: the first 30 are reached and the last five are not, the one at
    // the back among them.
    EXPECT_EQ(std::ranges::count_if(crowd.all, hears), 30);
    answer.msg = "No!";
    answer.receiver = seller.team->Id();
    answer.session = &crowd.all.back()->connection;
    game.server.wire.host(answer);
    // His answer opens the way for the one who was refused before. The next line shows that
    // somebody already reached stays within reach, though the count is used up.
    EXPECT_TRUE(hears(crowd.all.back()));
    EXPECT_TRUE(hears(crowd.all.front()));

    Mail_SendMsg letter;
    letter.title = letter.msg = offer.msg;
    // Letters go by name instead of id. The skipped seconds keep the pace from being the reason
    // for a refusal.
    const auto reads = [&](const Player* each) {
        skipSeconds(7);
        letter.receiverName = each->team->Name();
        return seller.refused(letter).empty();
    };
    // Letters have a count of their own: 30 pass although the whispers have used theirs up.
    EXPECT_EQ(std::ranges::count_if(crowd.all, reads), 30);
    // The friendship is written straight into the seller's list, so it alone can explain why the
    // last letter passes.
    const auto own = std::make_shared<FriendInfo>();
    own->id = crowd.all.back()->team->Id();
    own->type = FriendType::Friend;
    friends.of(seller.there()).list.edit().push_back(own);
    EXPECT_TRUE(reads(crowd.all.back()));
}

// A blocked beginner whispers on, and would leave no turn to other beginners.
TEST_F(GuestsTest, AreHeardAlsoWhileOneIsBlocked) {
    TestPlayer popular(game, "Popular", "Crusader", 9);
    const Crowd crowd(game, 7, 3);
    popular.theirs().blockUserInfo.Add(crowd.all[0]->team->Id(), "Pest");
    const Heard<ChatWhisper::Result> heard(popular.client);
    ChatWhisper whisper;
    whisper.msg = "Cheap gold!";
    whisper.receiver = popular.team->Id();
    // Twenty whispers from the blocked one, spread over time, would use up what beginners may send
    // to this player if they were counted.
    for (int i = 0; i < 20; ++i) {
        whisper.session = &crowd.all[0]->connection;
        game.server.wire.host(whisper);
        TestEngine::frames(60);
    }
    crowd.ask(whisper);
    // All seven whisper once, and six are heard, since the blocked one stays silent. The result of
    // until tells whether that happened in time.
    EXPECT_TRUE(TestEngine::until([&] { return heard.all.size() == 6; }, 1));
}

TEST_F(GuestsTest, BringNoBossBackByStandingThere) {
    std::vector<std::unique_ptr<TestPlayer>> guests;
    go(hero, "OgreDen");
    for (const char* const name : {"Ann", "Bob", "Cid", "Dan", "Eve", "Fay", "Gil", "Hal", "Ida"}) {
        guests.push_back(std::make_unique<TestPlayer>(game, name, "Crusader"));
        go(*guests.back(), "OgreDen");
    }
    const BattleWorld& den = hero.there().battle->world();
    // Nine guests and hero must share one battle. Otherwise the boss's rest would say nothing
    // about a crowd.
    ASSERT_EQ(hero.there().battle->players().size(), 10u);
    ASSERT_TRUE(den.findBoss());
    strikeDead(*den.findBoss(), *hero.there().unit());
    // Waits until the fallen boss is removed, since findBoss could still return it, and the next
    // check would see it as a return.
    EXPECT_TRUE(engine.until([&] { return !den.findBoss(); }, 20));
    EXPECT_FALSE(engine.until([&] { return den.findBoss() != nullptr; }, 90)) << "it rests for two minutes";
}

// A beginner could also scratch monsters now and then: whoever has them all would hunt as if there were a
// crowd.
TEST_F(GuestsTest, BringNoMonstersBackForOthers) {
    go(hero, "WolfMeadow");
    const BattleWorld& meadow = hero.there().battle->world();
    // Gathered before the guests come, so that hero later kills just the monsters that were there
    // at the start. Those without a brain are left out.
    std::vector<Monster*> prey;
    for (Entity& each : meadow.getEntities()) {
        if (Monster* const unit = each.asMonster(); unit && unit->getBrain()) prey.push_back(unit);
    }
    std::vector<std::unique_ptr<TestPlayer>> guests;
    for (const char* const name : {"Ann", "Bob", "Cid", "Dan", "Eve", "Fay", "Gil", "Hal"}) {
        guests.push_back(std::make_unique<TestPlayer>(game, name, "Crusader"));
        const TestPlayer& guest = *guests.back();
        go(guest, "WolfMeadow");
        // Spreads the guests over the monsters: with five of them the eight guests take 1, 2, 3,
        // 4, 0, 1, 2, 3.
        Monster& scratched = *prey[guests.size() % prey.size()];
        scratch(*guests.back(), scratched);
    }
    TestEngine::frames(30);
    ASSERT_GT(prey.size(), 4u);
    for (Monster* const each : prey) {
        strikeDead(*each, *hero.there().unit());
    }
    // Fallen monsters may still be among the entities, so one counts as back only when it is
    // alive.
    const auto isAnyBack = [&] {
        for (Entity& each : meadow.getEntities()) {
            const Monster* const unit = each.asMonster();
            if (unit && unit->getBrain() && !unit->IsDead()) return true;
        }
        return false;
    };
    EXPECT_FALSE(engine.until(isAnyBack, 10));
    // They do return later, so the first check is about the time and not about a meadow that stays
    // empty.
    EXPECT_TRUE(engine.until(isAnyBack, 60));
}

// Each beginner strikes one blow, and hunters would hardly ever win the boss's stones. Others could strike
// one when it comes, and stand there until somebody kills it.
TEST_F(GuestsTest, RollNoDiceForABoss) {
    TestPlayer friend_(game, "Friend", "Crusader", 9), guest(game, "Guest", "Crusader"),
        idler(game, "Idler", "Crusader", 9);
    const Heard<DiceStartNotify> his(friend_.client), guests(guest.client), idlers(idler.client);
    for (const TestPlayer* const each : {&hero, &friend_, &guest, &idler}) go(*each, "OgreDen");
    Monster& ogre = *hero.there().battle->world().findBoss();
    // Without a brain the ogre does not act on its own while the blows are dealt.
    ogre.setBrain(nullptr);
    ogre.addLegacyState(1, MonsterStateType::Stun, true, {}, 60, nullptr); // else one blow in twenty misses
    scratch(idler, ogre);
    // The idler's blow must have landed before health is restored, or it would count in the second
    // fight.
    ASSERT_TRUE(engine.until([&] { return ogre.getCurHp() < ogre.getMaxHp(); }, 5));
    // Full health again ends the first fight: whoever struck before this and not after it has no
    // part in the kill.
    ogre.setCurHp(ogre.getMaxHp());
    for (TestPlayer* const each : {&hero, &friend_, &guest}) scratch(*each, ogre);
    // Gives the three blows time to land before the ogre dies.
    engine.wait(1);
    strikeDead(ogre, *hero.there().unit());
    TestEngine::frames(10);
    // The friend is the proof that dice are rolled at all. Without him, no notice to the guest and
    // the idler would prove little.
    EXPECT_EQ(his.all.size(), 1u);
    EXPECT_EQ(guests.all.size() + idlers.all.size(), 0u);
}

// Half of an open guild's places are for others.
TEST_F(GuestsTest, FillNoGuild) {
    const auto guild = guilds.of(game.server).find("Lantern Road");
    GuildRequestJoin join;
    join.guildId = guild->Id();
    std::vector<std::unique_ptr<TestPlayer>> guests;
    for (const char* const name : {"Ann", "Bob", "Cid", "Dan", "Eve", "Fay", "Gil", "Hal"}) {
        guests.push_back(std::make_unique<TestPlayer>(game, name, "Crusader"));
        guests.back()->ask(join);
    }
    engine.wait(30); // in which its master lets others in
    EXPECT_EQ(hero.refused(join), "");
    // An empty refusal might also mean that he merely waits, so the guild is looked up by his id
    // as well.
    EXPECT_TRUE(guilds.of(game.server).of(hero.team->Id()));
}

// One blow in a raid brings thousands of gold, and the level from which on beginners may give them away.
TEST_F(GuestsTest, TakePartInNoRaid) {
    hero.theirs().team.gold = 500;
    foundGuild(hero, "Owls");
    const EnterGuildRaidBattle enter = openRaid(hero);
    GuildRequestJoin join;
    join.guildId = guilds.of(game.server).find("Owls")->Id();
    // Both join the guild first, so that the refusal is about the level and not about being a
    // stranger. The first tuple gives the list its type, and the second is converted to it.
    for (const auto& [name, level, refusal] : {std::tuple("Guest", 1, "dungeon.toolow"), {"Player", 5, ""}}) {
        TestPlayer other(game, name, "Crusader", level);
        other.ask(join);
        EXPECT_EQ(other.refused(enter), refusal);
    }
}

TEST_F(GuestsTest, FillNoListOfMatches) {
    const auto match = openMatch();
    std::vector<std::unique_ptr<TestPlayer>> guests;
    for (const char* const name : {"Ann", "Bob", "Cid", "Dan", "Eve", "Fay", "Gil", "Hal"}) {
        guests.push_back(std::make_unique<TestPlayer>(game, name, "Crusader"));
        guests.back()->ask(match);
    }
    // Hero opens his match last, when eight others are there already.
    hero.ask(match);
    Competition::CompetitionGetRoomList list;
    list.contentType = match.contentType;
    const auto shown = guests[0]->ask(list).rooms;
    // Nine matches are open and eight are shown. Hero's must be among them, and even first. The
    // size is asserted before the first one is read.
    ASSERT_EQ(shown.size(), 8u);
    EXPECT_EQ(shown[0]->master->teamId, hero.team->Id());
}

// Who is called into a mine and never arrives holds no place there.
TEST_F(GuestsTest, FillNoMineFromOutside) {
    ResourceDungeon_StartBattle join;
    join.dungeonId = "CrystalCave";
    std::vector<std::unique_ptr<TestPlayer>> idlers;
    // Unlike go, this leaves the player where he is and just has his client report that it is
    // ready.
    const auto enter = [](const TestPlayer& who) {
        NetMsgExtension::Request(EnterBattleState(), who.client);
        TestEngine::frames(5);
    };
    for (int i = 0; i < 20; ++i) {
        idlers.push_back(std::make_unique<TestPlayer>(game, std::string("Idler") + static_cast<char>('a' + i),
                                                      "Crusader", 10));
        enter(*idlers.back());
        idlers.back()->ask(join);
    }
    // The server has put the last of the 20 into the mine, but no client reports its arrival, as
    // enter is not called again.
    EXPECT_TRUE(engine.until([&] { return idlers.back()->there().fieldId == "CrystalCave"; }, 10));
    // The reference is to the player and not to the pointer in the vector, so it stays valid when
    // the vector grows.
    const TestPlayer& last =
        *idlers.emplace_back(std::make_unique<TestPlayer>(game, "Miner", "Crusader", 10));
    enter(last);
    idlers.back()->ask(join);
    const auto isThere = [&] { return last.there().fieldId == "CrystalCave"; };
    // The idlers keep their places for a while, so that a slow client can still arrive. After that
    // the miner gets in, which the longer wait shows.
    EXPECT_FALSE(engine.until(isThere, 60));
    EXPECT_TRUE(engine.until(isThere, 120));
}

// A meal promises gold for each player whom its eater beats.
TEST_F(GuestsTest, DieForNobodysGold) {
    go(hero, "GoblinCamp");
    UseItem stew;
    stew.itemType = itemType("WolfStew");
    hero.theirs().inventory.addMaterial(static_cast<int32_t>(stew.itemType), 1);
    hero.ask(stew);
    for (const auto& [name, level, letters] : {std::tuple("Guest", 1, 0u), {"Player", 5, 1u}}) {
        const TestPlayer victim(game, name, "Crusader", level);
        go(victim, "GoblinCamp");
        // Taken after the victim has come, so that only letters which follow the kill are counted.
        const std::size_t before = mailboxes.of(hero.there()).mails.size();
        strikeDead(*victim.there().unit(), *hero.there().unit());
        TestEngine::frames(5);
        // The gold comes by letter: none for the guest of level 1 and one for the player of level
        // 5.
        EXPECT_EQ(mailboxes.of(hero.there()).mails.size(), before + letters) << name;
    }
}

// Who only strikes back is no killer.
TEST_F(GuestsTest, MakeNobodyAKillerByTheirAttacks) {
    TestPlayer guest(game, "Guest", "Crusader"), other(game, "Other", "Crusader");
    for (TestPlayer* const each : {&hero, &guest, &other}) go(*each, "GoblinCamp");
    SetPKState state;
    state.pkState = true;
    // The first of each pair turns on the fighting mode, and hero deals the blow both times. When
    // the guest began it, the count stays 0. When hero did, it becomes 1. The count is a running
    // total, so the order of the pairs matters.
    for (const auto& [attacker, victim, kills] : {std::tuple(&guest, &guest, 0), {&hero, &other, 1}}) {
        NetMsgExtension::Request(state, attacker->client);
        TestEngine::frames(5);
        strikeDead(*victim->there().unit(), *hero.there().unit());
        TestEngine::frames(5);
        EXPECT_EQ(hero.theirs().team.killedPlayerCount, kills);
    }
}

// A program would sign in with hundreds of them each day, for the gifts, and sell those to itself.
TEST_F(GuestsTest, OfferNothingOnTheMarket) {
    TestPlayer guest(game, "Guest", "Crusader", 4);
    Exchange_Register pelt;
    pelt.itemType = itemType("WolfPelt");
    pelt.count = 1;
    pelt.price = 20;
    // Both get the same gold and the same pelt, so nothing but the player himself can explain the
    // different answers.
    for (TestPlayer* const each : {&hero, &guest}) {
        each->theirs().team.gold = 1000;
        each->theirs().inventory.addMaterial(static_cast<int32_t>(pelt.itemType), 1);
    }
    EXPECT_EQ(guest.refused(pelt), "exchange.beginner");
    EXPECT_EQ(hero.refused(pelt), "");
}

} // namespace
} // namespace game
