// The games of events, as the server plays them: nobody gains by asking for more.
#include <gmock/gmock.h>

#include <set>

#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "messages/chat/Mailbox.h"
#include "messages/eventgames/BoardGame.h"
#include "messages/eventgames/RandomPick.h"
#include "messages/eventgames/RockPaperScissors.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Player.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Mailbox.h"
#include "state/events/BoardGameProgress.h"
#include "state/events/HandGameProgress.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using namespace NetMsg;

// A player with gold, in the village.
struct Gambler {
    explicit Gambler(TestGame& game) : hero(game, "Gambler", "Crusader", 12) {
        // The checks of prices start from this sum: a roll costs 100 of it, a hand 50.
        hero.theirs().team.gold = 10'000;
    }
    // The server's own event is returned, so a change to it is seen by the server. The methods
    // below use it without a check: the kind they are given has to be live.
    std::shared_ptr<EventDataInfo> event(EventDataType type) const {
        for (const auto& each : LiveEvents::all(hero.server)) {
            if (each->eventType == type) return each;
        }
        return nullptr;
    }
    template <class Request>
    Request in(EventDataType type) const {
        Request request;
        request.eventId = event(type)->eventId;
        return request;
    }
    // This is the row that the server works with. Tests write to it to bring a game into a state
    // that chance would seldom reach.
    EventDataSchema& row(EventDataType type) const { return *LiveEvents::rowOf(hero.there(), *event(type)); }
    int32_t count(const char* item) const { return hero.theirs().inventory.countMaterial(itemNumber(item)); }
    void add(const char* item, int32_t number) const {
        hero.theirs().inventory.addMaterial(itemNumber(item), number);
    }
    int64_t gold() const { return hero.theirs().team.gold; }

    TestHero hero;
};

constexpr auto boardGame = EventDataType::EventGame_ZozeZizara;
constexpr auto cardGame = EventDataType::EventGame_RandomPick;
constexpr auto handGame = EventDataType::EventGame_RSP;

