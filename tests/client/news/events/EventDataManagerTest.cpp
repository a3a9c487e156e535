/*
 * Checks the client's list of events against a test server. The client asks for the list when a
 * field is entered after a log-in, keeps a row of days and rewards for each event, and follows
 * what the server pushes later. Claims go to the server, and their results appear in the same row
 * objects, so the tests hold on to a row and watch it change. Days are skipped for both sides at
 * once, and the client has to notice this without entering a field again.
 */
#include "client/news/events/EventDataManager.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/field/FieldData.h"
#include "data/store/StoreData.h"
#include "messages/events/EventNotices.h"
#include "messages/events/EventRewards.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using testing::ElementsAre;

class EventList : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Guest", "Crusader"};

    // The session's event info is in place before the field is entered, and the wait there lets
    // the list arrive, so a test can use the rows from its first line.
    EventList() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
        Session::instance()->eventUserInfo = std::make_shared<EventUserInfo>();
        enterField();
    }

    static EventDataManager& events() { return *EventDataManager::Instance; }
    void enterField() {
        events().OnBattleStageInit({});
        client.wait(0.3f);
    }
    std::size_t timesAsked() const { return game.server.wire.all<NetMsg::GetEventDataList>().size(); }
    // The check value tells events of one type apart, such as the 7 of the weekly one. Null means
    // that either the event or its row is not there.
    static std::shared_ptr<EventDataSchema> rowOf(EventDataType type, int32_t checkValue = 0) {
        const auto event = events().getEventDataInfo(type, checkValue);
        return event ? events().getEventDataSchema(event->eventId) : nullptr;
    }
    // What the server says to a claim; empty when it gives something.
    std::string claim(const EventDataSchema& row, int32_t day) {
        NetMsg::EventDataRewardRequest request;
        request.eventId = row.eventId();
        request.day = static_cast<uint8_t>(day);
        return player.refused(request);
    }
    template <class News>
    void push(const News& news) {
        player.there().push(news);
        client.wait(0.3f);
    }
    // The server's clock and the client's are one.
    static void pass(int32_t days) { skipDays(days); }
};

TEST_F(EventList, GivesARewardForEachDay) {
    const auto week = rowOf(EventDataType::Attendance_7, 7);
    ASSERT_TRUE(week);
    const int64_t gold = player.team->team.gold;
    // Only the first day has come. A day claimed too early and a day claimed twice get the same
    // refusal.
    EXPECT_EQ(claim(*week, 2), "event.notyet");
    EXPECT_EQ(claim(*week, 1), "");
    EXPECT_EQ(week->rewardedDay, 1);
    EXPECT_EQ(player.team->team.gold, gold + 500);
    // The 500 gold must be in both copies of the team.
    EXPECT_EQ(player.theirs().team.gold, gold + 500);
    EXPECT_EQ(claim(*week, 1), "event.notyet");

    pass(1);
    ASSERT_TRUE(client.until([&] { return week->day == 2; }, 7)) << "the client goes on by itself";
    EXPECT_EQ(claim(*week, 3), "event.notyet");
    EXPECT_EQ(claim(*week, 2), "");
    // Two of the seven days are taken.
    EXPECT_FALSE(events().isRewardCompleted(week.get()));
}

TEST_F(EventList, CountsWhatIsDone) {
    const auto hunt = rowOf(EventDataType::Achievement);
    ASSERT_TRUE(hunt && events().isAbleEventAchievement());
    EXPECT_FALSE(events().getAchievementRewardAbleUnit(hunt.get()).isHaveRewards());
    EXPECT_EQ(claim(*hunt, 1), "event.notyet");
    // The deed is told to the server's player, and the progress comes back to the client. Position
    // 1 is the second step, so 20 kills make step 2 the last one with a reward.
    Deed{AchievementTaskType::KillMonsterAny, {}, 20}.tell(player.there());
    ASSERT_TRUE(TestPlayer::soon([&] { return hunt->getProgressByPos(1) == 20; }));
    EXPECT_EQ(events().getAchievementRewardAbleUnit(hunt.get()).getRewardAbleLastStep(), 2);
    EXPECT_EQ(claim(*hunt, 2), "");
    // Step 1 was never claimed by itself, yet one claim for step 2 moves the mark to 2.
    EXPECT_EQ(hunt->rewardedDay, 2);
    hunt->setProgressByPos(3, 150, false); // behind a step that is not done
    EXPECT_FALSE(events().getAchievementRewardAbleUnit(hunt.get()).isHaveRewards());
}

