/*
 * Events are written as JSON into a temporary folder, read back as the server's live events, and
 * judged by what the log says, on which days they run and what reaches a player's mailbox. Tests
 * with files of their own write them below LiveEvents/, add the folder as "cab_table", and then
 * ask for LiveEvents::all or let a player in. Days pass by skipDays, and a running server acts on
 * them in the frames that follow. An event is known by the number in its file, so one test changes
 * the file behind a number and looks at what is still paid.
 */
#include <gmock/gmock.h>

#include "core/text/NumberText.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "messages/events/EventRewards.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailSchema.h"
#include "server/GameServer.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/EventFile.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

// Each file is named by a letter, so that a line of the log can be tied to its slip. A is right
// and shows that a good file stays unmentioned.
TEST(EventFiles, SayWhatIsWrongWithThem) {
    const SampleData data;
    GameServer server(0, "");
    const TempFolder folder;
    // The brace and the key of the number are added here, so the rest begins with the number
    // itself and leaves out the last brace. "5,,", for example, becomes {"number": 5,,}, which is
    // no JSON.
    const auto write = [&](const std::string& name, const std::string& rest) {
        folder.write("LiveEvents/" + name + ".json", R"({"number": )" + rest + "}");
    };
    write("A",
          R"(1, "type": "Achievement", "rewards": [{"a_day": "1", "a_type": "KillMonster", "a_target": "Wolf",
                  "a_condition": "3", "type": "material", "id": "HerbTea", "count": "2"}])");
    // B has the number of A, and N that of O. A is kept before B, but O before N, so the order of
    // the names alone does not decide which one stays.
    write("B", R"(1, "type": "Attendance_7", "checkValue": 7)");
    write("C", R"(2, "type": "Achievement", "dais": 7)");
    // Two slips in one reward: there is no Wolff, and the step lacks its a_condition. Both are
    // expected in the same line of the log.
    write("D", R"(3, "rewards": [{"a_type": "KillMonster", "a_target": "Wolff"}])");
    write("E", R"(4, "rewards": [{"type": "material", "id": "HerbTee"}])");
    write("F", "5,,");
    write("G", R"(6, "title": "<en>Only for some")");
    // One step stands here and the loop adds 28, for i from 1 to 28. That makes 29, one more than
    // can count.
    std::string steps = R"({"a_type": "KillMonsterAny", "a_condition": "1"})";
    for (int i = 1; i < 29; ++i) steps += R"(, {"a_type": "KillMonsterAny", "a_condition": "1"})";
    write("H", R"(7, "type": "Achievement", "rewards": [)" + steps + "]");
    write("I", R"(8, "from": "30.10.2026")");
    write("J", R"(9, "rewards": [{"a_condition": "5 wolves"}])"); // all others would be missing, too
    write("K", R"(10, "from": "2026-10-30", "until": "2026-10-03")");
    write("L", R"(11, "type": "Attendance_7", "endHour": 25)");
    // Four of these six rewards are reported: the misspelt type, the material without a count, the
    // material given as an item, and Exp as a point. The pet needs no count, and Gold is a point
    // that can be given.
    write("M",
          R"(12, "rewards": [{"type": "matrial", "id": "HerbTea", "count": "2"}, {"type": "pet", "id": "Owl"},
                  {"type": "material", "id": "HerbTea"}, {"type": "item", "id": "HerbTea", "count": "1"},
                  {"type": "point", "id": "Gold", "count": "1"}, {"type": "point", "id": "Exp", "count": "1"}])");
    // This is no raw string, since the escapes have to become bytes. The byte C0 occurs nowhere in
    // UTF-8, so the file cannot pass as text.
    write("K2", "14, \"type\": \"Hottime\", \"title\": \"<en>Fair<ko>\xC0\xE5\"");
    write("N", R"(13, "type": "Hottime", "from": "2020-01-01")");
    write("O", R"(13, "type": "Hottime")");
    // Nothing is wrong with this one, but its days are over. The log tells so with its hours,
    // where the missing first hour counts as 0.
    write("P", R"(15, "type": "Hottime", "title": "<en>Fair<ko>장", "until": "2020-01-02", "endHour": 9)");
    write("Q", R"(16, "type": "Achievement", "rewards": [{"a_type": "KillMonsterAny", "a_condition": "1",
                  "type": "point", "id": "Gold", "count": "1"}])");
    write(
        "R",
        R"(17, "type": "Connect", "rewards": [{"a_day": "1", "type": "point", "id": "Gold", "count": "1"}])");
    write("S", R"(18, "type": "GlobalDrop", "rewards": [{"type": "point", "id": "Gold", "count": "1"}])");
    write("T", R"(19, "type": "NpcSummon")");
    write("U",
          R"(20, "type": "Achievement", "rewards": [{"a_type": "PetGradeUpCount", "a_condition": "1"}])");
    // One sword and five herbs are six cards, one more than are drawn, and the sword is of a type
    // that no card may hold. The line about V has to name both.
    std::string cards = R"({"type": "item", "id": "WornSword_C"})";
    for (int i = 0; i < 5; ++i) cards += R"(, {"type": "material", "id": "HerbTea", "count": "1"})";
    write("V", R"(21, "type": "EventGame_RandomPick", "rewards": [)" + cards + "]");
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    // The log is caught before the events are asked for, since the complaints are written while
    // the files are read.
    const LogCapture log;
    // Of 23 files, 21 are mentioned in the log, all but A and O. With 16 events live, at least 14
    // of them have a complaint, so a slip alone does not keep an event from running.
    EXPECT_EQ(LiveEvents::all(server).size(), 16u);
    using testing::HasSubstr;
    // Other lines may stand in the log as well, but each of these patterns needs a line of its
    // own. A file with several slips has them in one line, in the order given here.
    EXPECT_THAT(
        log.lines(),
        testing::IsSupersetOf(
            {HasSubstr("B.json is left out: another event has its number"),
             HasSubstr("N.json is left out: another event has its number"),
             HasSubstr("C.json is wrong: \"dais\""),
             HasSubstr("D.json is wrong: KillMonster Wolff KillMonster without an a_condition"),
             HasSubstr("E.json is wrong: HerbTee"),
             HasSubstr("F.json is wrong: it cannot be read: "),
             HasSubstr("G.json is wrong: its title lacks <ko>"),
             HasSubstr("H.json is wrong: only its first 28 steps can count"),
             HasSubstr("I.json is wrong: 30.10.2026 is no day"),
             HasSubstr("\"5 wolves\""),
             HasSubstr("over on 2026-10-03, before it begins"),
             HasSubstr("K2.json is wrong: it is not in UTF-8"),
             HasSubstr("L.json is wrong: no day has an hour 25 it has no rewards players see it only with"),
             HasSubstr("Q.json is wrong: nobody gets Gold"),
             HasSubstr("R.json is wrong: the first day brings"),
             HasSubstr("S.json is wrong: nobody finds Gold"),
             HasSubstr("T.json is wrong: the game has nothing"),
             HasSubstr("U.json is wrong: PetGradeUpCount"),
             HasSubstr(
                 "V.json is wrong: a card holds one piece of a material, not WornSword_C as type \"item\""
                 " with count \"\" only its first 5 are drawn"),
             HasSubstr("P.json was on until 2020-01-02, from hour 0 to 9 of each day"),
             HasSubstr("M.json is wrong: HerbTea as type \"matrial\" with count \"2\" HerbTea as type"
                       " \"material\" with count \"\" HerbTea as type \"item\" with count \"1\" Exp as type"
                       " \"point\" with count \"1\" it needs")}));
    EXPECT_THAT(log.lines(), testing::Not(testing::Contains(HasSubstr("A.json"))));
    EXPECT_THAT(log.lines(), testing::Not(testing::Contains(HasSubstr("Owl")))) << "which is a pet";
}

