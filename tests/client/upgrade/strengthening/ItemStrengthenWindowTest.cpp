/*
 * Plays the strengthening of equipment: choosing a stone and a guard, the warning, the request,
 * and what the window shows of the answer. ItemStrengthenWindowTest works on a sword in the bag;
 * most of its tests either let the server decide or give the answer themselves through nextEnds().
 * Much of it is about time: answers that come late, a window that has been closed meanwhile, or a
 * yes to a question that is out of date. PlayedField serves the tests that need the hero's
 * surroundings, such as the lesson for beginners, which is followed page by page.
 */
#include "client/upgrade/strengthening/ItemStrengthenWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/strengthening/ItemStrengthenResultEff.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/items/ItemSlotType.h"
#include "messages/battle/Deaths.h"
#include "messages/character/Settings.h"
#include "messages/events/EventNotices.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/PressKey.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/MakeDetails.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using NetMsg::StrengthenItem;
using enum ItemStrengthenResult;

class ItemStrengthenWindowTest : public PlayedBag {
protected:
    std::shared_ptr<ItemSchema> sword = give("WornSword_C", 9);
    ItemStrengthenWindow* window = nullptr;

    // With the one that a beginner has, the nine stones make ten, which is the number the tests
    // compare with. The guardian stones are nine.
    void SetUp() override {
        for (const char* each : {"StrengthenStone_Weapon_01", "GuardianStone"}) giveStack(each, 9);
        for (TeamInfo* each : bothSides(player)) each->team.gold = 100000;
    }
    // The client shows the level and the server reckons with it, so both copies are set.
    void setLevel(uint8_t level) const {
        for (TeamInfo* each : bothSides(player)) each->findItem(9)->strengthen = level;
    }
    // Opens the window as a player does who looks at the sword.
    void open() {
        auto& details = makeDetails();
        details.ShowRow(sword);
        click(details.Btn_Strengthen);
        window = WindowManager::get<ItemStrengthenWindow>(false);
        ASSERT_TRUE(window && window->isActive());
    }
    void choose(MaterialSelectGrid& grid, const char* stone) { click(grid.iconOf(itemType(stone))); }
    int32_t stones() const { return player.team->inventory.countMaterial(6973); } // a beginner has one
    void chooseStone() { choose(*window->selectGrid, "StrengthenStone_Weapon_01"); }
    // In this mode the result appears inside the window. Otherwise ItemStrengthenResultEff opens
    // over it and locks the input until it is closed.
    void shortResults() { click(window->tabShortMode); }
    // The next attempt ends so. The server has settled it as the client has to.
    void nextEnds(ItemStrengthenResult result, const std::function<void(ItemSchema&)>& change = {}) {
        // Takes the place of the server's own handling: the reply carries a copy of the client's
        // sword, changed as the test wishes, and the request is kept in asked. The server's bag is
        // left as it was, so tests that use this do not compare both sides. The lambda holds
        // copies of result and change, since it runs after this function has returned.
        game.server.wire.answer<StrengthenItem>([=, this](const StrengthenItem& ask) {
            asked = ask;
            auto reply = std::make_shared<StrengthenItem::Result>(&ask);
            reply->item = std::make_shared<ItemSchema>(*sword);
            if (change) change(*reply->item);
            reply->result = result;
            return reply;
        });
    }
    // The player is warned, goes on and fails.
    void triesUnguarded() {
        nextEnds(ItemStrengthenResult::Failed);
        click(window->btn);
        EXPECT_EQ(messageText(), "If this fails, the equipment may be destroyed. Go on?");
        client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
        client.frames(3);
        EXPECT_EQ(asked.itemId, 9u);
        // None means that no guard was sent along, whatever the window may have shown before.
        EXPECT_EQ(asked.durabledownGuardType, ItemType::None);
    }
    StrengthenItem asked;
};