TEST_F(EventList, HasAnotherRunWhenOneIsOver) {
    // The id is kept because the next run has another one, so the old run can be seen to go.
    const uint64_t before = events().getEventDataInfo(EventDataType::Attendance_7, 7)->eventId;
    pass(28);
    EXPECT_TRUE(client.until([&] { return !events().getEventData(before); }, 7));
    // The old run goes within seconds, but the new one may take about a minute, since it comes
    // with the next request for the list.
    EXPECT_TRUE(client.until([] { return rowOf(EventDataType::Attendance_7, 7) != nullptr; }, 65));
    EXPECT_EQ(rowOf(EventDataType::Attendance_7, 7)->day, 1);
}

// Who is there at midnight sees what begins, also when nothing ends in that night.
TEST(EventListAtMidnight, HasWhatBegins) {
    TestClient client;
    TestGame game;
    const TempFolder folder;
    // Writes an event with a single step, 5 gold for one kill. It has a start but no end, so
    // nothing ends at midnight that could make the client ask again. The number names the file and
    // is the event's number too.
    const auto write = [&](const std::string& number, const std::string& from) {
        folder.write("LiveEvents/" + number + ".json", R"({"type": "Achievement", "restrictType": "Character",
            "rewards": [{"a_day": "1", "a_type": "KillMonsterAny", "a_condition": "1", "type": "point",
                         "id": "Gold", "count": "5"}], "number": )" +
                                                           number + R"(, "from": ")" + from + "\"}");
    };
    write("1", "2026-01-01");
    write("2", "2026-01-02");
    // The folder is added before the field is entered, so the list asked for there is made from
    // these two events.
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    const TestPlayer player(game, "Hunter", "Crusader");
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
    const EventDataManager& events = *EventDataManager::Instance;
    EventDataManager::Instance->OnBattleStageInit({});
    // Only the first event has begun. The second starts a day later and makes it two.
    ASSERT_TRUE(client.until([&] { return events.getEventDataList().size() == 1; }, 1));
    skipDays(1);
    EXPECT_TRUE(client.until(
        [&] {
            // The event alone is not enough: its row must have arrived as well.
            return events.getEventDataList().size() == 2 &&
                   events.getEventDataSchema(events.getEventDataList().back()->eventId);
        },
        65));
}

TEST_F(EventList, IsAskedForAtEachLogIn) {
    EXPECT_EQ(timesAsked(), 1u);
    enterField();
    // The second entry asks for nothing. Only the log-in below makes the next entry ask again.
    EXPECT_EQ(timesAsked(), 1u);
    ModuleManager::OnLogIn(*player.team);
    enterField();
    EXPECT_EQ(timesAsked(), 2u);
}

