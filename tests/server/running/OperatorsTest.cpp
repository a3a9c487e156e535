/*
 * Puts a running test server through a series of operators.json files and checks what players,
 * accounts and the log show for it. The fixture's helper saves the orders and lets time pass until
 * the server has read them; then a test player asks for something and the reply is compared. An
 * accepted file replaces the orders before it as a whole, so "{}" takes back notices, bars and
 * silences. A file that cannot be accepted leaves the earlier orders in force. The later tests
 * also feed the server log directly, to see that no client can fill it and hide others.
 */
#include "server/subjects/operators/Operators.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/quests/ContentType.h"
#include "messages/battle/EnterBattle.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "messages/character/Rankings.h"
#include "messages/chat/Chat.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/datastore/Reports.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/guild/GuildManagement.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/TempInventory.h"
#include "messages/inventory/Warehouse.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/Teams.h"
#include "messages/pets/Pets.h"
#include "messages/store/BuyItem.h"
#include "messages/system/Notices.h"
#include "records/mail/MailRewardItem.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/Queue.h"
#include "server/accounts/Accounts.h"
#include "server/running/ServerLog.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/contests/Rankings.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/operators/LoggedItems.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/login/SignIn.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/OpenMatch.h"
#include "tests/support/steps/TakeName.h"

namespace game {
namespace {

using namespace NetMsg;

// Members are built in the order they are declared and destroyed in reverse, so the engine and the
// folder are there before the game starts and are still there while it ends. Move the game above
// them and it would use a folder that does not exist yet.
class OperatorsTest : public testing::Test {
protected:
    // Stands for an operator who saves the file while the server runs. The wait of 1.5 seconds is
    // part of the step: on return the orders are in force, or refused, and the caller may check at
    // once.
    void write(const std::string& orders) {
        folder.write("operators.json", orders);
        // Two may be saved within one tick of the file system's clock.
        std::filesystem::last_write_time(folder.path / "operators.json",
                                         std::filesystem::file_time_type(std::chrono::seconds(++saved)));
        TestEngine::wait(1.5f);
    }
    // Gives the error that answers a public chat line. An empty string means that the line went
    // through, so tests compare with "" for a free player and with "chatlock.1.0" for a silenced
    // one.
    static std::string say(TestPlayer& player) {
        ChatPublic words;
        words.msg = "Hello";
        return player.refused(words);
    }
    // Counts only mails of the operators' type, so a mail of another kind in the same box does not
    // disturb the numbers. It reads the server's own mailbox, not what the client has been sent.
    static auto lettersOf(const TestPlayer& player) {
        return std::ranges::count(*mailboxes.of(player.there()).mails,
                                  static_cast<int32_t>(MailType::OperationTool), &MailSchema::type);
    }

