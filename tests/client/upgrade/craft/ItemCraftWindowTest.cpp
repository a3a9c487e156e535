/*
 * Plays the making of things from recipes. The first test goes all the way from the main menu in a
 * running village; the others open the window directly or try its filter and tables alone. The
 * window filters and sorts the recipes, keeps one selected, checks job level, materials and price
 * on a click, and shows the result once the server has answered. Gold and materials are set on
 * both sides unless a test wants them to differ. Recipes are changed before the window is opened,
 * or opened again, so that it reads them afresh.
 */
#include "client/upgrade/craft/ItemCraftWindow.h"

#include <gmock/gmock.h>

#include <set>
#include <string>

#include "client/app/modules/ModuleManager.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/inventory/sources/CraftInfoManager.h"
#include "client/news/badges/LocalSavedNotifier.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/upgrade/craft/ItemCraftDataWidget.h"
#include "client/upgrade/craft/ItemCraftMaterial.h"
#include "data/characters/ChrData.h"
#include "data/characters/ChrTable.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Puts a space after each id, the last one too, so expected lists end in a space. One comparison
// then checks both content and order.
std::string names(const std::vector<const CraftData*>& recipes) {
    std::string all;
    for (const CraftData* const each : recipes) all += toText(each->id) + ' ';
    return all;
}

// The player goes from the menu to a better sword in the hero's hand.
TEST(Crafting, AHeroMakesABetterSwordOfWhatHeHasGathered) {
    PlayedField play("Village");
    for (TeamInfo* const team : bothSides(play.player)) {
        // The first entry spells out the pair; the type of the braced ones after it follows from
        // that.
        for (const auto& [what, number] : {std::pair{"IronOre", 4}, {"OakWood", 2}, {"WolfPelt", 1}})
            team->inventory.addMaterial(itemNumber(what), number);
        team->team.gold = 100;
    }
    play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
    play.client.frames(2);
    play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_Craft);
    play.client.frames(3);
    auto* const window = WindowManager::get<ItemCraftWindow>(false);
    ASSERT_TRUE(window && window->isActive());
    // Twelve characters are the first id with its space, so the check does not depend on what
    // follows.
    EXPECT_EQ(names(window->filteredCraftDatas()).substr(0, 12), "WornSword_B ");
    // Index 3 comes after the three recipes that end in _B. Going there and back to index 0 shows
    // that what is made is the recipe tapped last.
    play.client.click(window->craftGrid->Objs().at(3));
    play.client.frames(2);
    EXPECT_EQ(window->selected()->id, itemType("WornSword_C"));
    play.client.click(window->craftGrid->Objs().at(0));
    play.client.frames(2);
    play.client.click(window->Btn_Craft);
    ASSERT_TRUE(play.client.until([&] { return window->resultWindow->isActive(); }, 10));
    EXPECT_EQ(window->resultWindow->tmp_resultCount->text, "1 of 1 made");
    play.client.frames(2);
    play.client.click(window->resultWindow->btnClose);
    play.client.wait(1.5f);
    // One sword brings 5 of the 20 points that the level takes, a quarter of the bar. The wait
    // above gives the bar time to move.
    EXPECT_FLOAT_EQ(window->imgSliderJobExp->fill, 5 / 20.0f);
    EXPECT_EQ(window->tmpExpText->text, "Exp +5");
    EXPECT_TRUE(window->tmpExpText->object()->activeSelf());
    window->tabs->SetSelected(window->tabs->GetDatas().at(1));
    EXPECT_FALSE(window->tmpExpText->object()->activeSelf()) << "that was not for the other job";

    const Inventory& bag = play.player.team->inventory;
    ASSERT_EQ(bag.FindAllItems([](const auto& item) { return item.type == itemNumber("WornSword_B"); }, false)
                  .size(),
              1u);
    EXPECT_EQ(bag.countMaterial(itemNumber("IronOre")), 0);
    EXPECT_EQ(play.player.team->team.gold, 60);
    // Compares the bags as bytes, so a difference in anything written counts, not just one in the
    // sword.
    EXPECT_EQ(bytesOf(bag), bytesOf(play.player.theirs().inventory));
    EXPECT_EQ(play.player.team->team.job_Blacksmithing, play.player.theirs().team.job_Blacksmithing);
}

