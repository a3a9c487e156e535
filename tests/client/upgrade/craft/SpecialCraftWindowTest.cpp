/*
 * Plays a special craft through its window, from choosing what to make to closing the result, and
 * compares the client's team with the server's afterwards. A press on the prepare button reports
 * the first condition that is still unmet, so the long test meets them in order: the target, the
 * materials, the item. The short test covers the filter by what the character can wear.
 */
#include "client/upgrade/craft/SpecialCraftWindow.h"

#include "client/upgrade/craft/SpecialCraftCells.h"
#include "data/craft/SpecialCraftTable.h"
#include "data/framework/Data.h"
#include "messages/craft/CraftItem.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class SpecialCraftWindowTest : public PlayedBag {
protected:
    SpecialCraftWindow& window = *WindowManager::open<SpecialCraftWindow>();

    static SceneObject* cell(const SmartGrid& grid, std::size_t place) { return grid.Objs().at(place); }
    std::string prepare() {
        // Drops a message left from an earlier press, so the text returned belongs to this one; an
        // empty string means the press raised no complaint.
        Toast::SkipToast();
        client.frames(2);
        client.click(window.Btn_CraftPrepare);
        client.frames(2);
        return Toast::isShown() ? toast() : "";
    }
};

TEST_F(SpecialCraftWindowTest, MakesABetterSwordOfAGoodOne) {
    const auto sword = give("WornSword_B", 900);
    // Both the client's and the server's copy get level 3, which the made sword has to carry on.
    sword->strengthen = player.theirs().findItem(900)->strengthen = 3;
    EXPECT_EQ(prepare(), "Choose what to make first.");
    EXPECT_FALSE(window.selectItemGrid->nothing->activeSelf()) << "he has a sword";
    click(cell(*window.craftGrid, 1)->get<SpecialCraftDataWidget>());
    EXPECT_TRUE(window.selectItemGrid->nothing->activeSelf()) << "but no bow";
    click(cell(*window.craftGrid, 0)->get<SpecialCraftDataWidget>());
    EXPECT_EQ(window.body_resultstr->text, "--");
    EXPECT_EQ(prepare(), "You do not have all that it takes.");
    giveStack("IronOre", 6);
    giveStack("OgreTusk", 1);
    // The materials went into the bag directly, so the window is told to look again before the
    // next press.
    window.Invalidate();
    EXPECT_EQ(prepare(), "Choose an item that is good enough for it.");
    click(cell(*window.selectItemGrid, 0)->get<SpecialSelectItemWidget>()->icon);
    EXPECT_EQ(window.body_resultstr->text, "3");
    Inventory::lockItem(*sword, true); // locked ones are offered, too
    Inventory::lockItem(*player.theirs().findItem(900), true);
    player.team->team.gold = player.theirs().team.gold = 1000;
    window.Invalidate();
    EXPECT_EQ(prepare(), "");
    ASSERT_TRUE(window.resultWindow->isActive());
    click(window.resultWindow->btnCraft);
    ASSERT_TRUE(client.until([&] { return window.resultWindow->btnClose->object()->active(); }, 5));
    EXPECT_EQ(window.resultWindow->tmp_resultCount->text, "1 of 1 turned out well");
    EXPECT_FALSE(player.team->findItem(900));
    // The made sword has an id the test cannot know, so it is looked for by type.
    const auto made = player.team->inventory.FindAllItems(
        [](const auto& item) { return item.type == itemNumber("WornSword_A"); }, false);
    ASSERT_EQ(made.size(), 1u);
    EXPECT_EQ(int{made[0]->strengthen}, 3);
    // The craft costs 150 gold: 1000 - 150 = 850.
    EXPECT_EQ(player.team->team.gold, 850);
    EXPECT_TRUE(agrees());
    click(window.resultWindow->btnClose);
    EXPECT_FALSE(window.resultWindow->isActive());

    // An answer that comes now is about another sword than the one that he prepares.
    give("WornSword_B", 901);
    // The window now prepares 901 while the answer names 900, so the craft button has to stay.
    window.resultWindow->prepareSpecialCraft({901});
    auto old = std::make_shared<NetMsg::SpecialCraftResultUidUnit>();
    old->orguid = 900;
    window.resultWindow->resultSpecialCraft({old});
    EXPECT_TRUE(window.resultWindow->btnCraft->object()->active());
    CloseBtn::DoClick();
    EXPECT_TRUE(window.isActive() && !window.resultWindow->isActive());
}

TEST_F(SpecialCraftWindowTest, ListsOnlyWhatTheCharacterWears) {
    EXPECT_EQ(window.craftGrid->Objs().size(), 6u);
    click(window.selectTabs);
    int32_t shown = 0;
    // Filtered cells can stay in the grid as inactive objects, so the active ones are counted,
    // each adding 1.
    for (SceneObject* const each : window.craftGrid->Objs()) shown += each->activeSelf();
    EXPECT_EQ(shown, 2) << "two swords";
}

} // namespace
} // namespace game