    TestEngine engine;
    const TempFolder folder;
    TestGame game{folder.path};
    // Seconds since the file clock's epoch that the last saved file bears. It is raised before
    // use, so the files of a test are dated 1, 2, 3 and so on, and even the same text saved again
    // looks newer.
    int64_t saved = 0;
};

// The second file repeats the first notice and adds another. Two messages in all, not three, show
// that a notice which stays in the file is not told again. The empty orders at the end then
// withdraw both.
TEST_F(OperatorsTest, TellAllWhileTheServerRuns) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    const Heard<Notice_DirectMsg> heard(player.client);
    const Heard<Notice_DeleteMsg> gone(player.client);
    write(R"({"notices": [{"text": "<en>Back soon", "everyMinutes": 10}]})");
    write(R"({"notices": [{"text": "<en>Back soon", "everyMinutes": 10}, {"text": "Now"}]})");
    ASSERT_EQ(heard.all.size(), 2u);
    EXPECT_EQ(heard.all[0].noticeInfo->title, "<en>Back soon");
    EXPECT_EQ(heard.all[0].noticeInfo->repeatTerm, 10u);
    const auto isIt = [&](const auto& each) { return each->uid == heard.all[0].noticeInfo->uid; };
    EXPECT_TRUE(std::ranges::any_of(player.ask(GetNoticeList()).infolist, isIt)) << "for who comes later";
    write("{}");
    EXPECT_EQ(gone.all.size(), 2u);
}

// Names in the file need not match exactly: "bad" finds Bad, and "Loud " with a space at its end
// finds Loud. Good is named nowhere and must still be able to talk, so the orders do not hit
// everybody.
TEST_F(OperatorsTest, KeepPeopleOut) {
    TestHero good(game, "Good", "Crusader", 1, 9001);
    {
        TestHero bad(game, "Bad", "Crusader", 1, 9002), loud(game, "Loud", "Crusader", 1, 9003);
        write(
            R"({"barred": [{"name": "bad", "until": "2026-02-01 12:00"}], "silenced": [{"name": "Loud "}]})");
        EXPECT_TRUE(TestPlayer::soon([&] { return !bad.client.IsConnected(false); }));
        EXPECT_EQ(say(loud), "chatlock.1.0");
        EXPECT_EQ(say(good), "");
    }
    // The log is caught only from here, after Bad has been thrown out. The line found below is
    // thus about his new attempt to sign in, not about the moment he was barred.
    const LogCapture log;
    GameClient& client = connectTo(game);
    const Heard<Auth::Result> reply(client);
    // Signs in with the number that Bad was made with, but over a new connection, as his old one
    // was closed. The refusal has to come from the orders, and its end date must lie ahead of the
    // server's clock.
    NetMsgExtension::Request(authOf(9002), client);
    ASSERT_TRUE(TestPlayer::soon([&] { return !reply.all.empty(); }));
    EXPECT_EQ(reply.all[0].loginLockReason, 1u);
    EXPECT_GT(reply.all[0].loginLockEndDate, TimeUtil::GetCurrentUSec());
    EXPECT_THAT(log.lines(), testing::Contains(testing::EndsWith("is barred and does not come in")));
}

// Bad has 1000 + 30 points in the arena and Good has 1000 + 5, and the levels stand in the same
// order. So Good is second of two while Bad counts, and first of one while he is barred.
TEST_F(OperatorsTest, TakeTheRankOfWhoIsBarred) {
    TestPlayer good(game, "Good", "Crusader", 5, 9001);
    TestPlayer bad(game, "Bad", "Crusader", 30, 9002);
    for (const TestPlayer* const each : {&bad, &good})
        arenaRanking.of(game.server)
            .set(TimeUtil::getGameWeek(), each->team->Id(), 1000 + each->team->level());
    // Returns how many ranks the list shows and which place Good has in it. The six seconds before
    // the question belong to it: a list asked for directly after a write could still be the one
    // from before.
    const auto placesIn = [&](RankType type) {
        TestEngine::wait(6);
        Rank_GetInfo ask;
        ask.rankType = type;
        const auto reply = good.ask(ask);
        return std::pair(reply.topRanks.size(), reply.myRanking);
    };
    for (const RankType type : {RankType::Level, RankType::Arena})
        EXPECT_EQ(placesIn(type), std::pair(std::size_t{2}, 2u));
    bad.there().goTo("DuelRing", {}, 1);
    bad.ask(EnterBattleState()); // he loses this duel as he has to go, and has no rank by that
    write(R"({"barred": [{"name": "Bad"}]})");
    for (const RankType type : {RankType::Level, RankType::Arena})
        EXPECT_EQ(placesIn(type), std::pair(std::size_t{1}, 1u));
    EXPECT_FALSE(Rankings::find(game.server, RankType::Level, bad.team->Id()));
    // Two ways to free him: the name becomes another one, or the time of the bar lies in the past.
    // Either must give back the ranks he had, so Good is second of two again. He is barred anew
    // after each, so that the next round starts from the same state.
    for (const char* const freed : {R"("Bat")", R"("Bad", "until": "2020-01-01")"}) { // a slip of the pen
        write(R"({"barred": [{"name": )" + std::string(freed) + "}]}");
        for (const RankType type : {RankType::Level, RankType::Arena})
            EXPECT_EQ(placesIn(type), std::pair(std::size_t{2}, 2u)) << freed;
        write(R"({"barred": [{"name": "Bad"}]})");
        EXPECT_EQ(placesIn(RankType::Arena), std::pair(std::size_t{1}, 1u));
    }
    // His time is over, he earns another rank, and is barred once more.
    arenaRanking.of(game.server).set(TimeUtil::getGameWeek(), bad.team->Id(), 900);
    write(R"({"barred": [{"name": "Bad"}, {"name": "Nobody"}]})");
    write("{}");
    EXPECT_EQ(placesIn(RankType::Arena), std::pair(std::size_t{2}, 1u));
}

// A silenced player has no other way to be read either, such as another name.
TEST_F(OperatorsTest, SilenceWhateverOthersRead) {
    TestPlayer good(game, "Good", "Crusader", 30, 9001), loud(game, "Loud", "Crusader", 30, 9003);
    // With gold and a pet he has what several of these requests need. The letter and the new name
    // go through as soon as the silence ends, which shows that it was the silence that stopped
    // them and not a lack of something.
    loud.theirs().team.gold = 10'000;
    loud.bringPet("Owl");
    Mail_SendMsg letter;
    letter.receiverName = "Good";
    letter.title = letter.msg = "Hello";
    auto match = openMatch();
    match.title = "Hello";
    GuildCreate guild;
    guild.name = "Hello";
    guild.mark = 1;
    const auto name = buyOne("NewName", "Hello");
    ChangePetName pet;
    pet.petId = 501;
    pet.nameToChange = "Hello";
    RegisterLicense card;
    card.photoUid = 1;
    DeleteTeam end; // nor does he lose the name that is on the list
    end.teamId = loud.team->Id();
    write(R"({"silenced": [{"name": "Loud"}]})");
    // Eight requests, eight times the same answer. A new request by which a player can show text
    // or a picture to others belongs in this list, and the number in the expected vector grows
    // with it.
    EXPECT_EQ(
        (std::vector{loud.refused(letter), loud.refused(match), loud.refused(guild), loud.refused(name),
                     loud.refused(pet), loud.refused(end), loud.refused(card), loud.refused(SetPhoto())}),
        std::vector<std::string>(8, "chatlock.1.0"));
    write("{}");
    EXPECT_EQ(loud.refused(letter), "");
    EXPECT_EQ(loud.refused(name), "");
}

// A player may delete his character as soon as it has been rude.
TEST_F(OperatorsTest, SilenceAlsoByTheNameOfADeletedCharacter) {
    TestHero player(game, "Hunter", "Crusader", 30, 9001);
    CreateTeam other;
    other.raceType = RaceType("Crusader");
    other.teamname = "Loud";
    player.ask(other);
    // Marks Loud as deleted by hand, as if the player had asked for it before the operators wrote
    // the name down. From then on only Hunter is left to talk with, on the same account.
    player.there().account->teams.back()->team.deletedTime = TimeUtil::GetCurrentUSec();
    write(R"({"silenced": [{"name": "Loud"}]})");
    skipDays(8); // others are gone by then
    // Eight days would be enough for a deleted character to vanish, but both are still listed. The
    // name is the only link from the order to the account, so the character has to stay as long as
    // the order does. With "{}" it goes, and one is left.
    EXPECT_EQ(player.ask(GetTeamList()).teamlist->size(), 2u);
    // Hunter speaks, though the order names Loud: the silence holds for the whole account, not for
    // one character.
    EXPECT_EQ(say(player), "chatlock.1.0");
    write("{}");
    EXPECT_EQ(player.ask(GetTeamList()).teamlist->size(), 1u);
}

TEST_F(OperatorsTest, WriteLettersWithGifts) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001), other(game, "Baker", "Crusader", 1, 9002);
    // A letter without "to" goes to everybody who is there; the other one has "to" and reaches
    // Baker alone, in whatever case his name is written. Hence one letter for Hunter and two for
    // Baker.
    const std::string sorry = R"({"number": 1, "title": "Sorry", "gifts": [{"thing": "Gold", "count": 500},
                                  {"thing": "HerbTea", "count": 3}, {"thing": "FineSword_A +12 tier 2 slots 3 options 0/11"},
                                  {"thing": "Owl"}]})";
    const std::string toBaker = R"({"number": 2, "to": "baker", "title": "Well done; go on"})";
    write(R"({"letters": [)" + sorry + "," + toBaker + "]}");
    EXPECT_EQ(lettersOf(player), 1);
    EXPECT_EQ(lettersOf(other), 2);
    // A semicolon in the title arrives as U+037E, the Greek question mark, which is drawn alike.
    // Whoever compares titles has to expect the changed sign, as this line does.
    EXPECT_EQ(mailboxes.of(other.there()).mails->back()->title, "Well done\u037E go on") << "looks the same";
    const int64_t gold = player.theirs().team.gold;
    const auto isIt = [](const auto& mail) { return mail->title == "Sorry"; };
    Mail_ReceiveReward open;
    // Finds the letter by its title, as its Id is given by the server and not by the number in the
    // file. One request for it takes out all four gifts, which are checked one by one below.
    open.mailUids.edit() = {(*std::ranges::find_if(*mailboxes.of(player.there()).mails, isIt))->Id};
    EXPECT_EQ(player.refused(open), "");
    EXPECT_EQ(player.theirs().team.gold, gold + 500);
    EXPECT_EQ(player.theirs().inventory.countMaterial(itemNumber("HerbTea")), 3);
    // Options are listed slot by slot: "0/11" leaves the first empty and puts 11 into option1. The
    // sword must have each property of the order at once, or the search finds none.
    const auto isSword = [](const ItemSchema& item) {
        return item.type == itemNumber("FineSword_A") && item.strengthen == 12 && item.tier == 2 &&
               item.getOptionSlotCount() == 3 && item.option1 == 11;
    };
    EXPECT_EQ(player.theirs().inventory.FindAllItems(isSword, false).size(), 1u);
    EXPECT_EQ(player.theirs().petList.size(), 1u);

    // The letter is taken out of the file and put back. Its number is still remembered, so nobody
    // gets it a second time, and the log says since when it has been there.
    write("{}");
    const LogCapture old;
    write(R"({"letters": [)" + sorry + "]}");
    EXPECT_THAT(old.lines(),
                testing::Contains(testing::HasSubstr("Letter 1 is there since 2026-01-01 12:0")));
    skipSeconds(60);
    const TestPlayer late(game, "Late", "Crusader", 1, 9003);
    TestEngine::frames(3);
    // Hunter had one letter and has opened it, after which it no longer lies in his box. Zero
    // therefore means that no second one has come.
    EXPECT_EQ(lettersOf(player), 0) << "once";
    EXPECT_EQ(lettersOf(late), 0) << "else each new account would have the gifts";

    // Each of the following files has one mistake: a misspelt thing, no number, a strength for a
    // material, a tier without its value, an option that does not exist, something that cannot be
    // given, too many pets, a text too long. None may send a letter, not even a part of one. As
    // none is sent, number 3 can be used again each time.
    const LogCapture log(Logger::levelError);
    write(R"({"letters": [{"number": 3, "gifts": [{"thing": "HerbTee"}]}]})");
    write(R"({"letters": [{"title": "Hello"}]})");
    write(R"({"letters": [{"number": 3, "gifts": [{"thing": "HerbTea +3"}]}]})");
    write(R"({"letters": [{"number": 3, "gifts": [{"thing": "FineSword_A tier"}]}]})");
    write(R"({"letters": [{"number": 3, "gifts": [{"thing": "FineSword_A options 987"}]}]})");
    write(R"({"letters": [{"number": 3, "gifts": [{"thing": "Exp", "count": 500}]}]})");
    write(R"({"letters": [{"number": 3, "gifts": [{"thing": "Owl", "count": 31}]}]})");
    write(R"({"letters": [{"number": 3, "text": ")" + std::string(70'000, 'a') + R"("}]})");
    EXPECT_EQ(lettersOf(player), 0) << "his whole mailbox would not open";
    EXPECT_THAT(log.lines(), testing::IsSupersetOf({testing::HasSubstr("No thing is called \"HerbTee\""),
                                                    testing::HasSubstr("\"Hello\" needs a number"),
                                                    testing::HasSubstr("No thing is called \"HerbTea +3\""),
                                                    testing::HasSubstr("\"FineSword_A tier\""),
                                                    testing::HasSubstr("\"FineSword_A options 987\""),
                                                    testing::HasSubstr("No thing is called \"Exp\""),
                                                    testing::HasSubstr("Nobody can have 31 of \"Owl\""),
                                                    testing::HasSubstr("It has 70000 bytes")}));
}