class ItemCraftWindowTest : public PlayedBag {
protected:
    // Built after the base class, whose client it needs, and before the constructor body, which
    // starts a module on it.
    Component& modules = *client.canvas()->add<Component>();
    CraftTable& table = dynamic_cast<CraftTable&>(*Data::GetTable(typeid(CraftTable)));

    ItemCraftWindowTest() { modules.start(ModuleManager::AddModule<SpecialInfoManager>()); }

    // Without a recipe the parameter stays empty and the window chooses for itself. The cast
    // matters because std::any gives a value back only as exactly the type that was put in. Tests
    // go on using an earlier reference after a second call, so an open window has to be reused,
    // not replaced.
    ItemCraftWindow& open(const char* recipe = nullptr) {
        std::any param;
        if (recipe) param = static_cast<const CraftData*>(table.Get(itemType(recipe)));
        auto& window = *WindowManager::open<ItemCraftWindow>(false, param);
        client.frames(2);
        return window;
    }
    static std::string shown(const ItemCraftWindow& window) {
        return window.selected() ? toText(window.selected()->id) : "";
    }
    // Gives write access to the loaded row, not to a copy, so a change lasts beyond the line that
    // needs it.
    CraftData& row(const char* recipe) { return changeable(*table.Get(itemType(recipe))); }
    // Skips an old toast first, so that what comes back belongs to this tap. An empty string means
    // that no toast came.
    static std::string tapped(Component* control) {
        Toast::SkipToast();
        TestEngine::click(control);
        TestEngine::frames(1);
        return Toast::isShown() ? toast() : "";
    }
};

// Sorting turns the whole list round, and the class filter keeps that order. The recipe selected
// at the start stays selected through both, though it is now the last.
TEST_F(ItemCraftWindowTest, ListsRecipesByLevelAndForAClass) {
    ItemCraftWindow& window = open();
    EXPECT_EQ(names(window.filteredCraftDatas()),
              "WornSword_B WornBow_B WornStaff_B WornSword_C FineStaff_C FineBow_C FineSword_C ");
    click(window.tabSort);
    EXPECT_EQ(names(window.filteredCraftDatas()),
              "FineSword_C FineBow_C FineStaff_C WornSword_C WornStaff_B WornBow_B WornSword_B ");
    click(window.Btn_MyClassItemType);
    EXPECT_EQ(names(window.filteredCraftDatas()), "FineSword_C WornSword_C WornSword_B ");
    EXPECT_EQ(shown(window), "WornSword_B");
}

// A tap on one of them only shows what that would be.
TEST_F(ItemCraftWindowTest, TellsThatLuckDecidesAmongSeveralGrades) {
    EXPECT_TRUE(open("FineSword_C").grades->active());
    EXPECT_FALSE(open("WornSword_B").grades->active());
}

// The back key closes the filter panel and leaves the window open. The choice made in the panel
// must hold afterwards, so the count is again that from before the class filter.
TEST_F(ItemCraftWindowTest, TheBackKeyTakesTheChoiceOfClasses) {
    ItemCraftWindow& window = open();
    const std::size_t all = window.filteredCraftDatas().size();
    click(window.Btn_MyClassItemType);
    click(window.Btn_Filter);
    click(window.filterGrid->getFirst()->get<ItemCraftFilterElement>()); // all classes
    CloseBtn::DoClick();
    client.frames(2);
    EXPECT_TRUE(window.isActive() && !window.objFilter->active());
    EXPECT_EQ(window.filteredCraftDatas().size(), all);
}