TEST(EventFiles, RunOnTheirDays) {
    const SampleData data;
    const TestClock clock(TestClock::local(2026, 10, 30, 12));
    const int32_t today = TimeUtil::getGameDay();
    EventFile file;
    file.number = 7;
    file.days = 3;
    file.from = "2026-10-30";
    file.until = "2026-11-02";
    // The last day counts as a day of the event: today + 3 is 2 November and still on, today + 4
    // is not.
    EXPECT_EQ(
        (std::vector{file.isOn(today - 1), file.isOn(today), file.isOn(today + 3), file.isOn(today + 4)}),
        (std::vector{false, true, true, false}));
    // Runs of three days are counted from the first day. Today and today + 2 lie in the run from
    // 30 October to 1 November, and today + 3 begins the next one.
    const auto first = file.runOn(today), third = file.runOn(today + 2), next = file.runOn(today + 3);
    EXPECT_EQ(first->startTime, TimeUtil::ToUSec(TestClock::local(2026, 10, 30)));
    // A run ends one second before the day after it begins, so that two runs in a row share no
    // moment.
    EXPECT_EQ(first->endTime, first->startTime + 3 * TimeUtil::Const_SecPerDay - 1);
    // The second run would last until 4 November, but the event is over on the 2nd, which leaves
    // it one day.
    EXPECT_EQ(next->endTime - next->startTime, TimeUtil::Const_SecPerDay - 1u) << "it ends with its last day";
    EXPECT_EQ(third->eventId, first->eventId);
    EXPECT_NE(next->eventId, first->eventId);
    // The id alone is enough to find a run again, also for one that is not the present run.
    for (const auto& run : {first, next}) EXPECT_EQ(file.runOf(run->eventId)->eventId, run->eventId);

    // The days of a server in summer time end at one o'clock.
    TimeUtil::Init(TimeUtil::GetTickProvider(), TimeUtil::dateTimeKind(),
                   TimeUtil::timebasis() + DateTimeOffset::ticksPerHour);
    // The end is still midnight by the calendar, before 2 November, although the server's day now
    // changes an hour later.
    EXPECT_EQ(file.runOn(today)->endTime, TimeUtil::ToUSec(TestClock::local(2026, 11, 2)) - 1u);

    file.days = 36500;
    file.until = {};
    // 36500 days of 86,400 seconds are 3,153,600,000, and the time of the start comes on top. A
    // sum that ran over 32 bits would begin again from nothing and lie before the end of the short
    // run above.
    EXPECT_GT(file.runOn(today)->endTime, next->endTime) << "a hundred years are more than times can say";
}