// Else who has begun then has none for as long, and each new account has those of then.
TEST_F(OperatorsTest, WriteToTheSameOnceTheClockIsRight) {
    // The server's clock is a day ahead when the account is made and letter 1 is sent. After the
    // step back both lie in the future, which a plain comparison of times would get wrong.
    skipDays(1);
    const TestPlayer early(game, "Early", "Crusader", 1, 9001);
    write(R"({"letters": [{"number": 1, "title": "Hello"}]})");
    skipDays(-1);
    write(R"({"letters": [{"number": 1, "title": "Hello"}, {"number": 2, "title": "Sorry"}]})");
    // One of each: letter 1 is not sent again after the clock was set back, and letter 2 reaches
    // the account although that seems to begin only tomorrow.
    EXPECT_EQ(lettersOf(early), 2);
    // A minute between the letters and the next account makes clear which came first. The newcomer
    // must have neither, not even letter 1, which was first dated a day later than he is.
    skipSeconds(60);
    const TestPlayer late(game, "Late", "Crusader", 1, 9002);
    TestEngine::frames(3);
    EXPECT_EQ(lettersOf(late), 0);
}

// Somebody has forgotten a zero, and mends it when most players have had the letter.
TEST_F(OperatorsTest, HearThatAChangedLetterDoesNotComeAgain) {
    const TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    // The text stops right before the count, so the writes below differ in nothing but that
    // number.
    const std::string letter = R"({"letters": [{"number": 1, "gifts": [{"thing": "Gold", "count": )";
    write(letter + "500}]}]}");
    const LogCapture log;
    // The same letter saved again is nothing to report; otherwise each save of the file would
    // repeat a line for every old letter. Only when the count goes from 500 to 5000 does the log
    // say that the letter is already there.
    write(letter + "500}]}]}");
    EXPECT_THAT(log.lines(), testing::Not(testing::Contains(testing::HasSubstr("Letter 1"))));
    write(letter + "5000}]}]}");
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("Letter 1 is there since")));
}