TEST(EventGamesServer, RollsOnlyForItsPrice) {
    const TestEngine engine;
    TestGame game;
    Gambler player(game);
    const auto roll = player.in<EventGameZozeZizaraRollDice>(boardGame);
    const auto take = player.in<EventGameZozeZizaraRewardReceived>(boardGame);
    // Nobody has a lap to be paid for before the first roll.
    EXPECT_EQ(player.hero.refused(take), "event.notyet");
    const auto dice = player.hero.ask(roll).diceNum;
    EXPECT_TRUE(dice >= 1 && dice <= 6) << dice;
    EXPECT_EQ(player.gold(), 9'900);
    // One gold less than a roll costs.
    player.hero.theirs().team.gold = 99;
    EXPECT_EQ(player.hero.refused(roll), "boardgame.price");
    player.hero.theirs().team.gold = 1'000;
    // The progress is only a view of the row, so the 20 spaces move the piece on the server too.
    // Whatever the die has shown before, a lap is full then, and its reward has to be taken before
    // the next roll.
    BoardGameProgress progress(*player.event(boardGame), player.row(boardGame));
    progress.HandleMoveCount(20);
    EXPECT_EQ(player.hero.refused(roll), "boardgame.reward");
    // The sum is read before the reward is taken and comes from the event, so the test holds for
    // any board.
    const int64_t lap = progress.lapReward(1)->points->Gold();
    player.hero.ask(take);
    EXPECT_EQ(player.gold(), 1'000 + lap);
    EXPECT_EQ(player.hero.refused(take), "event.notyet");
    // Ten games are as many as a day allows. He has the gold and the GoblinEar, so the refusal can
    // only come from that count.
    progress.SaveCurrentPlayCount(10);
    player.add("GoblinEar", 10);
    EXPECT_EQ(player.hero.refused(roll), "boardgame.tomorrow");
    // A roll that names the event of the cards is refused, although that event is live as well:
    // the kind has to fit the request.
    auto wrong = roll;
    wrong.eventId = player.event(cardGame)->eventId;
    EXPECT_EQ(player.hero.refused(wrong), "event.over");
}

TEST(EventGamesServer, KeepsHandsAndWinsApart) {
    const TestEngine engine;
    TestGame game;
    Gambler player(game);
    auto play = player.in<Minigame_RSP>(handGame);
    const auto take = player.in<Minigame_RSP_GetReward>(handGame);
    EXPECT_EQ(player.hero.refused(play), "event.over") << "no hand";
    int32_t wins = 0;
    for (int32_t i = 1; i <= 5; ++i) {
        // The five games use the hands 2, 3, 1, 2, 3, so each kind of hand is played at least
        // once.
        play.playerPick = RSPSelectType{1 + i % 3};
        const auto reply = player.hero.ask(play);
        EXPECT_EQ(reply.tryCount, i);
        // The result is 0 for a draw, 1 for a win and 2 for a loss. The 3 keeps the remainder from
        // being negative: hand 1 against 3 gives -2 + 3 = 1, a win.
        const int32_t ahead =
            (static_cast<int32_t>(play.playerPick) - static_cast<int32_t>(reply.npcPick) + 3) % 3;
        constexpr Minigame_RSP::MiniGameResultType outcomes[] = {Minigame_RSP::MiniGameResultType::Draw,
                                                                 Minigame_RSP::MiniGameResultType::Win,
                                                                 Minigame_RSP::MiniGameResultType::Lose};
        EXPECT_EQ(reply.gameResult, outcomes[ahead]);
        // Draw and loss are remembered in the row, and after a win it holds 0.
        constexpr int32_t told[] = {HandGameProgress::Drawn, 0, HandGameProgress::Lost};
        EXPECT_EQ(player.row(handGame).getProgressByPos(HandGameProgress::LastTry), told[ahead]);
        if (reply.gameResult != Minigame_RSP::MiniGameResultType::Win) {
            EXPECT_EQ(player.hero.refused(take), "event.notyet");
            continue;
        }
        ++wins;
        // A win in game 2 or 4 stays untaken and is paid with the following game. The fifth is
        // odd, so no win is left open at the end.
        if (i % 2 == 0) continue; // he forgets it: it comes with the next game
        player.hero.ask(take);
        EXPECT_EQ(player.hero.refused(take), "event.notyet");
    }
    EXPECT_EQ(player.hero.refused(play), "handgame.tomorrow");
    player.hero.play([&] { return false; }, 0.1f);
    EXPECT_EQ(player.count("FortuneTicket"), wins);
    // The server's hand is chance, so the sum follows the wins counted. With two of them it is
    // 10,000 - 250 + 400 = 10,150, and two tickets.
    EXPECT_EQ(player.gold(), 10'000 - 5 * 50 + wins * 200);
}

// What lies on the table is the player's, whatever happens to him or to the server.
TEST(EventGamesServer, KeepsTheCardsOverARestart) {
    const TestEngine engine;
    const TempFolder folder;
    // Without a ticket the reply says no, but it is no error. With one, the ticket is gone as soon
    // as the game has begun.
    const auto begin = [&](Gambler& player) {
        const auto enter = player.in<RandomPickEnter>(cardGame);
        EXPECT_FALSE(player.hero.ask(enter).result) << "no ticket";
        player.add("FortuneTicket", 1);
        EXPECT_TRUE(player.hero.ask(enter).result);
        EXPECT_EQ(player.count("FortuneTicket"), 0);
    };
    {
        TestGame game(folder.path);
        Gambler player(game);
        const auto prepare = player.in<RandomPickPrepare>(cardGame);
        EXPECT_EQ(player.hero.refused(prepare), "event.notyet");
        begin(player);
        EXPECT_EQ(player.hero.ask(prepare).requiredCardCount, 5);
    }
    int32_t won = 0;
    {
        TestGame game(folder.path);
        Gambler player(game);
        auto draw = player.in<RandomPickPlay>(cardGame);
        // The five places are numbered from 0 to 4, so 5 is none of them.
        draw.selectedIdx = 5;
        EXPECT_EQ(player.hero.refused(draw), "event.notyet");
        draw.selectedIdx = 2;
        const auto cards = player.hero.ask(draw).shuffledIndice;
        EXPECT_THAT(*cards, testing::UnorderedElementsAre(0, 1, 2, 3, 4));
        // The reply tells which reward lies at each place. He chose place 2, so the number found
        // there is what he has won.
        won = cards[2];
        EXPECT_EQ(player.hero.refused(draw), "event.notyet") << "once";
        auto take = player.in<RandomPickReward>(cardGame);
        // The next number is surely another card, and the remainder keeps it in range: after 4
        // comes 0. The refusal must not cost him the card he has won.
        take.selectedIdx = (won + 1) % 5;
        EXPECT_FALSE(player.hero.ask(take).result) << "another card";
        EXPECT_EQ(player.hero.ask(player.in<RandomPickPrepare>(cardGame)).doubleChanceCount, 1);
    }
    TestGame game(folder.path);
    Gambler player(game);
    const Text item = player.event(cardGame)->rewards[static_cast<std::size_t>(won)]->rewardItem->id;
    const auto has = [&] { return player.hero.theirs().inventory.countMaterial(parse<int32_t>(*item)); };
    const int32_t before = has();
    // Asking about tickets also hands over a card that was left behind. The first reply tells of
    // it, and the second must neither tell of it nor give it again.
    const auto tickets = player.in<NetMsg::RandomPickTicketInfo>(cardGame);
    EXPECT_TRUE(player.hero.ask(tickets).IsRewardRemain);
    EXPECT_EQ(has(), before + 1) << "he has not looked for it yet";
    EXPECT_FALSE(player.hero.ask(tickets).IsRewardRemain);
    EXPECT_EQ(has(), before + 1);
}

// Otherwise the player could pay and have it back all day, and achievements would count each time.
TEST(EventGamesServer, FindsNothingInATicketThatComesBack) {
    const TestEngine engine;
    TestGame game;
    Gambler player(game);
    constexpr int32_t things = 9; // counts whatever he finds
    player.add("FortuneTicket", 1);
    const int32_t before = player.hero.theirs().achievement.getProgress(things);
    // No card is drawn in between, so the question about tickets gives the ticket back. Three
    // rounds leave one ticket, and the achievement must not have moved, as it would if the ticket
    // were booked as a find.
    for (int i = 0; i < 3; ++i) {
        player.hero.ask(player.in<RandomPickEnter>(cardGame));
        player.hero.ask(player.in<NetMsg::RandomPickTicketInfo>(cardGame));
        EXPECT_EQ(player.count("FortuneTicket"), 1);
    }
    EXPECT_EQ(player.hero.theirs().achievement.getProgress(things), before);
}

TEST(EventGamesServer, WhatWasBegunInTheirHoursMayEndLater) {
    const TestEngine engine;
    TestGame game;
    Gambler player(game);
    // One ticket is for the game begun now. The other one is left, so that the refusal at the end
    // cannot come from a lack of tickets.
    player.add("FortuneTicket", 2);
    player.hero.ask(player.in<RandomPickEnter>(cardGame));
    BoardGameProgress(*player.event(boardGame), player.row(boardGame)).HandleMoveCount(20);
    player.row(handGame).setProgressByPos(HandGameProgress::Wins, 1, false);
    // The events are those of the server. With hours in force but none given, there is no time at
    // which they are on.
    for (const auto type : {boardGame, cardGame, handGame})
        player.event(type)->useActiveTime = true; // they have none

    player.hero.ask(player.in<EventGameZozeZizaraRewardReceived>(boardGame));
    player.hero.ask(player.in<Minigame_RSP_GetReward>(handGame));
    auto take = player.in<RandomPickReward>(cardGame);
    // No place is named, so the first is drawn, and its card is the first in the reply.
    take.selectedIdx = player.hero.ask(player.in<RandomPickPlay>(cardGame)).shuffledIndice[0];
    EXPECT_TRUE(player.hero.ask(take).result);
    EXPECT_EQ(player.hero.refused(player.in<RandomPickEnter>(cardGame)), "event.over");
    EXPECT_EQ(player.hero.refused(player.in<EventGameZozeZizaraRollDice>(boardGame)), "event.over");
}

// Lap, card and hand have been won, and nobody has come for them before the events began anew.
TEST(EventGamesServer, SendsWhatNobodyHasTakenInTime) {
    const TestEngine engine;
    TestGame game;
    Gambler player(game);
    // With all bits set, each day of these events counts as taken. Otherwise their letters would
    // mix with those of the games.
    const auto takeDays = [&] {
        using enum EventDataType;
        for (const auto type : {Attendance_7, Attendance_14, Attendance_30, ReturnUser})
            player.row(type).rewardInfoBit = -1;
    };
    takeDays();
    BoardGameProgress progress(*player.event(boardGame), player.row(boardGame));
    // The stop after 2 spaces brings 50, and the 18 that follow make the lap full.
    progress.HandleMoveCount(2);
    progress.HandleMoveCount(18);
    player.row(handGame).setProgressByPos(HandGameProgress::Wins, 1, false);
    player.add("FortuneTicket", 1);
    player.hero.ask(player.in<RandomPickEnter>(cardGame));
    const auto cards = player.hero.ask(player.in<RandomPickPlay>(cardGame)).shuffledIndice;
    const auto item =
        parse<int32_t>(*player.event(cardGame)->rewards[static_cast<std::size_t>(cards[0])]->rewardItem->id);
    const auto count = [&] { return player.hero.theirs().inventory.countMaterial(item); };
    const int32_t before = count();
    // Letters that are there already are emptied first, and the gold is set to nothing, so that
    // what is counted later comes from the three games alone.
    player.hero.ask(Mail_ReceiveReward());
    player.hero.theirs().team.gold = 0;

    skipDays(28);
    TestHero::wait(0.5f);
    EXPECT_THAT(player.hero.ask(Mail_ReceiveReward()).results, testing::SizeIs(3));
    // The board gives 50 and 500, and the won hand 200 together with a ticket. The card drawn adds
    // its one item.
    EXPECT_EQ(player.gold(), 50 + 500 + 200);
    EXPECT_EQ(player.count("FortuneTicket"), 1);
    EXPECT_EQ(count(), before + 1);
    // The rows have begun anew with their events, so the days have to be marked as taken once
    // more.
    takeDays();
    BoardGameProgress unlucky(*player.event(boardGame), player.row(boardGame));
    for (const int32_t move : {1, 20}) unlucky.HandleMoveCount(move); // no space on his way has anything
    const std::size_t letters = mailboxes.of(player.hero.there()).mails.size();
    skipDays(28);
    TestHero::wait(0.5f);
    EXPECT_EQ(mailboxes.of(player.hero.there()).mails.size(), letters);

    player.hero.theirs().team.gold = 0;
    takeDays();
    // Days he was present for but never opened are owed as well. These two events bring 2,000
    // together, and the 50 show that a lap need not be full to be paid.
    for (const auto type : {EventDataType::Attendance_7, EventDataType::ReturnUser})
        player.row(type).rewardInfoBit = 0; // he was there, but did not look
    BoardGameProgress(*player.event(boardGame), player.row(boardGame)).HandleMoveCount(2); // of a lap
    skipDays(28);
    TestHero::wait(0.5f);
    player.hero.ask(Mail_ReceiveReward());
    EXPECT_EQ(player.gold(), 500 + 1500 + 50);
}

TEST(EventGames, OfEachKindThatOwesSomethingAtItsEndPlayersGetIt) {
    using enum EventDataType;
    const std::set<EventDataType> owesNothing{
        None, Connect, ConnectGlobalFieldReward, GlobalDrop, Hottime, BringBack, NpcSummon, HuntNpcSummon};
    // Exactly one of the two may hold: either the kind owes nothing, or Leftovers knows it. A new
    // kind of event fails here until it is entered on one side.
    for (const EventDataType kind : EnumUtil<EventDataType>::GetValues())
        EXPECT_NE(Leftovers::knows(kind), owesNothing.contains(kind))
            << toText(kind) << ": see Leftovers in server/subjects/events/EventGames.h";
}

} // namespace
} // namespace game
