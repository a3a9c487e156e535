/*
 * Plays the windows of events that reward days, steps or a pass with two tracks, against a server
 * in the same process. The fixture starts the manager and lets the event list arrive. A test then
 * tells the server of deeds, moves the clock or changes the client's own event objects, and looks
 * at the tabs and cells. Changes made by hand send no message, so a window has to be selected,
 * refreshed or invalidated before it shows them. The gold of both sides is compared whenever it is
 * read.
 */
#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/events/attendance/EventDataRewardListItem.h"
#include "client/events/attendance/EventDataRewardWindow.h"
#include "client/events/attendance/EventDataWindow.h"
#include "client/events/pages/EventDataTab.h"
#include "client/events/premiumpass/EventPremiumPassTab.h"
#include "client/events/premiumpass/EventPremiumPassWindow.h"
#include "client/events/steps/EventAchievementRewardListItem.h"
#include "client/events/steps/EventAchievementRewardWindow.h"
#include "client/events/steps/EventAchievementWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/SyncedClock.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "data/events/EventRewardItemUnit.h"
#include "data/field/FieldData.h"
#include "data/store/StoreTable.h"
#include "messages/events/EventNotices.h"
#include "messages/events/EventRewards.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/rewards/RewardInfo.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

// A new player, to whom the sample game's events matter.
class EventWindows : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    // Declared after the game, which it needs while it is built and again until it is destroyed.
    TestPlayer player{game, "Guest", "Crusader"};

    EventWindows() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
        Session::instance()->eventUserInfo = std::make_shared<EventUserInfo>();
        // Entering the field makes the manager get the events, and the wait lets them arrive.
        // Tests can therefore use find() from their first line.
        events().OnBattleStageInit({});
        wait();
    }

    static EventDataManager& events() { return *EventDataManager::Instance; }
    void wait(float seconds = 0.3f) { client.wait(seconds); }
    // The wait afterwards is long enough for the server's reply. A test that needs the request
    // still under way uses client.click instead.
    void tap(Component* control) {
        ASSERT_TRUE(control && control->object()->active());
        client.click(control);
        wait();
    }
    // Gives the client's own object, not a copy, which is why tests can change its fields in
    // place. The second value tells events of one kind apart: 7 is the week, 14 the fortnight.
    static std::shared_ptr<EventDataInfo> find(EventDataType type, int32_t checkValue = 0) {
        return events().getEventDataInfo(type, checkValue);
    }
    // Told to the server only. The client learns of the progress by message, for which the wait is
    // needed.
    void does(AchievementTaskType task, int32_t count, const char* target = "") {
        Deed{task, target, count}.tell(player.there());
        wait();
    }
    // The event ends while his request is on its way.
    void withdraw(uint64_t eventId) {
        // Does not wait, so that the news can follow a request at once. Callers that want to see
        // its effect have to wait themselves.
        NetMsg::EventData_DeleteData over;
        over.eventIds = {eventId};
        player.there().push(over);
    }
    int64_t gold() const {
        EXPECT_EQ(player.team->team.gold, player.theirs().team.gold);
        return player.team->team.gold;
    }

    // Reads as many cells as the window counts, since the grid may hold more. Ids are cut to their
    // last three digits, so 5031 would read as 31.
    static std::vector<uint64_t> listed(const EventPagesWindow& window) {
        std::vector<uint64_t> ids;
        for (int32_t i = 0; i < window.count(); ++i)
            ids.push_back(window.tabGrid->Objs()[static_cast<std::size_t>(i)]->get<EventDataTab>()->eventId %
                          1000);
        return ids;
    }
    // Gives the visible cell at this place from the chosen page, or null when there are fewer.
    // Pages share the parent, so select the event first.
    template <class Cell>
    static Cell* cell(const EventPagesWindow& window, std::size_t at) {
        const auto cells = window.rwdWindowParent->allInTree<Cell>(false);
        return at < cells.size() ? cells[at] : nullptr;
    }
};

