/*
 * Plays through a battle pass on client and server: deeds are told to the server, points and
 * rewards show up in the window, and taps on it send the requests whose effect is then read from
 * both teams. The tests cover the free and the bought track, a full bag, a change to another pass
 * and the end of the event with rewards still open. A last test draws a single mission line
 * without any server.
 */
#include "client/events/battlepass/BattlePassEventHandler.h"
#include "client/events/battlepass/EventBattlePassItems.h"
#include "client/events/battlepass/EventBattlePassWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Templates.h"
#include "messages/chat/Mailbox.h"
#include "messages/events/BattlePass.h"
#include "messages/events/EventNotices.h"
#include "records/events/EventDataSchema.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/PlayedEvents.h"

namespace game {
namespace {

class BattlePassTest : public PlayedEvents {
protected:
    EventBattlePassWindow* window = nullptr;

    // The deed is told to the server's player, so the client learns of it only through messages.
    // The wait gives them time to arrive.
    void does(AchievementTaskType task, int32_t count) {
        Deed{task, {}, count}.tell(play.player.there());
        wait();
    }
    // The window pointer is set only here, so a test has to call this before it uses line or
    // lines, and again after the window has closed.
    void open() {
        tap(button(EventDataType::BattlePass));
        window = WindowManager::get<EventBattlePassWindow>(false);
        ASSERT_TRUE(window && window->isActive());
    }
    EventBattlePassRewardItem* line(std::size_t at) const {
        return window->rewardGrid->Objs()[at]->get<EventBattlePassRewardItem>();
    }
    std::size_t lines() const {
        // Rows that are no longer needed may stay in the grid switched off, so only the active
        // ones count.
        return static_cast<std::size_t>(std::ranges::count_if(
            window->rewardGrid->Objs(), [](const SceneObject* each) { return each->activeSelf(); }));
    }
    bool hasNews() {
        const auto* const badge = button(EventDataType::BattlePass)->object()->getInTree<NotifierWidget>();
        // A button without a badge counts as having no news.
        return badge && badge->notifyIcon->active();
    }
};

TEST_F(BattlePassTest, GivesForWhatThePlayerDoes) {
    EXPECT_FALSE(hasNews());
    does(AchievementTaskType::KillMonsterAny, 12);
    EXPECT_TRUE(hasNews());
    open();
    // Twelve kills finish the first hunting step and bring 5 points. The second line needs 20, so
    // its button stays hidden.
    EXPECT_EQ(window->pointValue->text, "(5 / 85)");
    const int64_t before = theirs().team.gold;
    EXPECT_FALSE(line(1)->itemSubNormal->btnReward->object()->active()) << "at 20 points";
    EXPECT_TRUE(line(0)->itemSubPremium->btnPremiumLock->active());
    tap(line(0)->itemSubNormal->btnReward);
    EXPECT_EQ(theirs().team.gold, before + 500);
    EXPECT_EQ(mine().team.gold, theirs().team.gold);
    EXPECT_TRUE(line(0)->itemSubNormal->markComplete->active());
    EXPECT_FALSE(hasNews());

    tap(window->Btn_MissionList);
    const auto* const hunt = window->missionGrid->getFirst()->get<EventBattlePassMissionItem>();
    // The count runs on from step to step: the second one starts at 12 of 50, not at 2.
    EXPECT_NE(hunt->missionText->text.find("step 2 (12/50)"), std::string::npos) << hunt->missionText->text;
    EXPECT_FLOAT_EQ(hunt->progress->value(), 12.0f / 50);
    // 12 + 200 kills go past the goal of 50. The same line, still on show, must turn to complete
    // without the list being opened again.
    does(AchievementTaskType::KillMonsterAny, 200);
    EXPECT_TRUE(hunt->objComplete->active());
}

TEST_F(BattlePassTest, HasATrackForThoseWhoBoughtIt) {
    does(AchievementTaskType::KillMonsterAny, 10);
    NetMsg::BattlePass_GetReward request;
    open();
    request.eventId = window->getParam<uint64_t>();
    request.isPremium = true;
    // Asked directly, past the locked button, to show that the server itself refuses the premium
    // track before the purchase.
    EXPECT_EQ(play.player.refused(request), "event.needpass");
    for (TeamInfo* const each : bothSides(play.player)) each->addCrystal({Platform::Character, {}, 30});
    int32_t told = 0;
    const EventLink hearing(PelandroMgr::EventCheck,
                            [&](auto what) { told += what == PelandroMgr::AddEventType::AE_BattlePass_Buy; });
    tap(window->Btn_BuyPass);
    tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    wait(1);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(line(0)->itemSubPremium->btnPremiumLock->active());
    EXPECT_TRUE(window->objBuyComplete->active());
    tap(line(0)->itemSubPremium->btnReward);
    // Of the 30 crystals the pass takes 20. The same request is now refused for another reason, as
    // the first reward is taken and the next one not yet reached.
    EXPECT_EQ(mine().GetTotalCrystal(), 10);
    EXPECT_EQ(play.player.refused(request), "event.notyet") << "once";
}

TEST_F(BattlePassTest, IsNotBoughtOnceItIsOver) {
    for (TeamInfo* const each : bothSides(play.player)) each->addCrystal({Platform::Character, {}, 30});
    open();
    tap(window->Btn_BuyPass);
    // The question whether to buy is still open when the event runs out. If it is still there
    // afterwards it is answered with Yes, and the crystals must stay at 30.
    skipDays(28);
    wait(2);
    ASSERT_FALSE(window->isActive());
    if (MessageWindow::isMessageWindowActive()) tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    wait(1);
    EXPECT_EQ(theirs().GetTotalCrystal(), 30);
}

// The window is kept between two openings.
TEST_F(BattlePassTest, AnotherPassHasItsOwnRewards) {
    open();
    EXPECT_EQ(lines(), 5u);
    auto other = std::make_unique<BattlePassData>(*Data::BattlePassTable()->Get(1));
    other->id = 2;
    // One free reward and no premium ones make a single line, against five before. Rows left over
    // from the first pass would show in the count.
    other->freeRewards.resize(1);
    other->premiumRewards.clear();
    changeable(*Data::BattlePassTable()).Add(std::move(other));
    for (const auto& event : LiveEvents::all(play.game.server)) {
        if (event->eventType != EventDataType::BattlePass) continue;
        NetMsg::EventGameList news;
        // The event is copied before its id and pass are changed, so the server's own event stays
        // as it is and only the client hears of the other one.
        news.list = {std::make_shared<EventDataInfo>(*event)};
        (*news.list)[0]->eventId += 500;
        (*news.list)[0]->checkValue = 2;
        play.player.there().push(news);
    }
    wait(1.5f);
    EXPECT_FALSE(window->isActive()) << "its event is over";
    open();
    EXPECT_EQ(lines(), 1u);
}

TEST_F(BattlePassTest, WhatComesByMailIsReceived) {
    does(AchievementTaskType::KillMonsterAny, 50);
    does(AchievementTaskType::CraftAny, 5);
    // The negative of the base size cancels it out and leaves no room in the bag. Only the
    // server's team is changed, since it decides where a reward goes.
    theirs().team.maxInventory = -Data::GameParameters()->getInventoryBaseSize();
    open();
    const std::size_t before = mailboxes.of(play.player.there()).mails->size();
    tap(line(1)->itemSubNormal->btnReward); // with the one before it
    EXPECT_EQ(toast(), textOf("toasts", "store.mailsent"));
    // One tap takes two rewards but brings one letter: the first line is gold, which needs no room
    // in the bag.
    EXPECT_EQ(mailboxes.of(play.player.there()).mails->size(), before + 1);
    EXPECT_TRUE(line(0)->itemSubNormal->markComplete->active());
    EXPECT_TRUE(line(1)->itemSubNormal->markComplete->active());
    EXPECT_FALSE(line(1)->itemSubNormal->btnReward->object()->active());
}

// The event ends before the player's eyes when he has paid for one track, and taken the first reward of the
// other one.
TEST_F(BattlePassTest, WhatHeHasReachedIsHisWhenItEnds) {
    does(AchievementTaskType::KillMonsterAny, 50);
    does(AchievementTaskType::CraftAny, 5);
    for (TeamInfo* const each : bothSides(play.player)) each->addCrystal({Platform::Character, {}, 30});
    open();
    tap(window->Btn_BuyPass);
    tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    tap(line(0)->itemSubNormal->btnReward);
    const std::size_t pets = theirs().petList.size();
    skipDays(28);
    wait(2);
    EXPECT_FALSE(window->isActive());
    const auto& mails = *mailboxes.of(play.player.there()).mails;
    const auto letter = std::ranges::find_if(
        mails, [](const auto& mail) { return mail->msg->find("Adventure pass") != std::string::npos; });
    ASSERT_NE(letter, mails.end());
    NetMsg::Mail_ReceiveReward request;
    // The window has closed with the event, so the letter's rewards are asked for directly by its
    // id.
    request.mailUids = {(*letter)->Id};
    const int64_t gold = theirs().team.gold;
    play.player.ask(request);
    // The free gold was taken before the end and must not come twice. The letter still holds the
    // potions and the pet, and the crystals stay at 30 - 20 = 10.
    EXPECT_EQ(theirs().team.gold, gold) << "that he has taken";
    EXPECT_EQ(theirs().inventory.countMaterial(itemNumber("HealingPotion")), 5);
    EXPECT_EQ(theirs().GetTotalCrystal(), 10);
    EXPECT_EQ(theirs().petList.size(), pets + 1);
}

TEST(BattlePassMission, AStepWithoutAGoalMovesNothing) {
    TestClient client;
    auto* const line =
        Templates::make<EventBattlePassMissionItem>("Ui/Widgets/EventBattlePassMissionItem", client.canvas());
    // The step is left at its defaults, without a goal. Progress must then be a plain 0: a
    // division of zero by zero would give a value that equals nothing, not even itself.
    const BattlePassAchievementStep step;
    BattlePassAchievementStatus status;
    status.curStepData = &step;
    status.taskType = AchievementTaskType::CraftAny;
    line->initListItem(status);
    EXPECT_EQ(line->progress->value(), 0);
    // The same line is filled again with an empty status, which has no step set, and must not be
    // marked as complete.
    line->initListItem({});
    EXPECT_FALSE(line->objComplete->activeSelf());
}

} // namespace
} // namespace game
