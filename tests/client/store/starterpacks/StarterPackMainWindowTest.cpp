/*
 * Buys a starter pack and plays through its days: rewards are taken, the calendar moves on, events
 * arrive and end. Each test starts with buy, which readies the server's events and the client's
 * event manager and hands the store's answer to the client's own handler, so that the pack's
 * window opens as a result. The tests then tap tiles in that window and compare toasts, marks and
 * goods, partly in both copies of the player's data, his client's (mine) and the server's
 * (theirs).
 */
#include "client/store/starterpacks/StarterPackMainWindow.h"

#include "client/events/steps/EventAchievementWindow.h"
#include "client/news/badges/NotifierWidget.h"
#include "client/news/events/EventDataManager.h"
#include "client/store/rules/StoreHelper.h"
#include "messages/events/EventNotices.h"
#include "messages/store/BuyItem.h"
#include "server/Player.h"
#include "server/subjects/events/LiveEvents.h"
#include "tests/support/BothSides.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/Told.h"
#include "tests/support/client/TraderVisit.h"
#include "tests/support/login/TestEdition.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

// Both helpers below work on one session: buy has to come first, for the days are read from the
// window that it returns.
class StarterPacks : public TraderVisit {
protected:
    // Buys the pack as the store's windows do.
    StarterPackMainWindow* buy(EventRestrictType forWhom) {
        // Has to be set before the client asks for its list of events, or it would learn the old
        // restriction.
        for (const auto& event : LiveEvents::all(play.game.server))
            if (event->eventType == EventDataType::StarterPack) event->restrictType = forWhom;
        // The manager has to run before Instance is used in the next line.
        play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
        EventDataManager::Instance->reqEventDataList();
        rest();
        giveGold(1500);
        // The test never opens the window itself: the handler of the reply does it, and null is
        // returned below if it did not.
        ask(&play.ui(), buyOne("FirstWeek"),
            [](const NetMsg::BuyItem::Result& reply) { StoreHelper::onBuyResult(reply); });
        rest();
        return WindowManager::isOpened<StarterPackMainWindow>()
                   ? WindowManager::get<StarterPackMainWindow>(false)
                   : nullptr;
    }
    // Days count from 1 and the grid from 0: day 1 is element 0, day 7 is element 6.
    static StarterPackListItem& day(const StarterPackMainWindow& window, int32_t number) {
        return *window.curPanel()
                    ->mainGrid->Objs()
                    .at(static_cast<std::size_t>(number - 1))
                    ->get<StarterPackListItem>();
    }
    // The rest after the skip gives the client time to notice the new day, as nothing here reloads
    // the window.
    void pass(int32_t days) {
        skipDays(days);
        rest(7);
    }
};

TEST_F(StarterPacks, HaveSomethingForEachDay) {
    StarterPackMainWindow* const window = buy(EventRestrictType::User);
    ASSERT_TRUE(window);
    // Counted first, so that potions he already had do not matter.
    const int32_t potions = count(theirs(), "HealingPotion");
    click(day(*window, 2).rewardItemWidget);
    EXPECT_EQ(toast(), "That day is still to come.");
    click(day(*window, 1).Btn_Reward);
    EXPECT_EQ(toast(), "It is yours!");
    click(day(*window, 1).rewardItemWidget);
    EXPECT_EQ(toast(), "You have taken this already.");
    // Day 1 gives ten. Had the later tap on the same tile given them again, there would be 20
    // more.
    for (const TeamInfo* const each : bothSides(play.player))
        EXPECT_EQ(count(*each, "HealingPotion"), potions + 10);

    pass(1);
    pass(1);
    EXPECT_TRUE(day(*window, 3).today->activeSelf()) << "it follows the calendar by itself";
    // Day 3 has come, so 2 and 3 are taken without waiting. Each of 4 to 7 waits one day more,
    // which makes the last one fall on day 7.
    for (int32_t number = 2; number <= 7; ++number) {
        if (number > 3) pass(1);
        click(day(*window, number).Btn_Reward); // also the one that was missed
    }
    // The last reward ends the pack: its window goes, a message takes its place and the manager no
    // longer knows of a pack.
    EXPECT_FALSE(window->isOpened());
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    EXPECT_FALSE(EventDataManager::Instance->isHasStarterPack());
    EXPECT_EQ(mine().getPoint(RewardType::Crystal), theirs().getPoint(RewardType::Crystal));
}

TEST_F(StarterPacks, HaveRoomForTheirDays) {
    using enum StarterPackPanel::PanelType;
    // The smallest panel with enough room is chosen: 7 days still fit into the first, 8 need that
    // for 14, and 15 need that for 28.
    for (const auto& [days, type] :
         {std::pair(7, Type_7), {8, Type_14}, {14, Type_14}, {15, Type_28}, {28, Type_28}})
        EXPECT_EQ(StarterPackPanel::typeFor(days), type) << days;
    StarterPackMainWindow* const window = buy(EventRestrictType::User);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->curPanel()->curType, Type_7);
    EXPECT_EQ(std::ranges::count_if(window->workPanels, [](const auto& each) { return each->isActive(); }),
              1);
}