TEST_F(EventWindows, GiveTheFirstDaysRewardAtATap) {
    auto& window = *WindowManager::open<EventDataWindow>();
    wait();
    const uint64_t week = find(EventDataType::Attendance_7, 7)->eventId;
    for (SceneObject* const tab : window.tabGrid->Objs()) {
        // Tapped like a player would, instead of calling selectEventData(), so the tab itself is
        // tested too.
        if (tab->get<EventDataTab>()->eventId == week) tap(tab->get<EventDataTab>());
    }
    ASSERT_EQ(window.selectedEventId(), week);
    const int64_t before = gold();
    auto* const first = cell<EventDataRewardListItem>(window, 0);
    tap(first->Btn_Reward);
    EXPECT_EQ(gold(), before + 500);
    // A taken day keeps its button on show, but it can no longer be pressed, while tomorrow's has
    // no button yet.
    EXPECT_TRUE(first->disabled->active());
    EXPECT_TRUE(first->Btn_Reward->object()->active());
    EXPECT_FALSE(first->Btn_Reward->object()->get<ButtonHandler>()->interactable());
    EXPECT_FALSE(first->tmpItemName->object()->active());
    EXPECT_FALSE(cell<EventDataRewardListItem>(window, 1)->Btn_Reward->object()->active()) << "tomorrow";
    // Nothing is left to take today, so the gold must stay as it is.
    tap(window.Btn_AllRewardGet);
    EXPECT_EQ(gold(), before + 500);

    skipDays(1);
    // The client notices a new day only after some seconds.
    wait(7);
    tap(window.Btn_AllRewardGet);
    // Reads the client's row: the second day has been taken, and not the first one twice.
    EXPECT_EQ(events().getEventDataSchema(week)->rewardedDay, 2);
}

TEST_F(EventWindows, MarkTodaysGiftOnceItIsTaken) {
    auto& window = *WindowManager::open<EventDataWindow>();
    wait();
    const auto* const page = Scenes::find<EventDataRewardWindow>();
    ASSERT_TRUE(page && page->takenToday) << "that of the campfire comes first";
    EXPECT_FALSE(page->takenToday->active());
    tap(window.Btn_AllRewardGet);
    EXPECT_TRUE(page->takenToday->active());

    const uint64_t first = window.selectedEventId();
    // A tab chosen by hand stays chosen while time passes within the hour.
    window.selectEventData(1);
    wait(2);
    EXPECT_EQ(window.selectedEventId(), 1u);
    // The change of the hour builds the list again, which drops the choice and returns to the
    // first tab.
    skipSeconds(3600);
    wait(2);
    EXPECT_EQ(window.selectedEventId(), first) << "with each hour the list begins anew";
}

TEST_F(EventWindows, ListWhatIsForThePlayerNow) {
    const auto campfire = find(EventDataType::Connect);
    auto& window = *WindowManager::open<EventDataWindow>();
    wait();
    // Applies the filters at once, so a changed event can be checked without waiting for the
    // clock.
    const auto opened = [&] {
        window.refreshList();
        return listed(window);
    };
    const std::vector<uint64_t> all = opened();
    EXPECT_THAT(all, testing::UnorderedElementsAre(2, 31, 1, 32));
    // No hours are set yet, so the event has no time at which it is open and leaves the list.
    campfire->useActiveTime = true; // and never
    EXPECT_EQ(opened().size(), 3u);
    const int32_t hour = TimeUtil::getGameHour();
    campfire->activeTimeStartHour = hour;
    // The remainder keeps the hour valid: at 23 the span runs from 23 to 0, over midnight.
    campfire->activeTimeEndHour = (hour + 1) % 24;
    EXPECT_EQ(opened(), all);
    campfire->serverIdx = 77;
    EXPECT_EQ(opened().size(), 3u) << "another server's";
    campfire->serverIdx = 0;

    // This kind of event is not offered for characters, so the limit hides it and three remain.
    find(EventDataType::Attendance_7, 7)->restrictType = EventRestrictType::Character;
    EXPECT_EQ(opened().size(), 3u) << "only log-ins are for characters";
    // Of the four events, the week is hidden by its limit and the fortnight ends within the wait,
    // which leaves two. Nothing but the passing time may be needed for it to go.
    find(EventDataType::Attendance_14, 14)->endTime = TimeUtil::GetCurrentUSec() + 5;
    window.Invalidate();
    wait(8);
    EXPECT_EQ(listed(window).size(), 2u) << "it goes by itself";
}