TEST_F(EventList, AsksAgainSomeTimeAfterNews) {
    // Points to the event that the manager holds, so the news can be seen to change it in place.
    // The title and end time are taken over, but the check value stays at 7.
    const auto week = events().getEventDataInfo(EventDataType::Attendance_7, 7);
    const auto changed = std::make_shared<EventDataInfo>(*week);
    changed->title = "Another title";
    changed->endTime += 60;
    changed->checkValue = 8;
    NetMsg::EventData_NewData news;
    // The null entry has to be skipped.
    news.eventDataInfos = {changed, nullptr};
    bool isShown = false; // its page is drawn anew
    events().listen(EventDataManager::changed, [&] { isShown = true; });
    push(news);
    EXPECT_TRUE(isShown);
    EXPECT_EQ(week->GetTitle(), "Another title");
    EXPECT_EQ(week->endTime, changed->endTime);
    EXPECT_EQ(week->checkValue, 7);
    EXPECT_FALSE(client.until([&] { return timesAsked() > 1; }, 65)) << "it was known";

    NetMsg::EventData_DeleteData over;
    // The second id belongs to no event and must do no harm.
    over.eventIds = {week->eventId, 12345};
    push(over);
    EXPECT_FALSE(events().getEventData(week->eventId));
    // A deletion does lead to a new request, but not at once: none within 2 seconds, then one
    // within about a minute. The server still runs the event, so it comes back with the answer.
    EXPECT_FALSE(client.until([&] { return timesAsked() > 1; }, 2));
    EXPECT_TRUE(client.until([&] { return timesAsked() > 1; }, 62));
    EXPECT_TRUE(TestPlayer::soon([&] { return events().getEventData(week->eventId) != nullptr; }));
}

// The last reward may end the event before its reply comes.
TEST_F(EventList, GivesTheRewardsOfEventsThatAreOver) {
    // The pointer keeps the row alive after the event has left the list, and its id is all that
    // the claim needs.
    const auto week = rowOf(EventDataType::Attendance_7, 7);
    NetMsg::EventData_DeleteData over;
    over.eventIds = {week->eventId()};
    push(over);
    const int64_t gold = player.team->team.gold;
    EXPECT_EQ(claim(*week, 1), "");
    EXPECT_EQ(player.team->team.gold, gold + 500);
}

TEST_F(EventList, KnowsWhichEntriesOfTheStoreOpenSomething) {
    // The list can come in several parts. Events show up only after the part whose listState is 2,
    // even if that part is empty.
    NetMsg::GetEventDataList::Result_EventData part;
    const auto pack = std::make_shared<EventDataInfo>();
    pack->eventId = 5;
    pack->eventType = EventDataType::StarterPack;
    pack->restrictType = EventRestrictType::User;
    pack->endTime = TimeUtil::GetCurrentUSec() + 1000;
    pack->checkValue = 12;
    part.eventInfolist = {pack};
    push(part);
    EXPECT_FALSE(events().getEventData(5)) << "more is to come";
    part.eventInfolist = {};
    part.listState = 2;
    push(part);

    // The number after the slash is compared with the check value of a running event, here 12.
    // "SomethingElse" names no kind of event, so it stays in the store.
    const std::pair<const char*, bool> cases[] = {{"EventStarter/12", true},
                                                  {"EventStarter/13", false},
                                                  {"PremiumPass/12", false},
                                                  {"EventStarter/x", false},
                                                  {"", false},
                                                  {"SomethingElse", true}};
    for (const auto& [id, isListed] : cases) {
        StoreData entry;
        entry.category = StoreCategory::ContentOpen;
        entry.rewardId1 = id;
        EXPECT_EQ(events().checkUnable({&entry}).size(), isListed ? 1u : 0u) << id;
        // Of the two ids that stay listed, only "EventStarter/12" begins with E. The other one
        // opens no event.
        EXPECT_EQ(events().isAbleContentOpen(entry), isListed && *id == 'E') << id;
    }
    StoreData entry;
    entry.rewardId1 = "EventStarter/12";
    // The pack is restricted to the user, so a row in the user's event info is what closes the
    // entry.
    Session::getUserEventInfo()->updateEventDataSchema(std::make_shared<EventDataSchema>(1, *pack));
    EXPECT_FALSE(events().isAbleContentOpen(entry)) << "he has it";
    events().checkStarterPackAble();
    EXPECT_THAT(events().getAbleStarterPackIds(), ElementsAre(5));
    // Both the user and the team now have a row for the pack. Without a restriction neither is
    // looked up, and the result is null.
    player.team->updateEventDataSchema(std::make_shared<EventDataSchema>(player.team->Id(), *pack));
    events().getEventData(5)->restrictType = EventRestrictType::None;
    EXPECT_FALSE(events().getEventDataSchema(5)) << "it is for nobody in particular";
}

} // namespace
} // namespace game
