/*
 * Shows the loading screen for four places in turn, using one screen that is given a new place and
 * the same progress each time.
 */
#include "client/field/loading/LoadingUI.h"
#include "client/field/loading/SceneLoader.h"
#include "data/field/FieldTable.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// The picture shows the screen while a place is loaded.
TEST(LoadingScreen, ShowsWhereThePlayerGoes) {
    const SampleData data;
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    auto* const screen = Templates::make<LoadingUI>("Ui/LoadingUI", nullptr);
    screen->object()->setActive(true);
    for (const char* const place : {"Village", "WolfMeadow", "GoblinCamp", "OgreDen"}) {
        // The place is set on the class, not on the screen, so it has to come before
        // setTransition(), which must then succeed for each place.
        LoadingUI::setLoadingLevel(SceneType::Battle, place, Data::FieldTable()->Get(place), "");
        EXPECT_TRUE(screen->setTransition());
        screen->setProgress(0.6f);
        window.look("loading-" + std::string(place));
    }
}

} // namespace
} // namespace game