// This also holds on the first day, before the player has ever taken part.
TEST_F(EventWindows, ShowALogInsGiftWhenItsHourComes) {
    const auto pass = [this](uint32_t seconds) {
        skipSeconds(seconds);
        wait(7);
    };
    // Ten hours into the next game day, so that the hour passed further down leads into the span
    // from 11 to 12.
    pass(TimeUtil::getNextGameDayUsec() - TimeUtil::GetCurrentUSec() + 10 * 3600);
    for (const auto& event : LiveEvents::all(player.server)) {
        if (event->eventType != EventDataType::Connect) continue;
        event->useActiveTime = true;
        event->activeTimeStartHour = 11;
        event->activeTimeEndHour = 12;
        // Without its row, the account looks as if it had not taken part in this event yet.
        std::erase(LiveEvents::ofAccount(player.there()).eventList.edit(),
                   LiveEvents::findRow(player.there(), *event));
    }
    // The server's events were changed behind the client's back, so it has to ask for them again.
    events().reqEventDataList();
    auto& window = *WindowManager::open<EventDataWindow>();
    wait(2);
    EXPECT_EQ(listed(window).size(), 3u);
    // The window stays open: the tab has to appear by the clock alone.
    pass(3600);
    EXPECT_EQ(listed(window).size(), 4u);
}

TEST_F(EventWindows, HideWhatIsCompletedIfThePlayerWants) {
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<OptionManager>());
    wait();
    const auto week = find(EventDataType::Attendance_7, 7);
    // Seven days taken of seven make the week complete.
    events().getEventDataSchema(week->eventId)->rewardedDay = 7;
    auto& hides = OptionManager::options.hideCompleteRewards;
    // The option is static and would reach into other tests, so its value is put back at the end.
    const int32_t before = hides.get();
    for (const int32_t choice : {0, 1}) {
        hides.set(choice);
        auto& window = *WindowManager::open<EventDataWindow>(true);
        wait();
        EXPECT_EQ(listed(window).size(), choice == 1 ? 3u : 4u);
    }
    hides.set(before);
}

TEST_F(EventWindows, GiveARewardForEachStep) {
    // Before the window opens: 25 kills are enough for the first step, not for the third.
    does(AchievementTaskType::KillMonsterAny, 25);
    auto& window = *WindowManager::open<EventAchievementWindow>();
    window.selectEventData(find(EventDataType::Achievement)->eventId);
    wait();
    const int64_t before = gold();
    auto* const first = cell<EventAchievementRewardListItem>(window, 0);
    auto* const third = cell<EventAchievementRewardListItem>(window, 2);
    EXPECT_FALSE(third->objReward->object()->active());
    tap(first->objReward);
    EXPECT_EQ(gold(), before + 200);
    EXPECT_TRUE(first->objComplete->active());
    // Together 25 + 125 = 150 kills.
    does(AchievementTaskType::KillMonsterAny, 125);
    tap(window.Btn_AllRewardGet);
    // The steps reached since then bring 2,000 in one tap, on top of the 200 taken before.
    EXPECT_EQ(gold(), before + 2200);
    EXPECT_FALSE(cell<EventAchievementRewardListItem>(window, 3)->imgLine_D->object()->active());
    EXPECT_EQ(cell<EventAchievementRewardWindow>(window, 0)->fmtTarget->text, "So far: 0")
        << "nothing is left";
}

TEST_F(EventWindows, OfferAStepByWhatItAsksFor) {
    auto& window = *WindowManager::open<EventAchievementWindow>();
    const uint64_t season = find(EventDataType::Achievement)->eventId;
    window.selectEventData(season);
    wait();
    const auto third = (*find(EventDataType::Achievement)->rewards)[2];
    // Rewards with the same position share a counter. Moved to 9, this step no longer follows the
    // kills of the others.
    third->pos = 9; // it counts for itself
    // Fulfils this one step exactly. The fourth must stay closed, since its own counter has not
    // moved.
    events().getEventDataSchema(season)->setProgressByPos(third->pos, third->condition, false);
    WindowManager::Invalidate();
    wait();
    EXPECT_TRUE(cell<EventAchievementRewardListItem>(window, 2)->objReward->object()->active());
    EXPECT_FALSE(cell<EventAchievementRewardListItem>(window, 3)->objReward->object()->active());
}

