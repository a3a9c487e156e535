// How badges lead a player from the main screen to what is new, and go when he has seen it.
#include "client/app/modules/ModuleManager.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/modes/BattleMenu.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/badges/NotifierWidget.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/skills/pets/PetWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftDataWidget.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "client/widgets/buttons/ContentsButton.h"
#include "data/craft/CraftTable.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Click.h"

namespace game {
namespace {

class MenuBadgesTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    MainMenuWindow& bar = *play.ui().mainMenuWindow();

    MenuBadgesTest() { play.keepPeace(); }

    void openMenu() {
        play.client.frames(3);
        // The tab is clicked just when the menu is shut, so this can be called whatever is open.
        if (!bar.mainMenu.isActive()) click(bar.tabMainMenu);
    }
    // Whether a badge is to be seen on it, or on something in it.
    static bool isMarked(const Component* control) {
        const auto badges = control->object()->allInTree<NotifierWidget>();
        // Having a badge widget says nothing, as it may have nothing to tell. What counts is
        // whether its icon is active.
        return std::ranges::any_of(badges, [](const auto* each) { return each->notifyIcon->active(); });
    }
    // The tabs with badges: "2 3".
    static std::string marked(const TabMenuGroupWidget& tabs) {
        // The numbers are places among the siblings, counted from 0 with hidden tabs included, so
        // they do not shift when a tab is hidden. Each active child must have a TabMenu, because
        // isMarked() goes straight through the pointer.
        std::string all;
        for (const SceneObject* const each : tabs.object()->children()) {
            if (each->active() && isMarked(each->get<TabMenu>()))
                all += (all.empty() ? "" : " ") + toText(static_cast<int32_t>(each->index()));
        }
        return all;
    }
};

TEST_F(MenuBadgesTest, ANewCostumeIsFoundInTheWardrobe) {
    openMenu();
    MenuWindow& menu = *bar.mainMenu.get();
    // Checked beforehand, so that the mark seen later can be put down to the cape.
    ASSERT_FALSE(isMarked(menu.Btn_Costume));
    RewardInfo reward;
    reward.items.edit().push_back(makeItem("RedCape", 901));
    Session::instance()->applyReward(&reward, {});
    EXPECT_TRUE(isMarked(bar.tabMainMenu) && isMarked(menu.Btn_Costume));
    click(menu.Btn_Costume);
    auto& window = *WindowManager::get<CostumeWindow>(false);
    EXPECT_NE(marked(*window.tabs), "");
    SceneObject* const tile = window.grid->Objs()[0];
    EXPECT_TRUE(isMarked(tile->get<ItemIconWidget>()));
    // Looking at the one new thing takes the mark off the tile, its tab and the button in the
    // menu. No frame passes in between, so the badges have to follow at once.
    click(tile->get<ItemIconWidget>());
    EXPECT_FALSE(isMarked(tile->get<ItemIconWidget>()));
    EXPECT_EQ(marked(*window.tabs), "");
    EXPECT_FALSE(isMarked(menu.Btn_Costume));
}

TEST_F(MenuBadgesTest, ANewRecipeIsFoundInItsJob) {
    const CraftData& recipe = *Data::CraftTable()->GetList().front();
    RewardInfo reward;
    reward.craftRecipes = {recipe.id};
    Session::instance()->applyReward(&reward, {});
    openMenu();
    EXPECT_TRUE(isMarked(bar.mainMenu->Btn_Craft));
    // Opened with the recipe, the window goes to the job it belongs to, so its row is among those
    // in the grid.
    auto& window = *WindowManager::open<ItemCraftWindow>(false, &recipe);
    play.client.frames(3);
    EXPECT_NE(marked(*window.tabs), "");
    EXPECT_NE(marked(*window.subtabs), "");
    for (SceneObject* const each : window.craftGrid->Objs()) {
        auto* const row = each->get<ItemCraftDataWidget>();
        // Rows may be unused or show other recipes. The right one is told by its address, which
        // works because the row points at the table's own entry.
        if (!each->active() || row->data() != &recipe) continue;
        EXPECT_TRUE(isMarked(row));
        click(row);
        EXPECT_FALSE(isMarked(row));
    }
    // This also guards the loop: had no row shown the recipe, nothing would have been clicked and
    // the tab would still be marked.
    EXPECT_EQ(marked(*window.tabs), "");
}

TEST_F(MenuBadgesTest, AThingForACollectionIsFoundThere) {
    // Things that the hero starts with could belong to a collection and mark the button already.
    // The inventory is changed directly here, so the event has to be fired by hand for badges to
    // be counted anew.
    Session::getTeamInfo()->inventory.items.clear();
    Session::fireInventoryModified();
    openMenu();
    ASSERT_FALSE(isMarked(bar.mainMenu->Btn_Collection));
    RewardInfo reward;
    reward.items.edit().push_back(makeItem("WornSword_C", 902));
    // The same sword, with the same uid 902, goes into the other inventory too, so that the two
    // agree when the reward is applied.
    play.player.theirs().inventory.addItem(makeItem("WornSword_C", 902));
    Session::instance()->applyReward(&reward, {});
    play.client.frames(3);
    EXPECT_TRUE(isMarked(bar.mainMenu->Btn_Collection));
    click(bar.mainMenu->Btn_Collection);
    EXPECT_NE(marked(*WindowManager::get<CollectionWindow>(false)->tabs), "");
    CloseBtn::DoClick();
    // The mark depends on what the bag holds now and not on the reward: without the sword it goes,
    // and with it the mark is back.
    Session::getTeamInfo()->inventory.removeItem(902);
    Session::fireInventoryModified();
    openMenu();
    EXPECT_FALSE(isMarked(bar.mainMenu->Btn_Collection)) << "it was put into the storage";
    Session::getTeamInfo()->inventory.addItem(makeItem("WornSword_C", 902));
    Session::fireInventoryModified();
    openMenu();
    EXPECT_TRUE(isMarked(bar.mainMenu->Btn_Collection)) << "and taken out again, which is no reward";
}

TEST_F(MenuBadgesTest, PointsForSkillsAndANewPetWaitUntilTheyAreSeen) {
    Session::getTeamInfo()->resetSkillPoints();
    // The points are changed behind the notifier's back, so it has to be told to look again. The
    // pet below needs the same.
    NotifierManager::Notify(NotifyType::Skill);
    openMenu();
    EXPECT_TRUE(isMarked(bar.mainMenu->Btn_Skill)) << "level 10 has brought points";
    play.player.bringPet("Owl");
    NotifierManager::Notify(NotifyType::Pet);
    play.client.frames(2);
    EXPECT_TRUE(isMarked(bar.mainMenu->Btn_Pet));
    click(bar.mainMenu->Btn_Pet);
    // Opening the window is enough for the pet to count as seen, without a click on it.
    CloseBtn::DoClick();
    openMenu();
    EXPECT_FALSE(isMarked(bar.mainMenu->Btn_Pet));
    click(bar.mainMenu->Btn_Skill);
    const auto* const window = WindowManager::get<SkillWindow>(false);
    // Unlike a pet, points are not done with by looking. The badge leads on into the window, to
    // whichever tab has points to spend.
    EXPECT_TRUE(isMarked(window->Tab_Skill) || isMarked(window->Tab_Mastery));
}

TEST_F(MenuBadgesTest, TicketsOfTheDayWaitInTheBattleMenu) {
    play.ui().start(ModuleManager::AddModule<ContentsUnlockStore>());
    // The badge need not be there at once, so a little more than a minute is allowed for it.
    EXPECT_TRUE(play.client.until([&] { return isMarked(bar.tabBattleMenu); }, 61));
    click(bar.tabBattleMenu);
    const BattleMenu& menu = *bar.battleMenu.get();
    EXPECT_TRUE(isMarked(menu.Btn_EXP));
    EXPECT_FALSE(isMarked(menu.Btn_GUILDBATTLE)) << "he has no guild";
    const auto& tile = *menu.Btn_EXP->object()->get<ContentsButton>();
    // The effect must be there first and then go. To wait for its absence alone would also succeed
    // if it had never begun.
    EXPECT_TRUE(tile.openEffect && play.client.soon([&] { return !tile.openEffect; }))
        << "it opens with sparks";
    // The visit does not use up the ticket, so the mark has to be there again on return, unlike
    // that of a costume once looked at.
    click(menu.Btn_EXP);
    click(bar.tabBattleMenu);
    EXPECT_TRUE(menu.object()->active() && isMarked(menu.Btn_EXP)) << "as long as he has one";
}

} // namespace
} // namespace game