TEST_F(StarterPacks, BeginWithTheFirstOne) {
    StarterPackMainWindow* const window = buy(EventRestrictType::User);
    ASSERT_TRUE(window);
    const std::string first = window->title->text;
    const uint64_t pack = EventDataManager::Instance->getAbleStarterPackIds().front();
    // A copy with its own id and title, so that the first pack stays as it is and the two can be
    // told apart.
    const auto another = std::make_shared<EventDataInfo>(*EventDataManager::Instance->getEventData(pack));
    another->eventId = pack + 1;
    another->title = "The second week";
    // The pack has to be in the account's list as well as in the message below, which brings only
    // its description.
    auto& rows = Session::getUserEventInfo()->eventList.edit();
    rows.push_back(std::make_shared<EventDataSchema>(1, *another));
    NetMsg::EventData_NewData begun;
    begun.eventDataInfos = {another};
    play.player.there().push(begun);
    play.player.there().push(NetMsg::EventData_DeleteData()); // his packs are listed anew
    rest();
    // Element 1 is the second tab. The window is closed with this one chosen, so opening at the
    // first again is no accident.
    click(window->tabGrid->Objs().at(1)->get<TabMenu>());
    EXPECT_EQ(window->title->text, "The second week");
    window->Close();
    rest();
    WindowManager::open<StarterPackMainWindow>();
    rest();
    EXPECT_EQ(window->title->text, first);
}

TEST_F(StarterPacks, CloseWithTheirEvent) {
    StarterPackMainWindow* const window = buy(EventRestrictType::User);
    ASSERT_TRUE(window);
    NetMsg::EventData_DeleteData over;
    // Names each pack that the client can use, so none is left for the window to show.
    over.eventIds = EventDataManager::Instance->getAbleStarterPackIds();
    play.player.there().push(over);
    rest();
    EXPECT_FALSE(window->isOpened());
}

TEST_F(StarterPacks, TheWayThereTellsThatADayWaits) {
    StarterPackMainWindow* const window = buy(EventRestrictType::User);
    ASSERT_TRUE(window);
    SceneObject& way = *play.ui().mainMenuWindow()->Btn_StarterPack->object();
    // Looks the icon up at each call, so the same check serves before the reward, after it and on
    // the next day.
    const auto waits = [&] { return way.getInTree<NotifierWidget>(true)->notifyIcon->activeSelf(); };
    EXPECT_TRUE(way.activeSelf() && waits());
    click(day(*window, 1).Btn_Reward);
    EXPECT_FALSE(waits());
    pass(1);
    EXPECT_TRUE(waits());
}

// Kept with the account, they could be taken again.
TEST_F(StarterPacks, OfACharacterKeepTheirDaysWithHim) {
    StarterPackMainWindow* const window = buy(EventRestrictType::Character);
    ASSERT_TRUE(window);
    click(day(*window, 1).Btn_Reward);
    EXPECT_TRUE(day(*window, 1).completed->activeSelf());
    const uint64_t pack = EventDataManager::Instance->getAbleStarterPackIds().front();
    // Bits go by the number of the day. The mark has to be with the character, while the account's
    // list knows nothing of the pack.
    EXPECT_TRUE(mine().findEventDataSchema(pack)->checkRewardInfoBit(1));
    EXPECT_FALSE(Session::getUserEventInfo()->GetEventDataSchema(pack));
    pass(1);
    click(day(*window, 2).Btn_Reward);
    EXPECT_TRUE(mine().findEventDataSchema(pack)->checkRewardInfoBit(2)) << "the next day has come";
}

TEST_F(StarterPacks, GoWhenTheirTimeIsOver) {
    StarterPackMainWindow* const window = buy(EventRestrictType::User);
    ASSERT_TRUE(window);
    TestEdition edition; // which ends them some time after their last day
    edition.settings.buildStage = BuildStage::BIRCH;
    // The pack's seven days, the time allowed after them and one day more, which is surely past
    // the end.
    pass(7 + EventDataInfo::StartPackMaxPeriod + 1);
    EXPECT_FALSE(window->isOpened());
}

// Special achievements are chapters and recipes: these have no page among the others.
TEST_F(StarterPacks, OnlyEventsWithAPageOpenOne) {
    ASSERT_TRUE(buy(EventRestrictType::User));
    std::shared_ptr<EventDataInfo> event;
    for (const auto& each : LiveEvents::all(play.game.server)) {
        // Keeps the first achievement event that the client knows too: if it has no data for one,
        // the search goes on.
        if (!event && each->eventType == EventDataType::Achievement)
            event = EventDataManager::Instance->getEventData(each->eventId);
    }
    ASSERT_TRUE(event);
    // Made by hand, without a purchase, so that the same reply can be given to the handler twice.
    NetMsg::BuyItem::Result reply;
    reply.storeId = "FirstWeek";
    reply.reward = std::make_shared<RewardInfo>();
    reply.reward->contentOpen.edit().eventSchemas = {std::make_shared<EventDataSchema>(1, *event)};
    // Puts in the special kind and keeps the former one, which is restored below. Only this
    // differs between the two replies, so it alone decides whether the page opens.
    const auto task =
        std::exchange(event->rewards->front()->achievementTaskType, AchievementTaskType::SpecialCraft);
    StoreHelper::onBuyResult(reply);
    rest();
    EXPECT_FALSE(WindowManager::isOpened<EventAchievementWindow>());
    event->rewards->front()->achievementTaskType = task;
    StoreHelper::onBuyResult(reply);
    rest();
    EXPECT_TRUE(WindowManager::isOpened<EventAchievementWindow>());
}

} // namespace
} // namespace game