// The panel has not shown a single class yet, and the classes are numbered in another order than the table's.
TEST_F(ItemCraftWindowTest, KnowsClassesThatItsPanelDoesNotShow) {
    FilterGridData filter(nullptr);
    const auto lets = [&](const char* item) { return filter.letsThrough(Data::GetItemData(itemType(item))); };
    for (const ChrData* const row : filter.chrDatas) {
        filter.SelectType(row->classType);
        for (const auto& [item, race] : {std::pair{"WornSword_C", "Crusader"},
                                         {"WornBow_C", "ShadowArrow"},
                                         {"WornStaff_C", "DarkWizard"}}) {
            // Compares races, not class numbers, so a mix-up between the two orders shows here.
            EXPECT_EQ(lets(item), row->id == RaceType(race)) << item << ' ' << row->id.ToString();
        }
        // Ore belongs to no class and passes whichever one is chosen.
        EXPECT_TRUE(lets("IronOre"));
    }
    // The loop above leaves the last class selected. Toggling those at 0 and 1 adds them, and
    // isAll() must stay false until the second is in.
    for (const std::size_t other : {0, 1}) {
        EXPECT_FALSE(filter.isAll());
        filter.toggle(filter.chrDatas.at(other)->classType);
    }
    EXPECT_TRUE(filter.isAll());
}

// The archer is hidden by a tag, so nobody can pick that class. Its bow must still be listed while
// all classes are chosen, and go when another class is picked.
TEST_F(ItemCraftWindowTest, ListsWhatAHiddenClassWearsWithAllOthers) {
    auto& archer = changeable(*Data::GetChrData(RaceType("ShadowArrow")));
    const auto usual = std::exchange(archer.tags, {"DEV"});
    auto& races = changeable(*Data::ChrTable());
    races.OnPostLoadData(false); // forgets who is shown
    FilterGridData filter(nullptr);
    const auto lets = [&] { return filter.letsThrough(Data::GetItemData(itemType("WornBow_C"))); };
    EXPECT_TRUE(lets());
    filter.SelectType(BaseAbilityClassType::Wizard);
    EXPECT_FALSE(lets());
    // The table outlives this test, so the tags go back and the shown classes are worked out
    // again.
    archer.tags = usual;
    races.OnPostLoadData(false);
}

// Meets the reasons for a refusal one after another, job level, materials and price, until none is
// left and the tap brings no toast.
TEST_F(ItemCraftWindowTest, SaysWhyNothingCanBeMade) {
    player.team->team.gold = player.theirs().team.gold = 1000;
    ItemCraftWindow& window = open("FineSword_C");
    EXPECT_EQ(tapped(window.Btn_Craft), "You need Blacksmithing 5 for that.");
    open("WornSword_B");
    EXPECT_EQ(tapped(window.Btn_Craft), "You do not have all that it takes.");
    for (const char* const each : {"IronOre", "OakWood", "WolfPelt"}) giveStack(each, 100);
    // It costs what the recipe says, not always gold.
    row("WornSword_B").priceType = RewardType::ArenaPoint;
    open("WornSword_B");
    EXPECT_EQ(tapped(window.Btn_Craft), "You are short of arena points.");
    row("WornSword_B").priceType = RewardType::Gold;
    open("WornSword_B");
    // 1,000 gold would pay for 25 swords at 40 each, so 20 is a limit of its own and not what he
    // can afford.
    EXPECT_EQ(window.countSlider->maxValue(), 20) << "equipment";
    window.countSlider->setValue(20);
    EXPECT_EQ(tapped(window.Btn_Craft), "");
}