TEST_F(ItemStrengthenWindowTest, MakesASwordStronger) {
    setLevel(2);
    open();
    // Two texts in one comparison: "2" before and "3" after, not the number 23.
    EXPECT_EQ(window->tmp_before->text + window->tmp_after->text, "23");
    EXPECT_EQ(window->tmp_successRate->text, "0%");
    click(window->btn);
    EXPECT_EQ(sword->strengthen, 2) << "without a stone";
    MessageWindow::CloseWnd();
    chooseStone();
    // The chance depends on the stone: 0% without one, 100% for this step with one. The step costs
    // 150, so 100000 becomes 99850.
    EXPECT_EQ(window->tmp_successRate->text, "100%");
    EXPECT_EQ(window->tmp_price->text, "150");
    click(window->btn);
    EXPECT_EQ(sword->strengthen, 3);
    EXPECT_EQ(player.team->team.gold, 99850);
    EXPECT_TRUE(agrees());
    auto* const effect = WindowManager::get<ItemStrengthenResultEff>(false);
    ASSERT_TRUE(effect && effect->isActive());
    EXPECT_TRUE(effect->tmp_success->object()->active());
    EXPECT_EQ(effect->tmp_success->text, "It is +3 now!");
    EXPECT_EQ(effect->mat0->tmp_strengthen->text + effect->icon->tmp_strengthen->text, "+2+3");

    // Presses the pointer itself instead of clicking an object. The frames between press and
    // release let the effect see both.
    const auto tap = [&] {
        Input::press(Key::pointer);
        client.frames(2);
        Input::release(Key::pointer);
        client.frames(2);
    };
    tap();
    EXPECT_TRUE(effect->isActive()) << "the first tap only skips what moves";
    // The first tap moves the animation to its end, so that the result can be read; only the
    // second one closes the effect.
    EXPECT_EQ(effect->pd->time(), effect->pd->duration());
    tap();
    EXPECT_FALSE(effect->isActive());
    EXPECT_TRUE(window->isActive());
    EXPECT_EQ(window->tmp_after->text, "4");
}

// The back key works while all else is locked.
TEST_F(ItemStrengthenWindowTest, TheBackKeyEndsTheLockWithTheEffect) {
    open();
    chooseStone();
    click(window->btn);
    auto* const effect = WindowManager::get<ItemStrengthenResultEff>(false);
    ASSERT_TRUE(effect && effect->isActive());
    EXPECT_TRUE(CustomRaycaster::IsLocked());
    pressKey(Key::escape);
    client.frames(2);
    // Closing by key must also take the lock away. If the lock outlived the effect, the player
    // could tap nothing any more.
    EXPECT_FALSE(effect->isActive() || CustomRaycaster::IsLocked());
    EXPECT_TRUE(window->isActive()) << "it was not in front";
}

// The player waits no longer than 5 seconds, and takes another sword.
TEST_F(ItemStrengthenWindowTest, ALateAnswerLeavesTheOtherSwordAlone) {
    open();
    shortResults();
    chooseStone();
    game.server.wire.lag = 200;
    click(window->btn);
    // Clearing the lock stands for the end of the player's waiting. The answer is still on its way
    // for 200 frames when the window closes.
    LockUI::Clear();
    window->Close();
    // The fixture's sword is now the second one, since open() shows that member, while first keeps
    // the one that the answer is about.
    const auto first = std::exchange(sword, give("FineSword_C", 10));
    open();
    EXPECT_TRUE(client.until([&] { return first->strengthen == 1; }, 10)) << "it counts all the same";
    client.frames(5);
    // The late answer may change the first sword, but neither the item in the window nor its
    // effect, which would seem to be about the second.
    EXPECT_EQ(window->mainItem(), sword);
    EXPECT_FALSE(window->successEff->active());
}

// The result would lie over the fight that he has gone on to.
TEST_F(ItemStrengthenWindowTest, WhoHasGoneOnReadsHowItWent) {
    open();
    chooseStone();
    game.server.wire.lag = 200;
    click(window->btn);
    LockUI::Clear();
    window->Close();
    EXPECT_TRUE(client.until([&] { return sword->strengthen == 1; }, 10));
    client.frames(2);
    // Without short results the effect would open here. As the window is closed, the outcome is
    // told in a toast and nothing covers the screen.
    EXPECT_FALSE(WindowManager::isOpened<ItemStrengthenResultEff>());
    EXPECT_TRUE(toast().ends_with("It is +1 now!")) << toast();
}