TEST_F(EventWindows, HaveTwoTracksInAPass) {
    player.team->team.gold = player.theirs().team.gold = 1000;
    does(AchievementTaskType::KillMonsterAny, 6);
    auto& window = *WindowManager::open<EventPremiumPassWindow>();
    wait();
    const uint32_t day = EventPremiumPassWindow::todayPassDay();
    ASSERT_NE(day, PrePassDay::None);
    // Which day of the pass it is depends on the date, and the two days ask for different deeds.
    // Both cases have to reach the first step.
    if (day == 2) does(AchievementTaskType::HarvestResourceAny, 3);
    // Fetched anew each time, because choosing another day or drawing again may fill the grid with
    // other cells.
    const auto line = [&] {
        return window.rewardBody->itemGrid->getFirst()->get<EventPremiumPassRewardItem>();
    };
    tap(line()->itemSubNormal->btnReward);
    EXPECT_EQ(gold(), 1050);
    EXPECT_TRUE(line()->itemSubNormal->markComplete->active());
    // The step is reached, but the paid track stays shut until it is bought.
    EXPECT_FALSE(line()->itemSubPremium->btnReward->object()->active());

    const auto tabOf = [&](uint32_t passDay) {
        return window.dayTabs->Objs().at(passDay - 1)->get<EventPremiumPassTab>();
    };
    // 3 - day is the other of the two days: 2 for 1, and 1 for 2.
    tap(tabOf(3 - day)); // what the other day brings
    EXPECT_TRUE(tabOf(3 - day)->selected() && !tabOf(day)->selected());
    EXPECT_FALSE(line()->itemSubNormal->markComplete->active());
    EXPECT_FALSE(line()->itemSubNormal->btnReward->object()->active());
    EXPECT_FALSE(window.rewardBody->buyPremium->active()) << "it is sold on its day";
    tap(tabOf(day));
    EXPECT_TRUE(window.rewardBody->buyPremium->active());

    const StoreData* const entry = Data::StoreTable()->Get(events().getPremiumPassStoreId(day));
    ASSERT_TRUE(entry);
    const auto bought = LiveEvents::open(player.there(), *entry);
    // The purchase is booked on the server, and its result is then applied to each side. The
    // client gets a clone, so that the two teams share no objects.
    Session::instance()->applyReward(SynchronizerMem::Clone(*bought).get());
    player.there().reward(bought.get());
    EXPECT_THROW(LiveEvents::open(player.there(), *entry), InvalidOperationException) << "once";
    WindowManager::Invalidate();
    wait();
    const int64_t crystals = player.theirs().GetTotalCrystal();
    tap(line()->itemSubPremium->btnReward);
    // The kills came before the purchase and still open the paid reward.
    EXPECT_EQ(player.theirs().GetTotalCrystal(), crystals + 20) << "what he did before counts";

    skipDays(1);
    // This window takes much longer to see a new day than the lists of events, hence the longer
    // wait.
    wait(70);
    EXPECT_EQ(EventPremiumPassWindow::todayPassDay(), 3 - day);
}

TEST_F(EventWindows, GoBackToTodayWhenAnotherDayOfAPassIsTakenAway) {
    // The test needs day 1 as today and day 2 as the other one. When it starts on day 2, the next
    // day is day 1 again.
    if (EventPremiumPassWindow::todayPassDay() != PrePassDay::Day1) {
        skipDays(1);
        wait(70);
    }
    auto& window = *WindowManager::open<EventPremiumPassWindow>();
    wait();
    const std::string today = window.rewardBody->fmtTitleGoal->text;
    window.selectPassDay(2);
    wait();
    EXPECT_NE(window.rewardBody->fmtTitleGoal->text, today);
    withdraw(events().getPremiumPassEventData(2, true)->eventId);
    wait();
    // The chosen day is gone, so the window has to fall back to today and drop the tabs, instead
    // of closing.
    EXPECT_EQ(window.rewardBody->fmtTitleGoal->text, today);
    EXPECT_FALSE(window.dayTabs->object()->active()) << "there is one day";
}