// What the client has less than the server thinks does not cost the player what was made.
TEST_F(ItemCraftWindowTest, KeepsWhatWasMadeWhenMaterialsAreMissing) {
    player.team->team.gold = player.theirs().team.gold = 1000;
    giveStack("HealingHerb", 4);
    ItemCraftWindow& window = open("SmallHealingPotion");
    const auto potions = [&] {
        return player.team->inventory.countMaterial(itemNumber("SmallHealingPotion"));
    };
    const int32_t before = potions();
    // Ten more herbs on the server alone let it make five potions, which the client's own herbs do
    // not cover. The bags differ on purpose, so agrees() is not asked here.
    player.theirs().inventory.addMaterial(itemNumber("HealingHerb"), 10);
    // Widened by hand, so that five can be asked for in spite of the client's few herbs.
    window.countSlider->setRange(1, 5);
    window.countSlider->setValue(5);
    const LogCapture log(Logger::levelError);
    click(window.Btn_Craft);
    EXPECT_TRUE(client.until([&] { return window.resultWindow->isActive(); }, 10));
    EXPECT_EQ(potions(), before + 5);
    EXPECT_EQ(log.lines().size(), 1u);
}

// Two steps into materials of other jobs, and both of them back.
TEST_F(ItemCraftWindowTest, LeadsBackToWhatAMaterialIsFor) {
    modules.start(ModuleManager::AddModule<AcquirableInfoManager>());
    // Builds a chain of recipes: the sword now takes tea, and the tea takes a potion, which is
    // made in another job's tab.
    row("WornSword_B").materials[0].type = itemType("HerbTea");
    row("HerbTea").materials[0].type = itemType("SmallHealingPotion");
    ItemCraftWindow& window = open("WornSword_B");
    // The recipe goes on the stack before the click, because the click changes what is selected
    // and the way back would be lost.
    const auto followMaterial = [&] {
        window.AddCraftMaterialStack(window.selected());
        const ItemType material = window.selected()->materials[0].type;
        AcquirableData(*table.Get(material)).OnClick();
        client.frames(2);
    };
    EXPECT_FALSE(window.btnPrevCraftMaterial->object()->active());
    followMaterial();
    followMaterial();
    EXPECT_EQ(shown(window), "SmallHealingPotion");
    EXPECT_EQ(window.selectedTab(), JobType::Alchemy);
    // The way back is last in, first out: the tea, then the sword. With the stack empty the button
    // hides again.
    click(window.btnPrevCraftMaterial);
    EXPECT_EQ(shown(window), "HerbTea");
    click(window.btnPrevCraftMaterial);
    EXPECT_EQ(shown(window), "WornSword_B");
    EXPECT_FALSE(window.btnPrevCraftMaterial->object()->active());
}

// Who does not wait has his things all the same, and finds no window over the game.
TEST_F(ItemCraftWindowTest, StaysClosedWhenItIsClosedAtWork) {
    player.team->team.gold = player.theirs().team.gold = 1000;
    giveStack("HealingHerb", 4);
    ItemCraftWindow& window = open("SmallHealingPotion");
    click(window.Btn_Craft);
    // Waits for the effect, so that Close() falls between the click and the result.
    ASSERT_TRUE(client.until([&] { return window.makingEffect->active(); }, 2));
    window.Close();
    client.wait(5);
    EXPECT_FALSE(window.isActive() || window.resultWindow->object()->activeSelf());
    EXPECT_TRUE(agrees());
}

// The answer took so long that he has gone on to another job.
TEST_F(ItemCraftWindowTest, TheJobThatIsShownIsThatOfTheTab) {
    player.team->team.gold = player.theirs().team.gold = 1000;
    giveStack("HealingHerb", 4);
    ItemCraftWindow& window = open("SmallHealingPotion");
    game.server.wire.lag = 400;
    click(window.Btn_Craft);
    client.wait(5.2f); // the interface does not wait any longer
    game.server.wire.lag = 0;
    window.tabs->SetSelected(window.tabs->GetDatas().at(0));
    // Read after the change of tab and compared after the answer: a potion made by alchemy must
    // not bring back the header of its own job.
    const std::string header = window.tmpLevelJobName->text;
    ASSERT_EQ(window.selectedTab(), JobType::Blacksmithing);
    ASSERT_TRUE(client.until([&] { return window.resultWindow->isActive(); }, 15));
    EXPECT_EQ(window.tmpLevelJobName->text, header);
    CloseBtn::DoClick();
    EXPECT_TRUE(window.isActive() && !window.resultWindow->isActive());
    // After the same wait the first test finds its bar filled; here it must stay at 0.
    client.wait(1.5f);
    EXPECT_EQ(window.imgSliderJobExp->fill, 0) << "he has learned nothing at the forge";
}