// The player has agreed to the risks of +15. The first answer makes it +15, and his yes would try +16.
TEST_F(ItemStrengthenWindowTest, AYesIsForTheStepThatHeWasAskedAbout) {
    setLevel(14);
    open();
    shortResults();
    chooseStone();
    int attempts = 0;
    game.server.wire.answer<StrengthenItem>([&](const StrengthenItem& ask) {
        ++attempts;
        auto reply = std::make_shared<StrengthenItem::Result>(&ask);
        reply->item = std::make_shared<ItemSchema>(*sword);
        reply->item->strengthen = 15;
        return reply;
    });
    game.server.wire.lag = 200;
    // The first round presses the button and says yes, which sends the request. The second presses
    // again before the answer and leaves its question open, so that it is still there when the
    // sword changes.
    for (int i = 0; i < 2; ++i) {
        LockUI::Clear(); // he has waited for 5 seconds
        click(window->btn);
        ASSERT_NE(messageText(), "");
        if (i == 0) client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    }
    EXPECT_TRUE(client.until([&] { return sword->strengthen == 15; }, 10));
    // This yes belongs to the step from 14 to 15, but the sword is at 15 now. No request may
    // follow, and the wait of 10 seconds is long enough for one to arrive and be counted.
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    client.wait(10);
    EXPECT_EQ(attempts, 1);
}

// He was asked before the answer came, and does not know that his sword was in danger once already.
TEST_F(ItemStrengthenWindowTest, AYesOfBeforeTheAnswerIsNoFurtherAttempt) {
    setLevel(14);
    open();
    shortResults();
    chooseStone();
    nextEnds(Failed);
    // Empties the record of requests, so that the numbers below count only the attempts of this
    // test.
    game.server.wire.received.clear();
    game.server.wire.lag = 200;
    for (int i = 0; i < 2; ++i) {
        LockUI::Clear(); // he has waited for 5 seconds
        click(window->btn);
        ASSERT_NE(messageText(), "");
        if (i == 0) client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    }
    client.wait(8);
    // Here the level is still 14, as the attempt failed, so comparing levels would not tell that
    // the question is old. The window has to notice that an answer has come since it asked.
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_EQ(toast(), "The answer has come only now. See what became of it before you go on.");
    client.wait(8);
    EXPECT_EQ(game.server.wire.all<StrengthenItem>().size(), 1u);
    // A question that is asked after the answer counts again, so this yes sends the second
    // request.
    click(window->btn);
    client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    client.wait(8);
    EXPECT_EQ(game.server.wire.all<StrengthenItem>().size(), 2u) << "he knows now";
}

TEST_F(ItemStrengthenWindowTest, ShowsAndAsksWhatCanGoWrong) {
    setLevel(14);
    open();
    chooseStone();
    // In the order damage, loss of a level, destruction. The guard turns 30, 20 and 10 percent
    // into 15, 0 and 0.
    const auto risks = [&] {
        return window->damageProb->text + " " + window->downProb->text + " " + window->destroyProb->text;
    };
    EXPECT_EQ(risks(), "30% 20% 10%");
    click(window->btn);
    EXPECT_EQ(messageText(), "If this fails, the equipment may be destroyed. Go on?");
    client.click(MessageWindow::GetMessageWindow()->Btn_No);
    client.frames(2);
    // Saying no must cost nothing: all ten stones are still there.
    EXPECT_EQ(stones(), 10);

    choose(*window->guardGrid, "GuardianStone");
    EXPECT_EQ(risks(), "15% 0% 0%");
    EXPECT_TRUE(window->damageProbGuarded->active());
    nextEnds(Failed);
    shortResults();
    // The listener has to be in place before the button is pressed, as the event is told during
    // the attempt.
    std::vector<PelandroMgr::AddEventType> told;
    window->listen(PelandroMgr::EventCheck, [&](PelandroMgr::AddEventType event) { told.push_back(event); });
    click(window->btn);
    EXPECT_THAT(told, testing::ElementsAre(PelandroMgr::AddEventType::EnhanceEquip)) << "of every attempt";
    // Destruction is at 0% with the guard, so there is no warning. The attempt uses up one
    // guardian stone of nine even though it fails.
    EXPECT_EQ(messageText(), "");
    EXPECT_EQ(asked.durabledownGuardType, itemType("GuardianStone"));
    EXPECT_EQ(player.team->inventory.countMaterial(itemNumber("GuardianStone")), 8);
    EXPECT_EQ(window->tmp_fail->text, "+15 did not work out.");
    // After this tap no guard is chosen, so the next press warns again and offers not to ask any
    // more today.
    choose(*window->guardGrid, "GuardianStone");
    EXPECT_FALSE(window->failEff->active()) << "the next choice ends it";

    click(window->btn);
    client.click(MessageWindow::GetMessageWindow()->Btn_Other);
    client.frames(3);
    window->Close();
    open();
    chooseStone();
    click(window->btn);
    EXPECT_EQ(messageText(), "") << "not again today";
    // What is kept is the number of the day and not a yes or no. One day later it no longer equals
    // the current day, and the warning comes back by itself.
    EXPECT_EQ(ClientSaveData::ItemStrengthenHideWarningToday.get(), TimeUtil::getGameDay());
    skipDays(1);
    click(window->btn);
    EXPECT_NE(messageText(), "") << "but tomorrow, also in a window that is still open";
}

