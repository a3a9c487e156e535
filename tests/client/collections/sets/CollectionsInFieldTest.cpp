// How heroes get to their collections, and what the battle has of them then.
#include "client/collections/sets/CollectionDetailWidget.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "server/Player.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/battle/StrikeDead.h"
#include "tests/support/client/Click.h"

namespace game {
namespace {

// Sets up a hero in a field on client and server alike, then checks three ways into the
// collections: the menu, the popup of a fallen hero and the notice after a reward. Two of the
// tests also follow the extra health into battle, one gained by completing a collection in its
// window, the other written into the teams with an end time. What is written straight into team
// data goes to both sides, since the closing difference check would otherwise find the test's own
// preparation.
TEST(CollectionsInField, TheMenuLeadsToMoreHealth) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    for (TeamInfo* each : bothSides(play.player)) {
        each->setCollectionImprinteds(4, {1});
        each->team.gold = 100;
    }
    const int64_t before = play.there().getMaxHp();
    MainMenuWindow& menu = *play.ui().mainMenuWindow();
    if (!menu.mainMenu.isActive()) click(menu.tabMainMenu);
    click(menu.mainMenu->Btn_Collection);
    auto* const window = WindowManager::get<CollectionWindow>(false);
    ASSERT_TRUE(window && window->isOpened());
    window->detail->Set(Data::CollectionTable()->Get(4));
    click(window->detail->Btn_Complete);
    EXPECT_GE(play.there().getMaxHp(), before + 200);
    EXPECT_EQ(play.difference(), "");
}

TEST(CollectionsInField, WhatOneBringsEndsWithIt) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    // The value comes from the server's hero, while both waits below watch the client's, so they
    // also show that the change travels across.
    const float before = play.there().getMaxHp();
    for (TeamInfo* each : bothSides(play.player))
        each->addCollectionsCompleted(4, TimeUtil::GetCurrentUSec() + 5);
    // The completion was written straight into the team data, so the server's player has to be
    // told by hand that it changed.
    play.player.there().changed();
    EXPECT_TRUE(play.client.until([&] { return play.hero().getMaxHp() > before; }, 3));
    EXPECT_TRUE(play.client.until([&] { return play.hero().getMaxHp() == before; }, 8));
    EXPECT_EQ(play.difference(), "");
}

TEST(CollectionsInField, FallenHeroesAreLedThere) {
    PlayedField play("WolfMeadow");
    strikeDead(play.there());
    HudPart<DieHelpPopUp>& help = play.ui().popups->dieHelp;
    ASSERT_TRUE(play.client.until([&] { return help.isActive(); }, 20));
    play.client.frames(30);
    play.client.click(help->btnCollection);
    EXPECT_TRUE(WindowManager::isOpened<CollectionWindow>());
    CloseBtn::DoClick();
    EXPECT_TRUE(play.client.until([&] { return help.isActive(); }, 5)) << "he still has to rise";
}

// A reward that completes something is worth a notice, which leads to its kind.
TEST(CollectionsInField, ANoticeTellsOfWhatCanBeFilled) {
    PlayedField play("Village");
    auto* const pushes = IngamePushManager::Instance.get();
    ASSERT_TRUE(pushes);
    // Exactly one notice counts as told. None at all and a duplicate both give false.
    const auto isTold = [&] {
        return std::ranges::count(pushes->Datas(), PushType::Collection_FullImprintable,
                                  &IngamePushManager::PushData::type) == 1;
    };
    const auto find = [&](const char* kind, uint64_t id) {
        RewardInfo reward;
        reward.items.edit().push_back(makeItem(kind, id));
        Session::instance()->applyReward(&reward);
    };
    // One item is not enough for a notice. Only the second one makes something ready to be filled.
    find("RedCape", 51);
    EXPECT_FALSE(isTold());
    find("Lantern", 52);
    ASSERT_TRUE(isTold());
    // Opening the window on another kind must leave the notice standing. Only the visit through
    // the notice, which preselects Costume, takes it away.
    WindowManager::open<CollectionWindow>(false, CollectionType::Item);
    CloseBtn::DoClick();
    EXPECT_TRUE(isTold()) << "he has looked at others";
    pushes->DoExecute("Collection_FullImprintable");
    const auto* const window = WindowManager::get<CollectionWindow>(false);
    ASSERT_TRUE(window && window->isOpened());
    EXPECT_EQ(window->preSelType, CollectionType::Costume);
    EXPECT_FALSE(isTold());
}

} // namespace
} // namespace game