TEST_F(EventWindows, ShowWhatOnlyThePaidTrackOfAPassHas) {
    const uint32_t day = EventPremiumPassWindow::todayPassDay();
    const auto paid = events().getPremiumPassEventData(day, false);
    ASSERT_TRUE(paid);
    // The list is changed on a clone, which is then assigned over the client's event as a whole.
    const auto longer = SynchronizerMem::Clone(*paid);
    const auto last = std::make_shared<EventRewardItemUnit>(*longer->rewards.get().back());
    // A step that the free track lacks, with a goal that no other line shows, so that its line can
    // be found by text.
    last->dayOrStep = 90;
    last->condition = 1234;
    longer->rewards.edit().push_back(last);
    // Makes the first step ask for something else on each track.
    longer->rewards.edit().front()->condition = 99;
    *paid = *longer;

    auto& window = *WindowManager::open<EventPremiumPassWindow>();
    wait();
    SmartGrid& steps = *window.rewardBody->itemGrid;
    const std::string first = steps.getFirst()->get<EventPremiumPassRewardItem>()->tmpTxtGoal->text;
    // With two different goals the line shows both, the paid one behind the dot.
    EXPECT_TRUE(first.ends_with(" · 99")) << first;
    // The grid may build only the lines in view, so the new last step has to be scrolled to. Its
    // index is the number of steps less one.
    steps.setPos(static_cast<int32_t>(paid->getRewardStepKeys().size()) - 1);
    wait();
    const auto lines = steps.object()->allInTree<EventPremiumPassRewardItem>(false);
    const auto line =
        std::ranges::find(lines, "1,234", [](const auto* each) { return each->tmpTxtGoal->text; });
    ASSERT_NE(line, lines.end());
    // The free half says that it has no reward, while the paid half shows its own.
    EXPECT_TRUE((*line)->itemSubNormal->noreward->active());
    EXPECT_TRUE((*line)->itemSubPremium->rewardIcon->object()->active());
}

TEST_F(EventWindows, SayAtWhichHoursStepsCount) {
    auto& window = *WindowManager::open<EventAchievementWindow>(true);
    const auto event = find(EventDataType::Achievement);
    event->useActiveTime = true;
    event->activeTimeStartHour = 18;
    event->activeTimeEndHour = 22;
    window.selectEventData(event->eventId);
    wait();
    EXPECT_EQ(Scenes::find<EventAchievementRewardWindow>()->hours->text, "Each day 18:00~22:00");
}

TEST_F(EventWindows, ShowThePicturesOfTheOperators) {
    // Any request gets the same small picture, so it does not matter which path an event asks for.
    const TestWebServer server([](const TestWebServer::Request&) {
        const auto file = Picture(20, 10).toPng();
        return TestWebServer::Reply{std::string(file.begin(), file.end())};
    });
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<TextureUpDownLoader>());
    wait();
    for (const auto& [type, name] : {std::pair(EventDataType::Attendance_7, "EventDataWindow"),
                                     {EventDataType::Connect, "EventDataWindow"},
                                     {EventDataType::Achievement, "EventAchievementWindow"}}) {
        const auto event = find(type, type == EventDataType::Attendance_7 ? 7 : 0);
        // A path for each kind, so that a picture loaded before cannot pass for the next one.
        event->bgurl = server.address() + "/" + toText(type);
        auto& window = dynamic_cast<EventPagesWindow&>(*WindowManager::open(name, true));
        window.selectEventData(event->eventId);
        EXPECT_TRUE(client.soon([&] {
            const auto pages = window.rwdWindowParent->allInTree<EventPage>(false);
            // One page must be on show, and its picture appears only when it has been loaded.
            return pages.size() == 1 && pages[0]->bgLink->object()->active();
        })) << name;
    }
    const auto paid = events().getPremiumPassEventData(EventPremiumPassWindow::todayPassDay(), false);
    paid->bgurl = server.address() + "/pass";
    const auto& pass = *WindowManager::open<EventPremiumPassWindow>(true);
    EXPECT_TRUE(client.soon([&] { return pass.rewardBody->bgLink->object()->active(); }));
}

