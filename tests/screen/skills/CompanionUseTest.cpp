// What players do with their pets, mounts and materials, as they see it.
#include "client/skills/pets/PetCombineWidget.h"
#include "client/skills/pets/PetLevelUpWidget.h"
#include "client/skills/pets/PetSellWidget.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/combining/ItemCombineWindow.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// Gives the tests a team with enough pets, mounts and materials to sell, feed and combine. The
// tests then call the handlers of the windows directly and look after each of them.
class CompanionUse : public PlayedScreen {
protected:
    void prepare() override {
        // Of the eleven pets, 5 and 10 are Foxes and the others Owls, and the mounts follow the
        // same pattern. Their numbers are moved up by 100, to 101 through 111, so they do not meet
        // those of the pets.
        for (uint64_t id = 1; id <= 11; ++id) {
            mine().addPet(std::make_shared<PetSchema>(id, 0, id % 5 == 0 ? "Fox" : "Owl"));
            mine().addVehicle(std::make_shared<VehicleSchema>(id + 100, 0, id % 5 == 0 ? "Horse" : "Pony"));
        }
        // The selected pet is one of the Foxes. The tests sell and combine others, so it stays out
        // of their choice.
        mine().team.selectedPetId = 5;
        for (const char* each : {"PetCookie", "PetRoast", "FusionScroll", "Pray_MoreTime_1",
                                 "StrengthenStone_Weapon_01", "StrengthenStone_Cloth_01"}) {
            addMaterial(each, 7);
        }
        addItem("WornSword_B", 501);
        addItem("CopperRing", 502);
    }
};

TEST_F(CompanionUse, SellsFeedsAndCombinesPets) {
    auto* const pets = WindowManager::open<PetWindow>();
    play.client.frames(2);
    pets->OnSell();
    auto* const sale = pets->object()->getInTree<PetSellWidget>(true);
    // Two Owls and a Fox, so the sale shows more than one kind. The pets are looked up in the
    // team, and their numbers must be among those from prepare.
    for (const uint64_t id : {1, 2, 10}) sale->AddSelected(mine().findPet(id));
    look("pets-sell");
    pets->OnFeed();
    auto* const meal = pets->object()->getInTree<PetLevelUpWidget>(true);
    look("pets-feed-empty");
    play.client.click(meal->selectGrid->listGrid->getFirst());
    play.client.frames(3);
    // The first entry is asked for anew after three frames, as the grid may have been built again
    // since the first click.
    play.client.click(meal->selectGrid->listGrid->getFirst());
    look("pets-feed");
    pets->OnCombine();
    auto* const fusion = pets->object()->getInTree<PetCombineWidget>(true);
    fusion->SelectBoostScroll(itemType("FusionScroll"));
    // Four pets of one kind, the Owls 1 to 4. The scroll is chosen before them, and the look shows
    // both.
    for (const uint64_t id : {1, 2, 3, 4}) fusion->selectGrid->AddSelected(id);
    look("pets-combine");
    // Nothing is really combined. The reward is put together from a pet the team already has, the
    // Fox 5, and three cookies, and handed to the window of results, which also gets the widget to
    // combine again.
    const auto reward = std::make_shared<RewardInfo>();
    reward->pets.edit().push_back(mine().findPet(5));
    reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, itemNumber("PetCookie"), 3));
    StoreResultWindow::showResultEff(reward, 0, {})->SetRecombine(fusion);
    look("pets-combined");
}

TEST_F(CompanionUse, AndVehiclesToo) {
    auto* const vehicles = WindowManager::open<VehicleWindow>();
    play.client.frames(2);
    vehicles->OnSell();
    look("vehicles-sell");
    vehicles->OnFeed();
    look("vehicles-feed");
    vehicles->OnCombine();
    look("vehicles-combine");
}

TEST_F(CompanionUse, CombinesMaterials) {
    auto* const pot = WindowManager::open<ItemCombineWindow>();
    play.client.frames(2);
    pot->OnAutoSelect();
    pot->OnBoostClicked();
    look("combine-items");
    // The failure is shown by hand, so the picture does not hang on chance. It must be closed
    // before the success is shown the same way below.
    Modal::instance()->Show(*pot->failedRoot, pot->object());
    look("combine-failed");
    Modal::instance()->Close();
    // The result is filled in before its panel is shown, with the name set beside the item.
    pot->result->Set(itemType("PetRoast"), true);
    pot->resultName->setText("Roast");
    Modal::instance()->Show(*pot->resultRoot, pot->object());
    look("combine-succeeded");
}

} // namespace
} // namespace game
