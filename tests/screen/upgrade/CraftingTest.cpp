/*
 * Plays through ordinary crafting and master crafting from the main menu, and looks at the two job
 * widgets on their own. The fixture starts the modules that know sources and recipes, tells the
 * recipes about the team, and gives both copies of the team the same materials, gold and sword. It
 * leaves the main menu open, and the two crafting tests click on from there. Both wait for the
 * effect or the result to appear instead of counting seconds, since the making takes its time.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/inventory/sources/CraftInfoManager.h"
#include "client/skills/jobs/JobDescWidget.h"
#include "client/skills/jobs/JobListWidget.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftMaterial.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "client/upgrade/craft/SpecialCraftWindow.h"
#include "data/characters/JobTable.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/BothSides.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class CraftingScreens : public PlayedScreen {
protected:
    CraftingScreens() : PlayedScreen("Village", 8) {}

    // Set up after the base class has built play, and kept as the component on which the modules
    // are started.
    Component& modules = *play.client.canvas()->add<Component>();

    void prepare() override {
        modules.start(ModuleManager::AddModule<AcquirableInfoManager>());
        modules.start(ModuleManager::AddModule<CraftInfoManager>());
        // Instance is used right after the module has been started, so this has to stay below the
        // line that adds the CraftInfoManager.
        CraftInfoManager::Instance->OnLogIn(*play.player.team);
        for (TeamInfo* const team : bothSides(play.player)) {
            for (const char* each : {"IronOre", "OakWood", "WolfPelt", "HealingHerb", "OgreTusk"})
                team->inventory.addMaterial(itemNumber(each), 14);
            team->team.gold = 12345;
            // Each side gets a sword object of its own with the same id 900. Sharing one object
            // would let a change on one side show up on the other without a message.
            const auto sword = makeItem("WornSword_B", 900);
            sword->strengthen = 3;
            team->inventory.addItem(sword);
        }
        play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
        // The two frames let the menu appear, as the tests click its buttons without waiting
        // first.
        play.client.frames(2);
    }
};

TEST_F(CraftingScreens, FromTheMenuToTheSword) {
    look("craft-menu");
    play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_Craft);
    auto* const crafting = WindowManager::get<ItemCraftWindow>(false);
    ASSERT_TRUE(crafting);
    look("craft-weapons");
    play.client.click(crafting->Btn_Filter);
    look("craft-classes");
    play.client.click(crafting->filterGrid->Objs().at(2)); // no bows
    Pointer::press({20, 300});
    Pointer::release();
    look("craft-without-bows");
    play.client.click(crafting->craftGrid->Objs().at(0));
    play.client.frames(2);
    play.client.click(crafting->materialGrid->Objs().at(0)->get<ItemCraftMaterial>());
    look("craft-material");
    // The material's details are a modal above the crafting window and must go before the craft
    // button can be clicked.
    Modal::instance()->Close();
    play.client.frames(2);
    play.client.click(crafting->Btn_Craft);
    // The effect and the result come one after the other, so each is awaited before its look. If
    // either does not come, the expectation fails but the rest of the pictures are still taken.
    EXPECT_TRUE(play.client.until([&] { return crafting->makingEffect->active(); }, 5));
    look("craft-making");
    EXPECT_TRUE(play.client.until([&] { return crafting->resultWindow->isActive(); }, 5));
    look("craft-result");
    play.client.click(crafting->resultWindow->btnClose);
    look("craft-learned");
    // The skill is raised directly instead of by crafting, and Show draws the window anew with it.
    mine().team.job_Blacksmithing = 500;
    crafting->Show(true);
    look("craft-expert");
    play.client.click(crafting->craftGrid->Objs().at(4));
    look("craft-grades");
}

TEST_F(CraftingScreens, FromAGoodSwordToABetterOne) {
    play.client.click(play.ui().mainMenuWindow()->mainMenu->Btn_SpecialCraft);
    auto* const special = WindowManager::get<SpecialCraftWindow>(false);
    ASSERT_TRUE(special);
    look("master-craft");
    play.client.click(special->craftGrid->Objs().at(0));
    play.client.frames(2);
    play.client.click(special->selectItemGrid->Objs().at(0)->getInTree<ItemIconWidget>());
    look("master-craft-chosen");
    play.client.click(special->Btn_CraftPrepare);
    look("master-craft-sure");
    play.client.click(special->resultWindow->btnCraft);
    // The close button becomes active only when the work is over, so it serves as the sign that
    // the result can be looked at.
    EXPECT_TRUE(play.client.until([&] { return special->resultWindow->btnClose->object()->active(); }, 5));
    look("master-craft-done");
}

TEST_F(CraftingScreens, Jobs) {
    WindowManager::close();
    // The widgets are made straight under the root of the windows, without a window of their own.
    // The open window is closed first, and the list is destroyed before the description is made,
    // so that each is seen alone.
    SceneObject* const root = WindowManager::instance()->root->object();
    auto& jobs = *Templates::make<JobListWidget>("Ui/Widgets/JobListWidget", root);
    jobs.Show(true);
    look("jobs");
    jobs.object()->destroy();
    Templates::make<JobDescWidget>("Ui/Widgets/JobDescWidget", root)
        ->Set(&Data::LoadedTable<JobTable>().getAt(0));
    look("job");
}

} // namespace
} // namespace game