// It came so late that the player looks at another day by now.
TEST_F(EventWindows, ShowNoPictureOfAnEventThatHeHasLeft) {
    // Holds the picture back until the player has moved on. It is atomic because the server reads
    // it from a thread of its own.
    std::atomic<bool> isThere = false;
    const TestWebServer server([&](const TestWebServer::Request&) {
        while (!isThere) std::this_thread::yield();
        const auto file = Picture(20, 10).toPng();
        return TestWebServer::Reply{std::string(file.begin(), file.end())};
    });
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<TextureUpDownLoader>());
    const uint32_t today = EventPremiumPassWindow::todayPassDay();
    const auto paid = events().getPremiumPassEventData(today, false);
    paid->bgurl = server.address() + "/pass";
    auto& pass = *WindowManager::open<EventPremiumPassWindow>(true);
    wait();
    // The picture was asked for by today's page, and now the other day's is on show.
    pass.selectPassDay(today == 1 ? 2 : 1);
    wait();
    isThere = true;
    bool hasCome = false;
    auto& other = *SceneObject::create("other", client.canvas())->add<Image>();
    // Asks for the same picture for an image that the pass does not know. Its callback marks the
    // moment when the picture has come, without which the last check could pass simply because
    // nothing had arrived yet.
    TextureUpDownLoader::Instance->LoadEventData(&other, paid->eventId, paid->bgurl.get(),
                                                 [&](bool) { hasCome = true; });
    EXPECT_TRUE(client.soon([&] { return hasCome; }));
    EXPECT_FALSE(pass.rewardBody->bgLink->object()->active());
}

// The last reward may end the event before its reply comes.
TEST_F(EventWindows, BringWhatWasAskedForWhenAnEventIsWithdrawn) {
    does(AchievementTaskType::KillMonsterAny, 25);
    // The kills serve the steps and day 1 of the pass, the harvest its day 2, so the test holds on
    // both days.
    does(AchievementTaskType::HarvestResourceAny, 5);
    const auto takeAndWithdraw = [&](Component* button, uint64_t eventId) {
        const int64_t before = gold();
        ASSERT_TRUE(button && button->object()->active());
        // Click and withdrawal follow without a wait: the reply finds the event already gone from
        // the client, and its reward must be booked all the same.
        client.click(button);
        withdraw(eventId);
        wait();
        EXPECT_FALSE(events().getEventData(eventId));
        EXPECT_GT(gold(), before);
    };
    auto& days = *WindowManager::open<EventDataWindow>(true);
    const uint64_t week = find(EventDataType::Attendance_7, 7)->eventId;
    days.selectEventData(week);
    wait();
    takeAndWithdraw(cell<EventDataRewardListItem>(days, 0)->Btn_Reward, week);

    auto& steps = *WindowManager::open<EventAchievementWindow>(true);
    const uint64_t hunt = find(EventDataType::Achievement)->eventId;
    steps.selectEventData(hunt);
    wait();
    takeAndWithdraw(cell<EventAchievementRewardListItem>(steps, 0)->objReward, hunt);

    auto& pass = *WindowManager::open<EventPremiumPassWindow>(true);
    wait();
    const auto* const line = pass.rewardBody->itemGrid->getFirst()->get<EventPremiumPassRewardItem>();
    const auto today = events().getPremiumPassEventData(EventPremiumPassWindow::todayPassDay(), true);
    takeAndWithdraw(line->itemSubNormal->btnReward, today->eventId);
}