TEST_F(OperatorsTest, ReadWhatTheyHaveMisspelt) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    const LogCapture log(Logger::levelWarning);
    // Three unknown words and one that occurs twice: "Barred" and "barred" count as the same key,
    // since case does not matter. They are gathered into one warning, and the unknown name makes a
    // second. ElementsAre allows no further line and no other order.
    write(R"({"bared": [], "notices": [{"text": "Now", "everyMinute": 1}], "Barred": [],
              "barred": [{"name": "Huntre"}],
              "silenced": [{"name": "hunter", "until": "2126-02-01 12:00"}],
              "letters": [{"number": 1, "name": "Baker", "gifts": [{"thing": "Gold", "count": 5000}]}]})");
    EXPECT_THAT(log.lines(), testing::ElementsAre(
                                 testing::EndsWith(": \"bared\" \"everyMinute\" \"name\" \"barred\" twice"),
                                 testing::HasSubstr("Huntre, whom nobody plays")));
    EXPECT_NE(say(player), "") << "the rest counts";
    // The file says "name" where "to" belongs. A letter with a word that is not understood is held
    // back, since without that word it would be for everybody, and gold once sent is hard to get
    // back.
    EXPECT_EQ(lettersOf(player), 0) << "it is for Baker alone";
    write(R"({"letters": [{"number": 1, "to": "Bakre"}, {"number": 2}], "silenced": [{"name": "Hunter"}]})");
    EXPECT_THAT(log.lines().back(), testing::HasSubstr("Bakre, whom nobody plays"));
    write(R"({"barred": [{"name": "Hunter", "until": "02.03.2027 12:00"}]})");
    EXPECT_THAT(log.lines().back(), testing::HasSubstr("no time such as")) << "which month is it?";
    // The comma after the notices' only entry and the closing bracket are missing. The position
    // counts from 1: the 30th character is the quotation mark that opens "barred", where the
    // reader no longer finds what it expects.
    write(R"({"notices": [{"text": "Now"} "barred": []})");
    EXPECT_THAT(log.lines().back(),
                testing::EndsWith("stays in force: Unexpected character. Line 1, position 30."));
    // The last two files say nothing of a silence and could not be used. He is still silenced by
    // the last one that could, which named Hunter without an end.
    EXPECT_NE(say(player), "");
}