// The hero fights on behind the window.
TEST(Strengthening, PricesAndChancesFollowWhatHappensMeanwhile) {
    PlayedField play("Village", "Crusader", 12);
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<GlobalDropManager>());
    for (TeamInfo* each : bothSides(play.player)) {
        const auto sword = makeItem("WornSword_C", 9);
        sword->strengthen = 9;
        each->inventory.addItem(sword);
        each->inventory.addMaterial(itemNumber("StrengthenStone_Weapon_01"), 9);
        // One gold short of the price of 500 for this step, so that the smallest loot decides
        // whether the button can be pressed.
        each->team.gold = 499;
    }
    auto* const window = WindowManager::open<ItemStrengthenWindow>(false, play.player.team->findItem(9));
    play.client.frames(3);
    play.client.click(window->selectGrid->iconOf(itemType("StrengthenStone_Weapon_01")));
    play.client.frames(3);
    EXPECT_EQ(window->tmp_successRate->text, "65%");

    const auto event = std::make_shared<EventDataInfo>();
    event->eventId = 77;
    event->eventType = EventDataType::Hottime;
    event->subType = static_cast<uint32_t>(HotTimeType::ItemStrengthen);
    event->endTime = TimeUtil::GetCurrentUSec() + 15;
    event->rewards = {std::make_shared<EventRewardItemUnit>()};
    // The rate is a share of the chance and not added to it: 65% times 1.2 gives 78%, where adding
    // would give 85%.
    event->rewards[0]->rate = 0.2f;
    NetMsg::GlobalDropEventList hotTime;
    hotTime.eventDataInfos = {event};
    play.player.there().push(hotTime);
    EXPECT_TRUE(play.client.until([&] { return window->tmp_successRate->text == "78%"; }, 5));
    // No message tells of the end. The window has to see by itself that the time is over and go
    // back to 65%.
    EXPECT_TRUE(play.client.until([&] { return window->tmp_successRate->text == "65%"; }, 30));

    NetMsg::RewardNotify loot;
    loot.deadMonsterUid = 5;
    loot.reward = std::make_shared<RewardInfo>();
    loot.reward->points.edit().Add(RewardType::Gold, 1);
    play.player.there().push(loot);
    const auto* const button = window->btn->object()->get<ButtonHandler>();
    // No frame has run since the loot was sent, so the team still has 499. With the 1 gold it has
    // 500, and the open window must enable its button without being touched.
    EXPECT_FALSE(button->interactable());
    EXPECT_TRUE(play.client.until([&] { return button->interactable(); }, 5));
}

// At this level the guard changes no chance, though a failure can do harm.
TEST_F(ItemStrengthenWindowTest, AGuardThatCannotHelpHidesNoWarning) {
    // The row for the step to +15, which a sword of +14 takes. The row is edited in place, so a
    // copy is kept and written back at the end for the tests that follow.
    auto& step = changeable(*Data::ItemStrengthenTable()->GetUpgradeData(15, *sword->data()));
    const auto before = step;
    step.damageProbOnGuard = step.damageProb;
    step.downProbOnGuard = step.downProb;
    step.destroyProbOnGuard = step.destroyProb;
    setLevel(14);
    open();
    chooseStone();
    choose(*window->guardGrid, "GuardianStone");
    EXPECT_EQ(toast(), "A guardian stone does not help at this level.");
    // The guard was tapped, but the window must neither send it nor leave out the warning on its
    // account. All nine guardian stones remain.
    triesUnguarded();
    EXPECT_EQ(player.team->inventory.countMaterial(itemNumber("GuardianStone")), 9);
    step = before;
}

// He may have chosen not to be asked today.
TEST_F(ItemStrengthenWindowTest, TellsThatTheLastGuardIsGone) {
    // Takes eight of the nine, so the attempt below uses the last one. As it is guarded, it goes
    // ahead without a question.
    for (TeamInfo* each : bothSides(player)) each->inventory.takeMaterial(itemNumber("GuardianStone"), 8);
    setLevel(14);
    open();
    shortResults();
    chooseStone();
    choose(*window->guardGrid, "GuardianStone");
    nextEnds(Failed);
    click(window->btn);
    EXPECT_EQ(toast(), "That was your last guardian stone. Nothing protects your equipment now.");
}

