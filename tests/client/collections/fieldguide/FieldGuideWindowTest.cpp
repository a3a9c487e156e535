/*
 * Follows the weekly tasks of the field guide from a deed counted on the server to the reward
 * taken in the client. The fixture counts on the server's player, waits until the client's copy is
 * the same, and then reads or clicks the window. Which entries are listed depends on the week of
 * the game day, so the clock is moved to week 1 before each fixture test, and a test about another
 * week moves it on. The last test lets a hero fight instead of counting by hand.
 */
#include "client/collections/fieldguide/FieldGuideWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/collections/fieldguide/FieldGuideDetailWidget.h"
#include "client/collections/fieldguide/FieldGuideListWidget.h"
#include "client/collections/fieldguide/FieldGuideReceiver.h"
#include "client/collections/fieldguide/FieldGuideThumbnailWidget.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/net/stores/DataStore.h"
#include "client/news/NotifierManager.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Window.h"
#include "messages/travel/FieldGuide.h"
#include "server/Player.h"
#include "server/subjects/FieldGuide.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum FieldGuideType;

class FieldGuideWindowTest : public PlayedBag {
protected:
    FieldGuideWindowTest() {
        DataStore::init();
        // The receiver runs on a scene object of its own and not in the window, so progress and
        // badges reach the client in tests that open no window. It is started before the first
        // moveToWeek.
        SceneObject::create("starter")->add<Component>()->start(
            ModuleManager::AddModule<FieldGuideWindow::GlobalNetReceiver>());
        moveToWeek(1);
    }

    // The clock runs on to the next week of that number.
    void moveToWeek(int32_t week) {
        while (FieldGuideInfo::CheckWeek(TimeUtil::getGameDay()) != week) skipDays(1);
        // The loop above skips no day if the week already fits, and it would not end for a number
        // that CheckWeek does not return. The client learns of the new week later than the clock
        // does, hence the wait.
        EXPECT_TRUE(TestPlayer::soon([&] { return mine().getFieldGuideWeeks() == week; }));
    }

    // The server sees it and tells the client.
    void achieve(FieldGuideType type, const char* target, int32_t number) {
        FieldGuide::count(player.there(), type, target, number);
        // Comparing the bytes of the whole guide works for whatever type and target was counted,
        // so the caller need not say which entry should change.
        TestPlayer::soon(
            [&] { return bytesOf(mine().fieldGuideInfo) == bytesOf(player.theirs().fieldGuideInfo); });
        // An open window gets two frames to show the new numbers before a test reads them.
        client.frames(2);
    }
    FieldGuideWindow* open() {
        click(WindowManager::open<MenuWindow>()->Btn_FieldGuide);
        return WindowManager::get<FieldGuideWindow>(false);
    }
    static std::vector<int32_t> listed(const FieldGuideWindow& window) {
        std::vector<int32_t> ids;
        for (int32_t i = 0; i < window.list->count(); ++i) ids.push_back(window.list->at(i).id);
        return ids;
    }
    // The row is a place in the list, not an entry's id. A place beyond the end throws at at() and
    // fails the test.
    void choose(const FieldGuideWindow& window, std::size_t row) {
        click(window.list->grid->Objs().at(row)->get<FieldGuideListItem>());
    }
};

TEST_F(FieldGuideWindowTest, BringsRewardsForWhatWasDefeated) {
    achieve(Hunt, "Wolf", 14);
    achieve(Hunt, "Boar", 3);
    FieldGuideWindow* const window = open();
    ASSERT_TRUE(window && window->isActive());
    // Row 0 is entry 1, which the 14 wolves have completed. Row 1 is entry 6, where the boars
    // stand at 3 of 8.
    EXPECT_THAT(listed(*window), ElementsAre(1, 6, 2, 7));
    const auto* const boars = window->list->grid->Objs().at(1)->getInTree<FieldGuideThumbnailWidget>();
    EXPECT_EQ(boars->countText->text, "3/8");

    // Looks the row up on each call, so it tells the present state even if the list has been
    // filled again in between.
    const auto waits = [&](std::size_t row) {
        return window->list->grid->Objs().at(row)->get<FieldGuideListItem>()->notifier->activeSelf();
    };
    EXPECT_TRUE(waits(0) && !waits(1));
    const int64_t gold = mine().getPoint(RewardType::Gold);
    click(window->detail->btnSubmitCompleted);
    EXPECT_FALSE(waits(0));
    EXPECT_EQ(toast(), "You have your reward.");
    EXPECT_EQ(mine().getPoint(RewardType::Gold), gold + 100);
    EXPECT_TRUE(agrees());
    // The entry stays chosen after its reward was taken, so the same button can be clicked again.
    // It must only answer with a message.
    click(window->detail->btnSubmitCompleted);
    EXPECT_EQ(toast(), "You have taken that already.");

    click(window->btnGetSpecialReward);
    EXPECT_EQ(toast(), "Take more of the other rewards first.");
    // The boars reach 3 + 5 = 8 of 8. One reward taken was too few for the special one; this
    // entry's makes two, and that is enough.
    achieve(Hunt, "Boar", 5);
    choose(*window, 1);
    click(window->detail->btnSubmitCompleted);
    click(window->btnGetSpecialReward);
    EXPECT_EQ(toast(), "The special reward is yours.");
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("PowerStone")), 1);
    click(window->btnGetSpecialReward);
    EXPECT_EQ(toast(), "You have taken this week's special reward.");
    EXPECT_TRUE(agrees());
}