// Otherwise barred players come in with all others who wait for a restart.
TEST(OperatorsFile, CountsFromTheFirstFrameOn) {
    // The fixture does not fit here, because its game starts before there are any orders. Each
    // case needs the file in its folder first and then a game of its own.
    TestEngine engine;
    const LogCapture log;
    // A file that cannot be read at the start closes the server to all, since there are no earlier
    // orders to fall back on. The third case lacks its last brackets and does so. A byte order
    // mark does no harm, and a letter with an unknown gift is left out without closing anything.
    const std::pair<const char*, bool> cases[] = {
        {R"({"closedTo": "all"})", true},
        {"\xEF\xBB\xBF{\"closedTo\": \"all\"}", true},
        {R"({"barred": [{"name": "Trickster"})", true},
        {R"({"letters": [{"number": 1, "gifts": [{"thing": "SoldOut"}]}]})", false}, // since the last tables
    };
    for (const auto& [orders, isClosed] : cases) {
        const TempFolder folder;
        folder.write("operators.json", orders);
        TestGame game(folder.path);
        Account& account = *game.server.accounts.get(5);
        // One frame, and no longer wait as in the fixture. The orders have to be in force before
        // the first player could be let in.
        TestEngine::frames(1);
        EXPECT_EQ(Operators::keepOut(game.server, account), isClosed) << orders;
    }
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("nobody comes in until it is mended")));
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("letter 1 is left out")));
}

TEST_F(OperatorsTest, ReadWhatIsInForce) {
    const TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    const LogCapture log;
    // The summary counts what has an effect now. Ann counts as barred though nobody has that name,
    // while Bob's time ended before the test's clock begins, so the log says one and not two.
    write(R"({"closedTo": "newcomers", "notices": [{"text": "Now"}],
              "barred": [{"name": "Ann"}, {"name": "Bob", "until": "2025-12-31 12:00"}]})");
    EXPECT_THAT(log.lines(),
                testing::Contains(testing::EndsWith(
                    "in force: closed to newcomers, notices: 1, letters: 0, barred: 1, silenced: 0")));
}

// Players would read strange signs, and have each letter once. Who is barred stays so.
TEST_F(OperatorsTest, SendNothingInAnotherEncoding) {
    const TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    const LogCapture log;
    // The two bytes of the title are not valid UTF-8. What players would read is dropped, notices
    // and letters alike, but the server is still closed to newcomers, because that order does not
    // depend on the encoding.
    write("{\"closedTo\": \"newcomers\", \"letters\": [{\"number\": 1, \"title\": \"\xB0\xA1\"}]}");
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("not in UTF-8")));
    EXPECT_THAT(log.lines(),
                testing::Contains(testing::HasSubstr("closed to newcomers, notices: 0, letters: 0")));

    write("{\"barred\": [{\"name\": \"가\"}]}");
    // Replaces the name in UTF-8 by the same one in two other bytes. The check below must still
    // find it, or a file saved by another editor would let everybody on its list come back.
    write("{\"barred\": [{\"name\": \"\xB0\xA1\"}], \"closedTo\": \"\"}"); // the same name
    EXPECT_TRUE(Operators::bansName(game.server, "가"));
}

TEST_F(OperatorsTest, WriteToOneEvenWhenOthersTakeHisName) {
    const TestPlayer player(game, "Hunter", "Crusader", 1, 9001), other(game, "Baker", "Crusader", 1, 9002);
    write(R"({"letters": [{"number": 1, "to": "Hunter", "title": "Sorry", "gifts": [{"thing": "Owl"}]}]})");
    // Both names change after the letter was sent, directly in the records. Three frames give the
    // server the chance to deliver once more. The letter is bound to the character who had the
    // name at the time, not to the name.
    player.theirs().team.teamName = "Saint";
    other.theirs().team.teamName = "Hunter";
    TestEngine::frames(3);
    const auto count = [](const TestPlayer& each) {
        return std::ranges::count(*mailboxes.of(each.there()).mails, "Sorry", &MailSchema::title);
    };
    EXPECT_EQ(count(player), 1);
    EXPECT_EQ(count(other), 0);
}

// Events give back what somebody has thrown away. He would have it twice.
TEST_F(OperatorsTest, SendBackWhatNoEventGivesBackThen) {
    const TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    const auto sword = makeItem("FineSword_A", 77);
    // One sword object is kept three times, with strengths 0, 12 and 12. The checks below only
    // hold when each entry has its own values and does not follow the later changes.
    for (const uint8_t strengthen : {0, 12, 12}) {
        sword->strengthen = strengthen;
        LostThings::keep(player.there(), *sword);
    }
    const auto& lost = lostThings.of(player.there()).items;
    write(R"({"letters": [{"number": 1, "gifts": [{"thing": "FineSword_A"}]}]})");
    EXPECT_EQ(lost.size(), 3u) << "a gift for all";
    // A letter to one player gives a lost thing back, so one entry that matches it has to go, or
    // an event would give it again. Of 0, 12 and 12 one 12 is taken: 0 + 12 remain and the sum is
    // 12. If both or the wrong one went, size or sum would differ.
    write(R"({"letters": [{"number": 2, "to": "Hunter", "gifts": [{"thing": "FineSword_A +12"}]}]})");
    ASSERT_EQ(lost.size(), 2u);
    EXPECT_EQ(lost[0]->strengthen + lost[1]->strengthen, 12);
}

