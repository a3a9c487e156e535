#include "client/inventory/bag/CostumeWindow.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(ModelViewerLook, ShowsHeroesPetsAndVehicles) {
    PlayedField play("WolfMeadow", "Crusader", 12);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    ModelViewer& viewer = *WindowManager::open<CostumeWindow>()->modelViewer;
    const auto look = [&](const char* name) {
        play.client.until([] { return false; }, 1);
        window.look(name);
    };
    look("viewer-hero");
    for (const char* each : {"Owl", "Fox"}) {
        viewer.LoadPet(PetSchema(7, 1, each));
        look(("viewer-" + std::string(each)).c_str());
    }
    viewer.LoadVehicle(VehicleSchema(8, 1, "Pony"));
    look("viewer-pony");
}

} // namespace
} // namespace game