TEST(ReturningPlayers, AreWelcomedOnce) {
    TestClient client;
    TestGame game;
    uint64_t account = 0; // a new one
    // Each call is one log-in. The first makes the account, the later ones come back to it by its
    // id. Welcome means that the account has the event with the ending 33 and that the server does
    // not refuse its first day.
    const auto isWelcome = [&] {
        TestPlayer player(game, "Guest", "Crusader", 1, account);
        account = player.there().account->id;
        for (const auto& row : LiveEvents::ofAccount(player.there()).eventList) {
            if (row->eventId() % 1000 != 33) continue;
            NetMsg::EventDataRewardRequest request;
            request.eventId = row->eventId();
            request.day = 1;
            return player.refused(request).empty();
        }
        return false;
    };
    EXPECT_FALSE(isWelcome());
    // Six days away are too few, and that log-in starts the count again. Seven days after it are
    // enough.
    skipDays(6);
    EXPECT_FALSE(isWelcome());
    skipDays(7);
    EXPECT_TRUE(isWelcome());
    // He has just been here and has taken the gift, so a further log-in brings none.
    EXPECT_FALSE(isWelcome());
}

TEST_F(EventWindows, APassIsOverAfterItsDaysAndClosesWhenItIsWithdrawn) {
    auto& window = *WindowManager::open<EventPremiumPassWindow>();
    wait();
    ASSERT_TRUE(window.rewardBody->object()->active());
    const auto first = events().getPremiumPassEventDataSchema(PrePassDay::Day1, true);
    const auto withdrawDay = [&](uint32_t day) {
        withdraw(events().getPremiumPassEventData(day, true)->eventId);
        wait();
    };
    // The player's pass has reached its second day, and with that day withdrawn there is nothing
    // to show him. Day 1 still exists, so the window stays open and says that it is empty.
    first->day = 2;
    withdrawDay(2);
    EXPECT_TRUE(window.objEmpty->active());
    EXPECT_FALSE(window.rewardBody->object()->active());
    // Far beyond the last day: it must still say so, and not look for a day that does not exist.
    first->day = 99;
    WindowManager::Invalidate();
    wait();
    EXPECT_TRUE(window.objEmpty->active());
    // With the last part of the pass gone, there is no reason to stay open.
    withdrawDay(PrePassDay::Day1);
    EXPECT_FALSE(window.isActive());
}

// A slow line brings it in pieces, and any reward draws all windows anew.
TEST_F(EventWindows, StayAsTheyAreWhileAListIsOnItsWay) {
    // A piece of the list with nothing in it, as it may come before the events themselves.
    const NetMsg::GetEventDataList::Result_EventData first;
    const auto redraw = [&] {
        player.there().push(first);
        wait();
        // Draws while the list may still be incomplete. An empty piece must not be taken for the
        // news that there are no events, or the choice would be lost and the pass would close.
        WindowManager::Invalidate();
        wait();
    };
    auto& pages = *WindowManager::open<EventDataWindow>();
    wait();
    const uint64_t chosen = find(EventDataType::Attendance_7, 7)->eventId;
    pages.selectEventData(chosen);
    redraw();
    EXPECT_EQ(pages.selectedEventId(), chosen);
    // The same with a real request, which replaces the list under the open window.
    events().reqEventDataList();
    wait();
    EXPECT_EQ(pages.selectedEventId(), chosen);
    const auto& pass = *WindowManager::open<EventPremiumPassWindow>(true);
    wait();
    redraw();
    EXPECT_TRUE(pass.isActive());
}

// The client sees a new day some seconds late.
TEST_F(EventWindows, ADayCountsOnceForWhoTakesItsGiftAtMidnight) {
    auto& window = *WindowManager::open<EventDataWindow>();
    const uint64_t week = find(EventDataType::Attendance_7, 7)->eventId;
    window.selectEventData(week);
    wait(5);
    const int64_t toMidnight = TimeUtil::getNextGameDayTick() - TimeUtil::GetCurrentTick();
    // One second into the new day, which the server goes by at once, while the client's window
    // still shows the day before.
    SyncedClock::instance()->AddTestTick(toMidnight + DateTimeOffset::ticksPerSecond);
    tap(cell<EventDataRewardListItem>(window, 0)->Btn_Reward);
    wait(8);
    // Both the request and the client's own notice of midnight could count the new day. It must be
    // 2, not 3.
    EXPECT_EQ(events().getEventDataSchema(week)->day, 2);
}

} // namespace
} // namespace game