// Else a player could lose what is bound or rented, and have it to sell and for ever.
TEST_F(OperatorsTest, SendBackABoundThingBoundAndARentedOneForItsTime) {
    const auto made = makeItem("FineSword_A", 77);
    ItemSchema& sword = *made;
    sword.SetFlag(ItemFlag::Belong);
    // Two and a half days are left. The name rounds up to whole days and says 3, so the player
    // does not lose time when the thing is sent back.
    sword.periodEndTime = TimeUtil::GetCurrentUSec() + 5 * TimeUtil::Const_SecPerDay / 2;
    const std::string name = LoggedItems::nameOf(sword);
    EXPECT_EQ(name, "FineSword_A bound days 3");
    // What the log writes about a thing can be copied into a letter as it is. Reading has to
    // understand each word that nameOf writes, so the two must be changed together.
    const auto sent = LoggedItems::read(name);
    ASSERT_TRUE(sent);
    EXPECT_TRUE(sent->isevent && sent->period == 3);
}

// Otherwise a newcomer would be kept out in the place of a barred player.
TEST_F(OperatorsTest, NobodyTakesTheNameOfWhoIsBarred) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    write(
        R"({"barred": [{"name": "Trickster"}], "silenced": [{"name": "Late", "until": "2025-12-31 12:00"}]})");
    CreateTeam create;
    create.raceType = RaceType("Crusader");
    // The barred name is taken for newcomers in any case of letters. Late was silenced only until
    // a day before the test's clock begins, so that name is free again.
    for (const auto& [name, error] :
         {std::pair("trickster", CreateTeam::Error::TeamNameExist), {"Late", CreateTeam::Error::None}}) {
        create.teamname = name;
        EXPECT_EQ(player.ask(create).error, error) << name;
    }
    // The other way to a name is to buy one. The answer is the same as for a name that somebody
    // has.
    EXPECT_EQ(takeName(player, "Trickster"), BuyItemResultType::NameDuplicated);
}

// He has taken another name before they read of his deeds. What they say of the old one has no effect.
TEST_F(OperatorsTest, HearWhoHasAnotherNameNow) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    ASSERT_EQ(takeName(player, "Saint"), BuyItemResultType::Ok);
    const LogCapture log(Logger::levelWarning);
    // The old name is written down after he has become Saint. The warning says who he is now, so
    // that the operators can name him rightly; it is the only one.
    write(R"({"barred": [{"name": "hunter"}]})");
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("hunter, who is called Saint now")));
}

// Who was there, what went wrong for him, and where his things are.
TEST_F(OperatorsTest, FindInTheLogWhatHasHappened) {
    // Has to come before the player, or the line about his arrival would be missed. The steps
    // below are done on one character, and the expected lines stand together at the end, as each
    // line needs the name he has at that time.
    const LogCapture log;
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    const auto sword = makeItem("FineSword_A", 77);
    sword->strengthen = 12;
    sword->tier = 2;
    sword->optionSlotGrade = 2;
    sword->option1 = 11;
    player.theirs().inventory.addItem(sword);
    player.theirs().team.gold = 10'000;
    player.theirs().team.level = 5;
    WarehouseItem move;
    move.item_id = 77;
    // Calls the warehouse with action 0 and then 1, so the sword leaves the bag and comes back.
    // The log line "now has" is for its return and must describe the sword in full.
    for (move.actionType = 0; move.actionType < 2; ++move.actionType) player.ask(move);
    player.theirs().inventory.addItem(makeItem("WornSword_C", 76));
    player.theirs().inventory.addMaterial(itemNumber("StrengthenStone_Weapon_01"), 1);
    StrengthenItem blow;
    blow.itemId = 76;
    blow.stone = itemType("StrengthenStone_Weapon_01");
    player.ask(blow);
    const int32_t pelt = itemNumber("WolfPelt");
    player.theirs().inventory.addMaterial(pelt, 30);
    SellItems sale;
    // The sword and 20 of 30 pelts go in one sale. The log puts them into one line, and the number
    // is what was sold and not what is left.
    sale.items.edit() = {77};
    sale.mats = {std::make_shared<MaterialSchema>(player.theirs().Id(), pelt, 20)};
    player.ask(sale);
    const auto ring = makeItem("CopperRing", 78);
    ring->expiredTick = 1; // it has waited too long for room in his bag
    player.theirs().tempInventory.add(ring);
    player.ask(TempItemExpired());
    CreateTeam heir;
    heir.teamname = "Heir";
    heir.raceType = RaceType("Crusader");
    WarehouseSendItem parcel;
    parcel.charNid = player.ask(heir).teamlist->back()->teamId;
    parcel.itemId = 79;
    player.theirs().warehouse.addItem(makeItem("FineSword_A", 79));
    player.theirs().inventory.addMaterial(itemNumber("WrappingPaper"), 1);
    player.ask(parcel);
    DeleteTeam end;
    end.teamId = parcel.charNid;
    game.server.accounts.character(end.teamId)->team.level = 10;
    player.ask(end);
    // The name is bought last on purpose. The line for the purchase still says Hunter, but the
    // gold is booked after the change and its line says Saint, like all that follow.
    BuyItem stones, name;
    stones.storeId = "Topazes";
    name.storeId = "NewName";
    name.nameToChange = "Saint";
    stones.amount = name.amount = 1;
    player.ask(stones);
    player.ask(name);
    ChangePet request;
    request.petId = 7;
    player.refused(request);
    player.refused(GoToSelectChr());
    using testing::HasSubstr;
    // Other lines may stand between these, and their order is not checked. Each text is only a
    // part of its line.
    EXPECT_THAT(
        log.lines(),
        testing::IsSupersetOf(
            {HasSubstr("Hunter has come, a character of account 1. Players now: 1"),
             HasSubstr("Hunter now has FineSword_A +12 tier 2 slots 3 options 0/11, by WarehouseItem"),
             HasSubstr("options 0/11, 20 WolfPelt, by SellItems"),
             HasSubstr("Hunter no longer has CopperRing, by TempItemExpired"),
             HasSubstr("Hunter has sent FineSword_A from the warehouse to Heir"),
             HasSubstr("account 1 has deleted Heir"), HasSubstr("Hunter has bought 1 NewName"),
             HasSubstr("Hunter is called Saint from now on"),
             HasSubstr("Saint no longer has 3000 Gold, by BuyItem"),
             HasSubstr("Saint is refused ChangePet: pet.notfound"),
             HasSubstr("Saint has left, level 5 with ")}));
}