// The player cannot take back a choice that he does not see.
TEST_F(ItemStrengthenWindowTest, AGuardIsReleasedWhenTheOperatorsCloseThem) {
    struct Operators : ContentLocks {
        bool closed = false;
        bool isLock(ContentLockType type, bool) override {
            return closed && type == ContentLockType::ItemStrengthenProtect;
        }
    } operators;
    setLevel(14);
    open();
    shortResults();
    chooseStone();
    choose(*window->guardGrid, "GuardianStone");
    // The guard has been chosen while it was still allowed. Invalidate() makes the window ask the
    // locks again, and it must then drop the guard and warn as if none had been chosen.
    operators.closed = true;
    WindowManager::Invalidate();
    triesUnguarded();
}

TEST_F(ItemStrengthenWindowTest, ADestroyedSwordVanishesAndTheWindowWithIt) {
    open();
    shortResults();
    chooseStone();
    nextEnds(Destroyed);
    click(window->btn);
    EXPECT_EQ(player.team->findItem(9), nullptr);
    EXPECT_FALSE(ItemDetailWindow::selectedBelong()) << "there is nothing to tell of it";
    // The sword is out of the bag at once, but the window stays so that the player can read what
    // happened. It closes only with his tap on the result.
    ASSERT_TRUE(window->isActive());
    EXPECT_EQ(window->destroyEff->text, "+1 did not work out. It is gone.");
    EXPECT_EQ(window->icon->state.state(), static_cast<int32_t>(ItemIconWidget::State::Normal));
    // The icon shows the sword until the destruction has played, and only then the empty frame.
    // The length is taken from the window, so the test follows if it changes.
    client.wait(window->delayForDestroyEffect);
    EXPECT_EQ(window->icon->state.state(), static_cast<int32_t>(ItemIconWidget::State::Empty2));
    click(window->btnDestoryed->get<Button>());
    EXPECT_FALSE(window->isActive());
}

TEST_F(ItemStrengthenWindowTest, ABrokenSwordIsHandedOnAsItIsInTheBag) {
    const TakenWays ways;
    open();
    shortResults();
    chooseStone();
    nextEnds(Damaged, [](ItemSchema& item) { item.SetFlag(ItemFlag::Broken); });
    click(window->btn);
    // The reply brings a copy that is broken. The window must take over its state into the sword
    // of the bag and keep pointing at that one, or mending it later would not be seen here.
    EXPECT_EQ(window->mainItem(), sword) << "not the copy of the reply";
    CloseBtn::DoClick(); // the back key does what a tap on the result does
    EXPECT_EQ(ways.all.back(), "ItemRestoreWindow");
    EXPECT_FALSE(window->isActive());
    sword->UnsetFlag(ItemFlag::Broken);
    EXPECT_FALSE(window->mainItem()->broken()) << "once it is mended";
}

// The server has taken a stone that the client has spent already.
TEST_F(ItemStrengthenWindowTest, TheSwordGetsStrongerEvenIfAStoneIsMissingInTheBag) {
    open();
    shortResults();
    chooseStone();
    nextEnds(Success, [](ItemSchema& item) { item.strengthen = 7; });
    // Called directly, so the request is out but not answered yet when the stones are taken from
    // the bag in the next line.
    window->OnBtn();
    player.team->inventory.removeMaterial(6973, 10);
    client.until([&] { return sword->strengthen == 7; }, 2);
    // A level of 7 can only come from the reply, as one attempt would otherwise lead from 0 to 1.
    // Stones that the client cannot find must not keep the reply from being applied.
    EXPECT_EQ(sword->strengthen, 7);
}

TEST_F(ItemStrengthenWindowTest, NothingIsAboveTheHighestLevel) {
    setLevel(20);
    window = WindowManager::open<ItemStrengthenWindow>(false, sword);
    chooseStone();
    EXPECT_FALSE(window->tmp_after->object()->active() || window->abilAfter->object()->active());
    // Two texts again: "0%" for the chance and "0" for the price. A stone can still be chosen, but
    // there is no next step to show or to pay for.
    EXPECT_EQ(window->tmp_successRate->text + window->tmp_price->text, "0%0");
    EXPECT_FALSE(window->damageProb->object()->active());
    click(window->btn);
    EXPECT_EQ(stones(), 10);
}

// --- The lesson for beginners ---