// A slow answer comes when the window has closed.
TEST_F(FieldGuideWindowTest, ItsBadgeGoesOutWithoutAnOpenWindow) {
    const auto waits = [] {
        // The notifier is updated by hand first, so that the check tells of the present and not of
        // the last update.
        NotifierManager::Update();
        return NotifierManager::check({NotifyType::Fieldguide}) > 0;
    };
    achieve(Hunt, "Wolf", 14);
    achieve(Hunt, "Boar", 3);
    EXPECT_TRUE(waits());
    // The request is sent without a click, so no window code can be what puts the badge out.
    NetMsg::FieldGuide_SubmitCompleted taking;
    taking.type = Hunt;
    taking.id = 1;
    player.ask(taking);
    EXPECT_FALSE(waits());
}

TEST_F(FieldGuideWindowTest, CountsWhatWasFound) {
    FieldGuideWindow* const window = open();
    click(window->tabs->object()->children().at(1)->get<TabMenu>());
    EXPECT_THAT(listed(*window), ElementsAre(4, 8, 9));
    RewardInfo found;
    found.materials.edit().push_back(std::make_shared<MaterialSchema>(0, itemNumber("HealingHerb"), 12));
    // The herbs come as an ordinary reward on the server and not through FieldGuide::count, so
    // this checks that gaining things is counted at all. Twelve of them complete entry 4.
    player.there().reward(&found);
    EXPECT_TRUE(TestPlayer::soon([] { return mine().isFieldGuideCompleted(4); }));
}

// He would read that he has the reward, and look for it in his bag.
TEST_F(FieldGuideWindowTest, TellsWhoseBagIsFullThatTheRewardComesByMail) {
    // Swords with rising ids fill the bag until the server finds no empty place. Each one needs an
    // id of its own.
    for (uint64_t id = 7000; player.theirs().getEmptyInventoryCount() > 0; ++id) give("WornSword_C", id);
    achieve(Acquisition, "HealingHerb", 10);
    FieldGuideWindow* const window = open();
    click(window->tabs->object()->children().at(1)->get<TabMenu>());
    click(window->detail->btnSubmitCompleted);
    EXPECT_EQ(toast(), "You have no room for that. It comes by mail.");
}

TEST_F(FieldGuideWindowTest, KeepsTheChosenEntryWhereNothingIsListed) {
    // Puts all entries of this type into week 2. The clock stands at week 1, so their tab has
    // nothing to list.
    for (const FieldGuideData* const each : Data::FieldGuideTable()->GetAll()) {
        if (each->type == Acquisition) changeable(*each).week = 2;
    }
    FieldGuideWindow* const window = open();
    client.frames(2);
    const std::string name = window->detail->tmp_title->text;
    click(window->tabs->object()->children().at(1)->get<TabMenu>());
    client.frames(2);
    EXPECT_THAT(listed(*window), IsEmpty());
    EXPECT_TRUE(window->detail->object()->active());
    EXPECT_EQ(window->detail->tmp_title->text, name);
    click(window->btnGetSpecialReward); // which there is none of
    EXPECT_EQ(toast(), "");
}

// The mark at its button goes by what it offers, also while its window is closed.
TEST_F(FieldGuideWindowTest, OffersWhatSuitsWhoPlaysNow) {
    std::vector<std::size_t> offered;
    for (const int32_t level : {3, 12, 1}) {
        // Only the client's level changes, and no window is open. Going 3, 12, 1 gives 3, 4 and 0
        // entries; the fall at the end shows that nothing is kept from the higher level.
        mine().team.level = level;
        offered.push_back(FieldGuideListWidget::offered(mine(), Hunt).size());
    }
    EXPECT_THAT(offered, ElementsAre(3, 4, 0));
}

// The special reward of the first week, and entries for level 0, would be the wrong ones.
TEST_F(FieldGuideWindowTest, BeginsAnewEachWeek) {
    FieldGuideWindow* const window = open();
    // Five wolves in week 1 leave some progress behind, so that there is something for the new
    // week to clear.
    achieve(Hunt, "Wolf", 5);
    moveToWeek(2);
    client.frames(2);
    EXPECT_THAT(listed(*window), ElementsAre(5, 11, 12));
    EXPECT_EQ(mine().getFieldGuideCompletingCount(1, 0), 0);

    achieve(Hunt, "Ogre", 1);
    achieve(Hunt, "Wolf", 15);
    for (const std::size_t row : {0, 1}) {
        choose(*window, row);
        click(window->detail->btnSubmitCompleted);
    }
    // Two of the three entries were taken, which opens the special reward. Week 2 brings a
    // KeenStone, where week 1 brings a PowerStone.
    click(window->btnGetSpecialReward);
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("KeenStone")), 1);

    // Passing through week 1 brings the same ids round a second time. If what was taken were
    // remembered by id alone, entry 5 and the special reward 13 would still count as taken.
    moveToWeek(1);
    moveToWeek(2); // the same entries again
    EXPECT_FALSE(player.theirs().isFieldGuideCompleted(5));
    EXPECT_FALSE(mine().isFieldGuideSpecialRewarded(13));
}

TEST(FieldGuide, FillsWhileAHeroHunts) {
    PlayedField play("WolfMeadow", "Crusader", 12);
    ModuleManager::instance().start(ModuleManager::AddModule<FieldGuideWindow::GlobalNetReceiver>());
    play.fight();
    // The clock is not moved here, so the entry depends on the week in which the test happens to
    // run.
    const int32_t entry = mine().getFieldGuideWeeks() == 1 ? 1 : 11; // which begins with wolves
    EXPECT_TRUE(play.client.until([&] { return mine().getFieldGuideCompletingCount(entry, 0) > 0; }, 200));
}

} // namespace
} // namespace game