// Somebody asks for something and is cut off at once, as whoever talks nonsense is.
TEST_F(OperatorsTest, HaveALogThatNobodyEnds) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    player.ask(GetNoticeList());
    // An Auth without a session lies behind the player's question, like one whose sender is gone.
    // Telling of it must neither end the server nor leave it in the queue, and the question before
    // it is still told.
    game.server.wire.received.push_back(std::make_shared<Auth>());
    const LogCapture log;
    ServerLog::tellRequests(game.server);
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("Hunter: GetNoticeList")));
    EXPECT_TRUE(game.server.wire.received.empty());
}

// A program asks without end, and the log still tells of all others.
TEST_F(OperatorsTest, HaveALogThatNobodyFills) {
    TestPlayer flood(game, "Flood", "Crusader", 1, 9001), player(game, "Hunter", "Crusader", 1, 9002);
    const LogCapture others;
    Logger::Add(std::make_shared<ServerLog>());
    testing::internal::CaptureStdout();
    ChangePet request;
    request.petId = 7;
    request.session = &flood.there().connection;
    // Goes straight to the server's side and not through the client, so a thousand refusals come
    // within a moment. Each would be a line of the log if there were no limit per client.
    for (int i = 0; i < 1000; ++i) game.server.wire.host(request);
    request.session = &player.there().connection;
    game.server.wire.host(request);
    testing::internal::CaptureStderr();
    // These lines belong to no client and have a limit too. An error is exempt from it and goes to
    // the other stream, where it is looked for.
    for (int i = 0; i < 3000; ++i) Logger::Warning("A stranger talks nonsense");
    Logger::Error("The disk is full");
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("The disk is full"));
    const std::string log = testing::internal::GetCapturedStdout();
    // More than 4000 messages end up in fewer than 250 lines. The bound has room for two minutes'
    // share, as the count starts anew with each minute.
    EXPECT_LT(std::ranges::count(log, '\n'), 250) << "a minute may end meanwhile";
    EXPECT_THAT(log, testing::HasSubstr("Hunter is refused ChangePet"));
}

// A program may fill the log as hundreds of strangers.
TEST_F(OperatorsTest, HaveALogThatStillTellsOfWhoHasPlayed) {
    const TestPlayer player(game, "Hunter", "Crusader", 20, 9001);
    const LogCapture others;
    ServerLog::tellRequests(game.server);
    Logger::Add(std::make_shared<ServerLog>());
    testing::internal::CaptureStdout();
    for (int minute = 0; minute < 2; ++minute) { // one may end meanwhile
        // Each line has another session number, so no single client reaches his own limit; it is
        // the number of clients that is used up. Who has played must have a place apart from these
        // strangers.
        for (uint32_t i = 0; i < ServerLog::mostOfClients; ++i) Logger::Info("Who are you?", 100'000 + i);
    }
    Logger::Info("Hunter has lost his sword", player.there().connection.sessionIdx());
    EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::HasSubstr("Hunter has lost his sword"));
}

// A player may come again and again.
TEST_F(OperatorsTest, HaveALogThatNobodyFillsByHimself) {
    const LogCapture others;
    Logger::Add(std::make_shared<ServerLog>());
    testing::internal::CaptureStdout();
    for (int times = 0; times < 5; ++times) {
        // Made within the loop, so he leaves at the end of each round and comes back with a new
        // connection. The limit has to follow the player, or each return would give him a full
        // share again.
        const TestPlayer flood(game, "Flood", "Crusader", 20, 9001);
        ServerLog::tellRequests(game.server);
        for (int i = 0; i < ServerLog::mostOfClient; ++i)
            Logger::Info("Who are you?", flood.there().connection.sessionIdx());
    }
    const std::string log = testing::internal::GetCapturedStdout();
    // Counts question marks and not lines, because his coming and going is logged as well. Each
    // flood line has exactly one.
    EXPECT_LE(std::ranges::count(log, '?'), 2 * ServerLog::mostOfClient) << "a minute may end meanwhile";
}

