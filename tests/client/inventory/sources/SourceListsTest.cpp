/*
 * Tests the widgets that show where a thing is found and what can be made of it, and follows a tap
 * on their entries. A tap ends in the OnClick of a source or in the callback for a crafted item,
 * and from there in a window, the map or a toast that gives the reason why not. The fixture serves
 * the widgets in the bag; the last test uses a played battle instead and tries one source of each
 * kind.
 */
#include <gmock/gmock.h>

#include <set>

#include "client/app/modules/ModuleManager.h"
#include "client/field/maps/WorldMapWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/inventory/sources/CraftInfoManager.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Modal.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "data/craft/CraftData.h"
#include "data/items/ItemData.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/TakenWays.h"

namespace game {
namespace {

class SourceListsTest : public PlayedBag {
protected:
    Component& modules = *client.canvas()->add<Component>();
    SceneObject* const root = WindowManager::instance()->root->object();

    SourceListsTest() {
        modules.start(ModuleManager::AddModule<AcquirableInfoManager>());
        modules.start(ModuleManager::AddModule<CraftInfoManager>());
        // Comes after the module has been started, since Instance is needed here, and gives the
        // manager the team whose recipes the tooltips show.
        CraftInfoManager::Instance->OnLogIn(*player.team);
    }

    // Reads the text of one row. An index past the end throws from at() and so fails the test.
    static std::string lineOf(const AcquirableListWidget& list, std::size_t index) {
        return list.grid->Objs().at(index)->get<AcquirableListItem>()->text->text;
    }
};

TEST_F(SourceListsTest, TellsWhereAThingIsFound) {
    auto& list = *Templates::make<AcquirableListWidget>("Ui/Widgets/AcquirableListWidget", root);
    // One widget is filled again and again, so each call also shows that nothing is left of the
    // one before. The result tells whether there was a source, and the widget hides itself when
    // there was none.
    EXPECT_TRUE(list.Set(itemType("OgreTusk")));
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < list.grid->Objs().size(); ++i) lines.push_back(lineOf(list, i));
    EXPECT_THAT(lines, testing::IsSupersetOf({"[World boss] Ogre", "Ogre Den"}));
    EXPECT_FALSE(list.Set(itemType("RedCape")));
    EXPECT_FALSE(list.object()->active());
    // RedCape has no source of its own. Once WolfPelt represents it, the sources of the pelt are
    // listed in its place.
    changeable(*Data::GetItemData(itemType("RedCape"))).representativeId = itemType("WolfPelt");
    EXPECT_TRUE(list.Set(itemType("RedCape"))) << "the other one stands for it";
    EXPECT_TRUE(list.object()->active());
    EXPECT_TRUE(list.SetPet("Fox"));
    EXPECT_TRUE(list.SetVehicle("Pony"));
}

// A tap closes the tooltip, and the map shows where it is.
TEST_F(SourceListsTest, LeadsThere) {
    auto& tooltip = *Templates::make<ItemTooltip>("Ui/ItemTooltip", root);
    tooltip.Show(itemType("HealingHerb"), root);
    client.frames(2);
    // The second row is "Wolf Meadow: gather it", a source with a field, so the tap has a place to
    // show on the map.
    click(tooltip.wndItem->acquirable->grid->Objs().at(1)->get<AcquirableListItem>());
    EXPECT_FALSE(tooltip.object()->active());
    EXPECT_TRUE(WindowManager::isOpened<WorldMapWindow>());
}

TEST_F(SourceListsTest, LeadsToWhatCanBeMadeOfIt) {
    auto& tooltip = *Templates::make<ItemTooltip>("Ui/ItemTooltip", root);
    // Gives the tooltip two frames to lay itself out before it is scrolled, and two more after
    // that, so the icon is in its final place when it is clicked.
    const auto show = [&](const char* material) {
        tooltip.Show(itemType(material), root);
        client.frames(2);
        tooltip.object()->getInTree<ScrollView>()->setNormalizedPosition({}); // below where it is found
        client.frames(2);
    };
    show("GoblinEar");
    click(tooltip.wndItem->craftableGrid->grid->getFirst()->get<CraftIconWidget>());
    EXPECT_FALSE(tooltip.object()->active());
    const auto* const crafting = WindowManager::get<ItemCraftWindow>(false);
    ASSERT_TRUE(crafting && crafting->isActive());
    EXPECT_EQ(crafting->selected()->id, itemType("HuntersBelt"));

    // Begins to record here, after the belt, so the crafting above is not in the list.
    const TakenWays taken;
    show("RuneStone_Might");
    click(tooltip.wndItem->craftableGrid->grid->getFirst()->get<CraftIconWidget>());
    const auto rune = AcquirableInfoManager::GetAcquirableDatasItem(itemType("RuneOfMight")).at(0);
    EXPECT_EQ(rune->BuildString(), "Craft it: Rune making 1");
    rune->OnClick();
    // One entry comes from the tap on the icon, the other from OnClick of the source. Both ways
    // have to lead to the window for runes and not to the usual crafting.
    EXPECT_EQ(taken.all, (std::vector<std::string>{"RuneCreateWindow", "RuneCreateWindow"}));
}

TEST_F(SourceListsTest, SaysWhyItDoesNotLeadThere) {
    // Clicks the sources of an item whose line begins as given and returns the toast, or an empty
    // text if none is shown. Skipping the old toast first keeps an earlier message from being
    // taken for the answer.
    const auto told = [&](const char* item, std::string_view line) {
        Toast::SkipToast();
        for (const auto& source : AcquirableInfoManager::GetAcquirableDatasItem(itemType(item))) {
            if (source->BuildString().starts_with(line)) source->OnClick();
        }
        return Toast::isShown() ? toast() : "";
    };
    EXPECT_EQ(told("FineSword_C", "Craft it"), "You are not skilled enough to make that.");
    EXPECT_EQ(told("SmallHealingPotion", "Craft it"), "");
    // An empty text would also come back if no line had matched. The open window proves that the
    // click was made and led somewhere.
    EXPECT_TRUE(WindowManager::isOpened<ItemCraftWindow>());
    EXPECT_EQ(told("OgreTusk", "[World boss]"), "You can do that only from an open field.");

    // A source can name a recipe that does not exist. Its text is then empty, and a click answers
    // with a toast.
    AcquirableData gone(ContentType::Craft);
    gone.craftId = ItemType{987654};
    EXPECT_EQ(gone.BuildString(), "");
    Toast::SkipToast();
    gone.OnClick();
    EXPECT_EQ(toast(), "You do not know that recipe yet.");
}

TEST_F(SourceListsTest, ShowsWhatAMaterialIsGoodFor) {
    auto& grid = *Templates::make<CraftableGrid>("Ui/Widgets/CraftableGrid", root);
    ItemType chosen{};
    grid.Set(itemType("GoblinEar"), [&](ItemType crafted) { chosen = crafted; });
    // The ear is good for two things, and the count is that of the whole list. The callback gets
    // the item that is made, not the material.
    EXPECT_EQ(grid.tmp_count->text, "x2");
    click(grid.grid->getFirst()->get<CraftIconWidget>());
    EXPECT_EQ(chosen, itemType("HuntersBelt"));
    grid.Set(itemType("RedCape"), {});
    EXPECT_FALSE(grid.object()->active());

    auto& few = *SceneObject::create("few", root)->add<CraftableWidget>();
    const auto label = SceneObject::create("more", few.object())->add<Label>();
    few.tmp_noShowCount = label;
    // There is room for one icon here while the ear has two uses, so the label counts what is not
    // shown: 2 - 1 gives "X 1".
    few.craftables = {Templates::make<CraftIconWidget>("Ui/Widgets/CraftIconWidget", few.object())};
    few.Set(itemType("GoblinEar"), {});
    EXPECT_EQ(label->text, "X 1");
    EXPECT_EQ(few.craftables[0]->itemType(), itemType("HuntersBelt"));
    few.Set(itemType("RedCape"), {});
    // With nothing to make, both the icon and the label have to be off; either one left on fails
    // this.
    EXPECT_FALSE(few.craftables[0]->object()->active() || label->object()->active());
}

// Whatever kind of battle a thing of the sample game comes from.
TEST(SourcesOfThings, EachLeadsSomewhereOrSaysWhyNot) {
    PlayedBattle play;
    play.ui().start(ModuleManager::AddModule<AcquirableInfoManager>());
    const MainMenuWindow& bar = *play.ui().mainMenuWindow();
    // Closes windows, dialogs and toasts of the source before, so whatever is open after the click
    // was opened by it. A toast counts as an answer, too. The bar is part of the screen and may be
    // the last active window without any click, so it does not count.
    const auto leads = [&](const AcquirableData& source) {
        CloseBtn::Clear();
        if (bar.GetBattleWindow()) bar.GetBattleWindow()->Close();
        Modal::instance()->AllClose();
        Toast::SkipToast();
        source.OnClick();
        const WidgetWindow* const top = CloseBtn::getLastActive();
        return Toast::isShown() || bar.GetBattleWindow() || Modal::instance()->isModalActive() ||
               (top && top != &bar);
    };
    std::set<ContentType> seen;
    for (const ItemData* const item : Data::GetItemDataAll()) {
        for (const auto& source : AcquirableInfoManager::GetAcquirableDatasItem(item->id)) {
            // insert reports true just for a kind not seen before, so each kind is clicked once,
            // with the first item that has it.
            if (seen.insert(source->contentType).second) EXPECT_TRUE(leads(*source)) << source->BuildString();
        }
    }
    // Without this the test would also pass if no item had a source. At least six kinds must have
    // been tried.
    EXPECT_GT(seen.size(), 5U);
}

} // namespace
} // namespace game