// Nobody loses what he has not fetched with the last day.
TEST(EventFiles, EndWithALetter) {
    const TestEngine engine;
    TestGame game;
    const TempFolder folder;
    folder.write("LiveEvents/Weekend.json", R"({"number": 1, "type": "Achievement",
        "restrictType": "Character", "from": "2026-01-01", "until": "2026-01-02",
        "rewards": [{"a_day": "1", "a_type": "KillMonsterAny", "a_condition": "1", "a_accumulate": "true",
                     "type": "material", "id": "HerbTea", "count": "2"}]})");
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    const TestPlayer player(game, "Hunter", "Crusader");
    // One kill fulfils the step, and the player does not fetch the herbs. This is what the event
    // owes him at its end.
    Deed{AchievementTaskType::KillMonsterAny}.tell(player.there());
    // Only letters of events count, and the test looks at the difference, so other letters in the
    // mailbox do not matter.
    const auto letters = [&] {
        return std::ranges::count(*mailboxes.of(player.there()).mails,
                                  static_cast<int32_t>(MailType::EventReward), &MailSchema::type);
    };
    const auto before = letters();
    skipDays(1);
    TestEngine::frames(3);
    EXPECT_EQ(LiveEvents::all(game.server).size(), 1u);
    // This is 2 January, the last day: the event is on, and he can still fetch the reward himself.
    EXPECT_EQ(letters(), before);
    skipDays(1);
    TestEngine::frames(3);
    EXPECT_TRUE(LiveEvents::all(game.server).empty());
    EXPECT_EQ(letters(), before + 1);
}

