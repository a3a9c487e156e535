/*
 * Checks that showing or hiding a LobbyMap carries over to its camera's object, which here lies
 * outside the map, and that the map finds the LobbyCamera beside that camera without being given
 * it.
 */
#include "client/field/lobby/LobbyMap.h"

#include <gtest/gtest.h>

#include "client/field/lobby/LobbyCamera.h"
#include "engine/scene/Camera.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(LobbyMap, IsSeenByItsOwnCamera) {
    const TestEngine engine;
    auto* const place = SceneObject::create("place")->add<LobbyMap>();
    SceneObject* const eye = SceneObject::create("eye");
    place->cam = eye->add<Camera>();
    auto* const zoom = eye->add<LobbyCamera>();
    for (const bool shown : {false, true}) {
        place->show(shown);
        EXPECT_EQ(place->object()->activeSelf(), shown);
        EXPECT_EQ(eye->activeSelf(), shown);
        EXPECT_EQ(place->lobbycam, zoom);
    }
}

} // namespace
} // namespace game