// He asks for much in that minute, as whoever strengthens one thing after the other.
TEST_F(OperatorsTest, HaveALogThatTellsOfEachLoss) {
    const TestPlayer player(game, "Hunter", "Crusader", 20, 9001);
    player.theirs().inventory.addItem(makeItem("FineSword_A", 77));
    const LogCapture others;
    Logger::Add(std::make_shared<ServerLog>());
    testing::internal::CaptureStdout();
    SellItems sale;
    sale.session = &player.there().connection;
    // Uses up his share with requests that sell nothing. The one sale after them does cost him the
    // sword, and its line must appear although the limit is reached: losses are what players ask
    // about later.
    for (int i = 0; i < ServerLog::mostOfClient; ++i)
        game.server.wire.received.push_back(std::make_shared<SellItems>(sale));
    ServerLog::tellRequests(game.server);
    sale.items.edit() = {77};
    game.server.wire.host(sale);
    EXPECT_THAT(testing::internal::GetCapturedStdout(),
                testing::HasSubstr("Hunter no longer has FineSword_A, by SellItems"));
}

// Hundreds of programs report somebody every ten seconds, as long as a report may be.
TEST_F(OperatorsTest, HaveALogThatNobodyFillsWithLongLines) {
    const LogCapture others;
    Logger::Add(std::make_shared<ServerLog>());
    testing::internal::CaptureStdout();
    // As many clients as have a place write one line of 2000 characters each, so neither limit on
    // the number of lines helps. The size of the whole must be bounded too.
    for (uint32_t i = 0; i < ServerLog::mostOfClients; ++i) Logger::Info(std::string(2000, 'x'), 100'000 + i);
    EXPECT_LT(testing::internal::GetCapturedStdout().size(), 4'000'000u) << "a minute may end meanwhile";
}

TEST_F(OperatorsTest, NameGameMasters) {
    TestPlayer ann(game, "Ann", "Crusader", 1, 9001), bob(game, "Bob", "Crusader", 1, 9002);
    // Puts any name together with Ann's account number. A master needs both to fit: "Ann" makes
    // her one, while "Bob" with her number makes neither of them one.
    const auto name = [&](const std::string& who) {
        write(R"({"closedTo": "all", "masters": [{"name": ")" + who + R"(", "account": )" +
              toText(ann.there().account->id) + "}]}");
    };
    name("Ann");
    EXPECT_TRUE(mayCheat(ann.there()));
    EXPECT_FALSE(mayCheat(bob.there()));
    // The same file closes the server to all. Masters still come in, so they can look at it before
    // the players do.
    EXPECT_EQ(ann.refused(SelectGameServer()), "");
    EXPECT_EQ(bob.refused(SelectGameServer()), "signin.closed");
    const LogCapture log;
    // No reply is awaited for these reports, so the frames below give them time to arrive. Ann may
    // use the console and is not mentioned; Bob may not and is.
    for (const TestPlayer* const each : {&ann, &bob})
        NetMsgExtension::Request(GMConsoleUseReport(), each->client);
    TestEngine::frames(10);
    using testing::HasSubstr;
    EXPECT_THAT(log.lines(), testing::Contains(HasSubstr("Bob has opened the console")));
    EXPECT_THAT(log.lines(), testing::Not(testing::Contains(HasSubstr("Ann has opened"))));
    name("Bob");
    EXPECT_FALSE(mayCheat(ann.there()) || mayCheat(bob.there())) << "the account is another one's";
}

TEST_F(OperatorsTest, CloseTheServer) {
    TestPlayer player(game, "Hunter", "Crusader", 1, 9001);
    // Newcomers are kept from making a character, but who has one still gets in. With "all" he
    // does not either.
    write(R"({"closedTo": "newcomers"})");
    EXPECT_EQ(player.refused(CreateTeam()), "signin.nonewcharacters");
    EXPECT_EQ(player.refused(SelectGameServer()), "");
    write(R"({"closedTo": "all"})");
    EXPECT_EQ(player.refused(SelectGameServer()), "signin.closed");
    const LogCapture log;
    write(R"({"closedTo": "nobody"})");
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("\"nobody\"")));
    EXPECT_EQ(player.refused(SelectGameServer()), "signin.closed") << "what it said before stays in force";
}

// These players wait for a place on a full server, or have just got one.
TEST_F(OperatorsTest, KeepOutWhoWasAlreadyOnHisWay) {
    TestPlayer waiting(game, "Hunter", "Crusader", 1, 9001), barred(game, "Trickster", "Crusader", 1, 9002);
    // Read while he is still connected. Once he is barred his account is reached by this number
    // alone.
    const uint64_t barredAccount = barred.there().account->id;
    // Without room the request gets a place in the queue, here the first, and no way in. The
    // closing comes while he waits, and only then is there room: his turn must end with the
    // refusal and not with a place.
    game.server.queue.room = 0;
    const Heard<SelectGameServer::Result> places(waiting.client);
    EXPECT_EQ(waiting.ask(SelectGameServer()).waitingOrder, 1);
    write(R"({"closedTo": "all"})");
    game.server.queue.room = 10;
    EXPECT_TRUE(TestPlayer::soon([&] { return places.all.back().error == "signin.closed"; }));

    write(R"({"barred": [{"name": "Trickster"}]})");
    // Acts as if he had already been given a place and a code, 5, for the last step. This file no
    // longer closes the server, so the refusal can only come from his being barred. The request
    // goes over the other player's connection, as it names the account itself.
    game.server.accounts.get(barredAccount)->expect(5);
    AuthToGameServer arrives;
    arrives.userNid = barredAccount;
    arrives.otp = 5;
    EXPECT_EQ(waiting.ask(arrives).errmsg, "signin.barred");
}

} // namespace
} // namespace game
