/*
 * Fills the played team with pets, vehicles and materials, then looks at the windows for pets,
 * vehicles and summoning in their different states. The fixture's prepare() sets up the shared
 * stock, and the tests change only what is open or selected. Most states are reached by calling
 * the windows' own handlers directly, without clicks.
 */
#include "client/skills/pets/PetSearchResultWidget.h"
#include "client/skills/pets/PetSearchWidget.h"
#include "client/skills/pets/PetSummonWindow.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeUtil.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class Pets : public PlayedScreen {
protected:
    void prepare() override {
        // Pets 3 and 6 become foxes, as their ids divide by 3; the other five are owls.
        for (uint64_t id = 1; id <= 7; ++id) {
            mine().addPet(std::make_shared<PetSchema>(id, 0, id % 3 == 0 ? "Fox" : "Owl"));
        }
        // Pet 3 carries the custom name, the selection and the lock together, so one pet shows all
        // three.
        mine().findPet(3)->customName = "Rusty";
        mine().team.selectedPetId = 3;
        TeamInfo::lockPet(*mine().findPet(3), true);
        // Pet 2's search ends 500 after the clock's present reading, while pet 4's end time of 1
        // is long past.
        mine().findPet(2)->searchEndTime = TimeUtil::GetCurrentUSec() + 500;
        mine().findPet(4)->searchEndTime = 1;
        mine().addVehicle(std::make_shared<VehicleSchema>(11, 0, "Pony"));
        mine().addVehicle(std::make_shared<VehicleSchema>(12, 0, "Horse"));
        mine().findVehicle(11)->fatigue = 30;
        addMaterial("SilverBell", 4);
        addMaterial("Horseshoe", 12);
        addMaterial("Pet_Rename", 2);
    }
};

TEST_F(Pets, AreBesideEachOther) {
    auto* const pets = WindowManager::open<PetWindow>();
    look("pets");
    pets->desc->OnShowDetail();
    look("pets-details");
    pets->desc->OnShowDetail();
    pets->desc->OnRename();
    look("pets-name");
    // The name field is hidden by hand so that it does not lie over the search.
    pets->desc->nameChangeWidget->Hide();
    pets->OnSearch();
    pets->search->AddSelected(mine().findPet(1));
    look("pets-search");
    pets->Close();
    // The reward is put together here, so no search has to run out: 25 gold and two of each
    // material. The window is used again after Close(), so closing must not destroy it.
    const auto found = std::make_shared<RewardInfo>();
    found->points.edit().Add(RewardType::Gold, 25);
    for (const char* each : {"HealingHerb", "WolfPelt", "SilverBell"}) {
        found->materials.edit().push_back(std::make_shared<MaterialSchema>(0, itemNumber(each), 2));
    }
    pets->searchResult->Set(found, *mine().findPet(3));
    look("pets-found");
}

TEST_F(Pets, AndVehiclesToo) {
    auto* const vehicles = WindowManager::open<VehicleWindow>();
    look("vehicles");
    // Vehicle 12 is the one to which prepare() gave no fatigue; vehicle 11 has 30.
    vehicles->Select(mine().findVehicle(12));
    vehicles->desc->OnShowDetail();
    look("vehicles-details");
}

TEST_F(Pets, AreCalledWithBells) {
    WindowManager::open<PetSummonWindow>();
    look("summon-pet");
    WindowManager::open<VehicleSummonWindow>();
    look("summon-vehicle");
}

} // namespace
} // namespace game