class StrengtheningLesson : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 3}; // the lesson's present is for his like
    // Declared after play, since it reads the bag that play brings and members are made in the
    // order of their declaration.
    const std::shared_ptr<ItemSchema> coat = mine().inventory.getEquipItem(ItemSlotType::Equip_Body);

    // Taps what each page points at, from the bag on. He knows what the windows say of themselves.
    void follow() {
        using enum TutorialInfoType;
        // Marks these lessons as seen by adding their bits to those of the team. Otherwise the
        // windows on the way would open their own pages, and the taps would land on those.
        for (const auto lesson : {Info_05, Info_06, Info_07, Info_08_1, Info_09_1, Info_09_2, Info_09_3})
            mine().team.tutorialState |= TutorialInfoTypeUtil::ConvertToBits(lesson);
        play.ui().start(ModuleManager::AddModule<TutorialMgr>());
        TutorialMgr::ableCheckTutorialType();
        play.ui().popups->beginnerTutorialPopUp->Show(TutorialInfoType::Info_E_Strengthen, nullptr);
        play.client.frames(15);
        play.client.click(play.ui().popups->beginnerTutorialPopUp->btnOpenTutorial);
        // Five taps, each on the object that the current page names. The 15 frames before each
        // give a window that was opened by the last tap time to appear.
        for (int page = 0; page < 5; ++page) {
            play.client.frames(15);
            play.client.click(Scenes::find<TutorialMainWindow>()->dataElement->page()->point);
        }
        play.client.frames(15);
    }
};

TEST_F(StrengtheningLesson, EndsWithAStrongerCoat) {
    follow(); // he gets stones for it
    EXPECT_EQ(coat->strengthen, 1);
    EXPECT_TRUE(play.client.until([] { return TutorialMgr::isShowTutorial(); }, 5)) << "a last word";
    EXPECT_TRUE(play.ui().holdsHero());
}

// What the bag's own lesson asks him to tap does what it says.
TEST_F(StrengtheningLesson, BeginsInTheBagWithTheWeapon) {
    using enum TutorialInfoType;
    // The lesson of the bag is left unmarked here, so opening the character window starts it
    // without a call from the test. Two taps lead from there to the weapon in the strengthening
    // window.
    for (const auto lesson : {Info_08, Info_09_1})
        mine().team.tutorialState |= TutorialInfoTypeUtil::ConvertToBits(lesson);
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TutorialMgr::ableCheckTutorialType();
    WindowManager::open<CharacterWindow>();
    for (int page = 0; page < 2; ++page) {
        play.client.frames(15);
        play.client.click(Scenes::find<TutorialMainWindow>()->dataElement->page()->point);
    }
    play.client.frames(15);
    const auto* const window = WindowManager::get<ItemStrengthenWindow>(false);
    ASSERT_TRUE(window && window->isActive());
    EXPECT_EQ(window->mainItem(), mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon));
}

TEST_F(StrengtheningLesson, PointsAtTheButtonForTheNextTry) {
    mine().team.tutorialState |= TutorialInfoTypeUtil::ConvertToBits(TutorialInfoType::Info_09_1);
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    TutorialMgr::ableCheckTutorialType();
    auto* const window = WindowManager::open<ItemStrengthenWindow>(false, coat);
    // Starts this one lesson on a window that is already open, instead of following the pages that
    // lead to it.
    TutorialMgr::ShowTutorial(window->object(), TutorialInfoType::Info_09_3);
    play.client.frames(15);
    const auto* const lesson = Scenes::find<TutorialMainWindow>();
    ASSERT_TRUE(lesson);
    const Rect& point = Rect::of(*lesson->dataElement->page()->point);
    // Compares areas on the screen: the marked one must cover the middle of the button, or the
    // player would be sent to tap beside it.
    EXPECT_TRUE(point.contains(Rect::of(*window->btn->object()).center()));
}

TEST_F(StrengtheningLesson, DoesNothingWithoutAStone) {
    // Refuses the change of state by which the player would get his stones. This has to be set up
    // before follow(), whose taps run through all pages just the same but strengthen nothing.
    play.game.server.wire.answer<NetMsg::ChangeTutorialState>(
        [](const auto& ask) { return refusal(&ask, "item.notfound"); });
    follow();
    EXPECT_EQ(coat->strengthen, 0);
    EXPECT_FALSE(WindowManager::isOpened<ItemStrengthenResultEff>());
}

} // namespace
} // namespace game