// Clients have a badge for whoever has taken nothing yet.
TEST(EventFiles, GiveALogInsGiftAnewEachDay) {
    const TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader");
    // No folder is added, so these are the events that the game comes with. They are asked for
    // anew on each day, together with the player's row.
    for (int day = 0; day < 3; ++day) {
        LiveEvents::refresh(player.there());
        const auto& all = LiveEvents::all(game.server);
        const auto campfire = std::ranges::find(all, EventDataType::Connect, &EventDataInfo::eventType);
        ASSERT_NE(campfire, all.end());
        // The row is looked up at each call, so that the check after the request sees what the
        // server has written by then.
        const auto row = [&] { return LiveEvents::findRow(player.there(), **campfire); };
        EXPECT_EQ(row()->rewardedDay, 0) << day;
        NetMsg::EventDataRewardRequest request;
        request.eventId = (*campfire)->eventId;
        request.day = static_cast<uint8_t>(row()->day);
        player.ask(request);
        EXPECT_GT(row()->rewardedDay, 0);
        skipDays(1);
        TestEngine::frames(3);
    }
}

// Operators take the file of an event for the next one, or its number.
TEST(EventFiles, BringWhatTheySaidWhenThePlayerJoined) {
    // All visits share the folder of accounts, while the events come from whatever folder points
    // to. Both lambdas hold that pointer by reference, so a new folder takes effect with the next
    // call.
    const TestEngine engine;
    const TempFolder former, present, accounts;
    const TempFolder* folder = &former;
    const auto write = [&](const std::string& name, const std::string& from, const std::string& gold) {
        folder->write("LiveEvents/" + name + ".json",
                      R"({"number": 1, "type": "Achievement", "restrictType": "Character", "days": 7,
        "rewards": [{"a_day": "1", "a_type": "KillMonsterAny", "a_condition": "1", "a_accumulate": "true",
                     "type": "point", "id": "Gold", "count": ")" +
                          gold + R"("}], "from": ")" + from + R"(", "title": "<en>)" + name + "<ko>" + name +
                          "\"}");
    };
    // The letters are read before the new kill is told. A visit thus returns what earlier ones
    // have earned, and its own kill can be paid in a later one at the soonest. No amount used
    // below is part of another one, so a search for its digits cannot mistake them.
    const auto rewards = [&](int32_t days) { // by letters, since the player has killed somebody
        TestGame game(accounts.path);
        // The days count from the same first day in each visit, not from the visit before: 4 goes
        // with 2026-01-05, and 33 with 2026-02-03.
        skipDays(days);
        FileSystemDataProvider::addAssetBundleFolder("cab_table", folder->path.string());
        const TestPlayer player(game, "Hunter", "Crusader");
        std::string all;
        for (const auto& mail : *mailboxes.of(player.there()).mails) {
            if (mail->type == static_cast<int32_t>(MailType::EventReward)) all += mail->reward.get();
        }
        Deed{AchievementTaskType::KillMonsterAny}.tell(player.there());
        return all;
    };
    using testing::HasSubstr;
    write("Wolves", "", "77"); // it runs all the time
    EXPECT_EQ(rewards(0), "");
    folder = &present; // of a newer version of the game
    write("Wolves", "2026-01-02", "5000");
    // The kill was made while the file said 77. The new file has the same number, but it must not
    // change what he had joined for.
    EXPECT_THAT(rewards(1), testing::AllOf(HasSubstr("77"), testing::Not(HasSubstr("5000"))));
    // A file that cannot be read is not taken for an event withdrawn: the 5000 that he has earned
    // still come once the file can be read again.
    folder->write("LiveEvents/Wolves.json", "a slip");
    rewards(2);
    write("Wolves", "2026-01-03", "400");
    EXPECT_THAT(rewards(2), testing::AllOf(HasSubstr("5000"), testing::Not(HasSubstr("400"))));
    // Without its file an event counts as a mistake, and what it would have paid is not sent, even
    // if its number comes back later with other rewards.
    const auto withdraw = [&] { std::filesystem::remove(folder->path / "LiveEvents/Wolves.json"); };
    withdraw();
    rewards(3);
    write("Wolves", "2026-01-05", "612");
    EXPECT_EQ(rewards(4).find("400"), std::string::npos) << "it was wrong, and is mended now";
    withdraw();
    write("Frogs", "2026-01-06", "6000");
    EXPECT_THAT(rewards(5), testing::Not(testing::AnyOf(HasSubstr("612"), HasSubstr("6000"))))
        << "the wolves were withdrawn";
    write("Frogs", "", "70000"); // players have liked it, and it stays
    EXPECT_THAT(rewards(6), testing::AllOf(HasSubstr("6000"), testing::Not(HasSubstr("70000"))));
    const auto rename = [&](const std::string& name, const std::string& other) {
        std::filesystem::rename(folder->path / "LiveEvents" / name, folder->path / "LiveEvents" / other);
    };
    // The name of the file does not matter as long as number and content stay: the 70000 arrive
    // all the same.
    rename("Frogs.json", "Toads.json");
    EXPECT_THAT(rewards(13), HasSubstr("70000"));
    rename("Toads.json", "Bees.json");
    write("Bees", "", "812"); // another event, with their number
    EXPECT_EQ(rewards(20).find("812"), std::string::npos);
    write("Bees", "2026-01-25", "900");
    rewards(24);
    write("Bees", "", "900"); // it only stays, and whoever has paid for it goes on
    // The run that began on 25 January lasts seven days, to the 31st. Day 28 is still within it,
    // and day 31 is 1 February, when the letter is due.
    EXPECT_EQ(rewards(28).find("900"), std::string::npos);
    EXPECT_THAT(rewards(31), HasSubstr("900"));
    // The server starts three times on 3 February: with an event yet to begin, with a day it
    // cannot read, and with the right one. The first two must not spoil the run, whose 55 are due
    // after its seven days, on the 10th.
    for (const char* const first : {"2026-03-01", "3.2.2026", "2026-02-03"}) { // it was to begin later
        write("Bees", first, "55");
        rewards(33);
    }
    EXPECT_THAT(rewards(40), HasSubstr("55"));
}

