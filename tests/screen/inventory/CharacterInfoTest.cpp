/*
 * Pictures the window that tells about the hero, tab by tab, and the choice of who is fed while
 * the hero fights by himself. The second test goes the player's way: it opens the battle window,
 * picks a pet, confirms the pet and then the whole. Each step needs the window that the one before
 * it opened, so their order is fixed.
 */
#include "client/inventory/bag/CharacterInfoWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/inventory/feeding/AutoFeedingOptionWidget.h"
#include "client/inventory/feeding/AutoFeedingWidget.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "engine/objects/Scenes.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/screen/PlayedScreen.h"

namespace game {
namespace {

class CharacterInfoLook : public PlayedScreen {
protected:
    CharacterInfoLook() : PlayedScreen("WolfMeadow") {}
};

TEST_F(CharacterInfoLook, TellsAllAboutTheHero) {
    auto* const about = WindowManager::open<CharacterInfoWindow>();
    look("hero-info");
    play.client.click(about->ability_default);
    look("hero-abilities");
    play.client.click(about->closeAbilityDetail);
    play.client.click(about->Tab_License);
    look("hero-card");
    play.client.click(about->Tab_Upbringing);
    look("hero-jobs");
}

TEST_F(CharacterInfoLook, ChoosesWhoIsFed) {
    play.ui().start(ModuleManager::AddModule<AutoFeedManager>());
    // Two pets are added before the window opens, so that there is a choice to make.
    mine().addPet(std::make_shared<PetSchema>(21, mine().team.Id, "Owl"));
    mine().addPet(std::make_shared<PetSchema>(22, mine().team.Id, "Fox"));
    play.ui().heroControlWidget()->confirmAutoBattle();
    // The window was opened by confirmAutoBattle; here it is merely looked up to reach its
    // widgets.
    auto* const window = WindowManager::get<AutoBattleWindow>(false);
    look("feeding");
    play.client.click(window->m_autoFeedingWidget->tab_pet);
    play.client.frames(2);
    // Index 1 is the second entry in the grid, so both pets are needed for this click.
    play.client.click(Scenes::find<AutoFeedingOptionWidget>()->petGrid->Objs()[1]);
    look("feeding-choice");
    play.client.click(Scenes::find<AutoFeedingOptionWidget>()->Btn_Confirm);
    look("feeding-chosen");
    // The choice was confirmed in its own widget; this second button confirms the battle window
    // around it, after which the feeding is pictured as running.
    play.client.click(window->m_btnConfirm);
    look("feeding-runs");
}

} // namespace
} // namespace game