TEST_F(ItemCraftWindowTest, FestivalsBringRecipes) {
    EXPECT_EQ(open().selectedTab(), JobType::Blacksmithing);
    // While no festival is on, asking for its recipe opens the usual first tab instead of an empty
    // one.
    EXPECT_EQ(open("RavenWings").selectedTab(), JobType::Blacksmithing) << "not yet";
    SpecialInfoManager::Instance->OnBattleStageInit({});
    // The news of the festival takes a moment to arrive. Without it there is no event tab, so the
    // test stops here if it does not come.
    ASSERT_TRUE(TestPlayer::soon([] { return SpecialInfoManager::isAbleSpecialCraft(); }));
    ItemCraftWindow& window = open("RavenWings");
    EXPECT_EQ(window.selectedTab(), JobType::Event);
    EXPECT_THAT(window.subtabs->GetDatas().at(0)->getText(), testing::HasSubstr("Festival of feathers"));
    player.team->team.gold = player.theirs().team.gold = 1000;
    giveStack("WolfPelt", 60);
    giveStack("GoblinEar", 60);
    click(window.Btn_Craft); // closed and opened again it knows them
    // Opened again right after the click, the window must take a new one and still end with a
    // result and equal bags.
    open("RavenWings");
    click(window.Btn_Craft);
    EXPECT_TRUE(client.until([&] { return window.resultWindow->isActive(); }, 10));
    EXPECT_TRUE(agrees());
    // An empty list ends the festival under the open window, which then has to drop its selection.
    SpecialInfoManager::Instance->updateAllspecialInfoList({});
    client.frames(2);
    EXPECT_EQ(shown(window), "") << "it is over, and nobody could make that any more";
    EXPECT_EQ(open().selectedTab(), JobType::Blacksmithing);
}

// Nobody could take the mark away by looking at the recipe.
TEST_F(ItemCraftWindowTest, MarksOfRecipesThatAreNotListedAnyMoreGoWhenItOpens) {
    CraftData& closed = row("HerbTea");
    const std::string listed = row("WornSword_B").notifierId, festive = row("RavenWings").notifierId;
    closed.SetContentLock(LockedValue::Lock);
    auto& marks = LocalSavedNotifier::recipes;
    // Four cases: a recipe that is listed, one that is locked, one whose festival is not on, and
    // an id without a recipe. Opening the window may keep the first mark alone.
    for (const std::string& id :
         {listed, closed.notifierId, festive, std::string("Blacksmithing.201.NoSuch")})
        marks.AddNew(id);
    open();
    EXPECT_EQ(marks.ids(), (std::set<std::string, std::less<>>{listed}));
    // The lock and the remaining mark are kept outside this test, so both are taken back.
    closed.SetContentLock(LockedValue::None);
    marks.Read(listed);
}

// All that a beginner can make takes only what is found somewhere.
TEST_F(ItemCraftWindowTest, BeginnersFindWhatTheirRecipesTake) {
    // The lookups below ask this manager for sources, so it is started before the first of them.
    modules.start(ModuleManager::AddModule<AcquirableInfoManager>());
    for (const CraftData* const recipe : table.GetList()) {
        for (const CraftMaterial& each : recipe->materials) {
            // An empty answer means that the material has no known source. The message names the
            // recipe and the material, since one test covers the whole list.
            EXPECT_FALSE(AcquirableInfoManager::GetAcquirableDatasItem(each.type).empty())
                << toText(recipe->id) << " takes " << toText(each.type);
        }
    }
}

} // namespace
} // namespace game