TEST(EventFiles, APassForMoneyBringsTheCrystalsOfItsPrice) {
    const SampleData data;
    for (const EventFile& event : EventFile::readAll()) {
        // Passes without a checkValue are passed over, and so are events of other types.
        if (event.type != EventDataType::PremiumPass || event.checkValue == 0) continue;
        int32_t crystals = 0;
        // The same reward may stand on several days, so all crystals are added up. Counts of other
        // things are not even parsed.
        for (const auto& reward : event.rewards)
            crystals += reward.id.get() == "Crystal" ? parse<int32_t>(reward.count.get()) : 0;
        EXPECT_GE(crystals, Data::StoreTable()->Get("Crystals60")->pointCount) << event.path;
    }
}

// Whoever is in the game at midnight is present on the first day, too.
TEST(EventFiles, CountWhoIsThereWhenTheyBegin) {
    const TestEngine engine;
    TestGame game;
    const TempFolder folder;
    folder.write("LiveEvents/Days.json", R"({"number": 1, "type": "Achievement", "restrictType": "Character",
        "from": "2026-01-02", "rewards": [{"a_day": "1", "a_type": "Attendance", "a_condition": "3",
        "a_accumulate": "true", "type": "material", "id": "HerbTea", "count": "2"}]})");
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    const TestPlayer player(game, "Hunter", "Crusader");
    // The number is the progress expected, not the days to skip: each turn skips one. The player
    // came the day before the event, and its first midnight has to count as 1 without a new login.
    for (const int32_t days : {1, 2}) {
        skipDays(1);
        TestEngine::frames(3);
        const auto row = LiveEvents::findRow(player.there(), *LiveEvents::all(game.server).at(0));
        ASSERT_TRUE(row);
        EXPECT_EQ(row->getProgressByPos(0), days);
    }
}

} // namespace
} // namespace game
