// How players look at somebody outside battles.
#include <limits>

#include "client/field/lobby/LobbyCamera.h"
#include "client/field/lobby/LobbyChrRotate.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Lobby : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* hero = SceneObject::create("hero");
    LobbyCamera& camera = *SceneObject::create("camera")->add<LobbyCamera>();

    void SetUp() override {
        camera.dist = {0, 1, -1};
        camera.distDown = {0, 0, -2};
        camera.transition = Curve::Parse("0 0, 1 1");
        camera.target = hero;
    }
};

TEST_F(Lobby, TheCameraComesNearerWithTwoFingers) {
    // 20 is cut to 10, the largest distance until maxDist is raised below. At that far end dist
    // gives the direction: {0, 1, -1} scaled to length 10 has a y of 7.07.
    camera.setDist(20);
    EXPECT_EQ(camera.curDist, 10);
    EXPECT_EQ(camera.targetAdd(), Vector3(0, 0, 0));
    EXPECT_NEAR(camera.addPos().y, 7.07f, 0.01f) << "the far direction";

    camera.maxDist = 100;
    camera.setDist(90);
    Input::touch(1, {100, 100});
    Input::touch(2, {200, 100});
    engine.frames(1);
    // The fingers go from 100 to 140 pixels apart, and 40 * 0.5 takes 20 off the 90.
    Input::touch(2, {240, 100});
    engine.frames(1);
    EXPECT_NEAR(camera.curDist, 70, 0.01f) << "half a metre for each pixel";
    EXPECT_TRUE(camera.wasZooming());
    engine.frames(10);
    // At the near end the distance stops at 3, and distDown gives the direction: {0, 0, -2} scaled
    // to length 3.
    EXPECT_EQ(camera.curDist, 3);
    EXPECT_EQ(camera.addPos(), Vector3(0, 0, -3));
    Input::lift(1);
    Input::lift(2);
    engine.frames(60);
    EXPECT_FALSE(camera.wasZooming());
    EXPECT_LT((camera.object()->position() - Vector3(0, 0, -3)).magnitude(), 0.1f);
}

TEST_F(Lobby, WithoutAnyRangeTheCameraIsNear) {
    // With equal limits a share of the range would be 0 / 0, so the near direction has to be taken
    // instead.
    camera.minDist = camera.maxDist = 5;
    camera.setDist(7);
    EXPECT_EQ(camera.addPos(), Vector3(0, 0, -5));
    EXPECT_EQ(camera.targetAdd(), Vector3(0, 1, 0));
}

TEST_F(Lobby, ADragTurnsWhoeverIsThere) {
    auto& turntable = *SceneObject::create("turntable")->add<LobbyChrRotate>();
    turntable.Set(hero);
    const auto width = static_cast<float>(Screen::width());
    Input::touch(1, {width, 100});
    engine.frames(1);
    // The drag begins with the finger already down at the right edge, so the next touch counts as
    // one whole screen width.
    turntable.startDrag();
    Input::touch(1, {0, 100});
    engine.frames(1);
    EXPECT_NEAR(turntable.modelRotation.y, 3000, 0.1f) << "across the whole screen";
    engine.frames(60);
    // The model follows modelRotation over some frames. The angle compares orientations, so whole
    // turns drop out: 3000 degrees look like 120.
    EXPECT_LT(Quaternion::Angle(hero->localRotation(), Quaternion::Euler(0, 3000, 0)), 0.1f);
    Input::lift(1);
    engine.frames(1);
}

} // namespace
} // namespace game
