/*
 * Looks at the model viewer of the costume window. The first test puts the hero, two pets and a
 * vehicle into the same viewer, one after the other. The second reads pixels of the picture to see
 * that a tall hero does not reach its upper edge.
 */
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
        // Gives each model a second before the picture.
        play.client.wait(1);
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

// With the tip of his hat.
TEST(ModelViewerLook, ShowsTheTallestHeroWhole) {
    PlayedField play("WolfMeadow", "DarkWizard", 12);
    TestWindow window(play.client);
    if (!window) GTEST_SKIP() << "no display";
    const Rect& viewer = Rect::of(*WindowManager::open<CostumeWindow>()->modelViewer->object());
    play.client.wait(1);
    const Picture seen = window.look("viewer-wizard");
    const Vector2 middle = viewer.center(), size = viewer.size();
    // A row 6 pixels below the upper edge, as y grows upwards here.
    const int32_t top = static_cast<int32_t>(middle.y + size.y / 2) - 6;
    const auto at = [&](float x) { return seen.pixel(static_cast<int32_t>(x), top); };
    // Goes from 40% of the width left of the middle to 40% right of it. In a viewer 500 wide that
    // is from -200 to 200 in steps of 10. A hat in this row would give the middle another blue
    // than the sides.
    for (float x = -0.4f; x < 0.4f; x += 0.02f)
        EXPECT_NEAR(at(middle.x + x * size.x).b, at(middle.x).b, 0.04f) << x;
}

} // namespace
} // namespace game
