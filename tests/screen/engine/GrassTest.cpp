/*
 * Takes a picture of the meadow once the hero has walked to another place and thirty frames have
 * passed there.
 */
#include "client/field/grass/MakeTerrainMesh.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(GrassScreen, GrowsAroundTheHero) {
    PlayedField play("WolfMeadow");
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.keepPeace();
    play.walkTo({24, 0, 22});
    play.client.frames(30);
    window.look("grass");
}

} // namespace
} // namespace game
