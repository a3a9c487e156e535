/*
 * Checks that an object between the camera and its target turns clear and gets its own material
 * back afterwards. The first test calls doUpdate with positions of its own, the second lets the
 * manager follow a real camera. There the manager collects obstacles when a stage begins, takes in
 * dynamic ones later and looks at them again when the camera has moved far enough.
 */
#include "client/battle/view/stage/CameraObstacle.h"

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "data/field/FieldData.h"
#include "engine/scene/Renderer.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class CameraObstacleTest : public testing::Test {
protected:
    TestEngine engine;
    Material bark;

    CameraObstacle* add(float z) {
        SceneObject* object = SceneObject::create("tree");
        object->setPosition({0, 0, z});
        object->add<MeshRenderer>()->materials = {&bark};
        return object->add<CameraObstacle>();
    }
    static bool isClear(const CameraObstacle* obstacle) {
        // Trees share one material, so a clear tree has to wear another one. Changing the colour
        // of the shared one would clear its neighbours as well.
        return obstacle->object()->get<MeshRenderer>()->material()->color().a < 1;
    }
};

TEST_F(CameraObstacleTest, IsClearWhileItHidesTheTarget) {
    bark.set(Material::mainColor, Color{0.5f, 0.3f, 0.1f, 1});
    // The target is at the origin and the columns are tree, camera, offset and result, along z. A
    // tree at 3 with offset 2 counts as standing at 5: a camera at 3 is nearer than that, one at 5
    // is not.
    const std::tuple<float, float, float, bool> cases[] = {
        {-5, -10, 0, true},    // before the target
        {5, -10, 0, false},    // behind it
        {-7, -10, 0, false},   // too far away
        {-5, -1.5f, 0, false}, // the camera is nearer
        {3, 3, 2, false},      // its offset from its object counts as well
        {3, 5, 2, true},
    };
    for (const auto& [z, camera, offset, hides] : cases) {
        CameraObstacle* tree = add(z);
        tree->offset.z = offset;
        CameraObstacleManager::doUpdate({}, {0, 10, camera}, 1, *tree);
        EXPECT_EQ(isClear(tree), hides) << z << ' ' << camera << ' ' << offset;
        // Target and camera move 100 aside together, so the tree is no longer in the way.
        CameraObstacleManager::doUpdate({100, 0, 0}, {100, 10, camera}, 1, *tree);
        EXPECT_EQ(tree->object()->get<MeshRenderer>()->material(), &bark) << "its own again";
    }
}

TEST_F(CameraObstacleTest, IsLookedAtWhenTheCameraMoves) {
    SceneObject::create("modules")->add<Component>()->start(
        ModuleManager::AddModule<CameraObstacleManager>());
    SceneObject* eye = SceneObject::create("eye");
    eye->add<Camera>();
    auto* camera = eye->add<BattleCamera>();
    camera->overideDefaultViewConfig = true;
    camera->defaultViewConfig = {.height = 10, .angle = 90, .dist2 = 10};
    BattleCamera::SetInstance(camera);
    camera->startUpdate(true);

    CameraObstacle* tree = add(-4);
    CameraObstacle* gone = add(-3);
    CameraObstacleManager::Instance->OnBattleStageInit(FieldData());
    // It was collected by the line above and is destroyed afterwards, so the manager has to get
    // past an obstacle that no longer exists.
    gone->object()->destroyNow();
    engine.frames(2);
    EXPECT_TRUE(isClear(tree));
    CameraObstacle* late = add(-4);
    late->dynamic = true;
    // The component was already enabled when dynamic was set. Switching it off and on lets it
    // enrol with the flag in place, after the stage has begun.
    late->setEnabled(false);
    late->setEnabled(true);
    camera->setTargetPos({0, 0, 0.3f});
    engine.frames(1);
    EXPECT_FALSE(isClear(late)) << "that was no move";
    // Each step is 0.3, yet the second one counts. The way is measured from where the camera last
    // looked, not from the frame before.
    camera->setTargetPos({0, 0, 0.6f});
    engine.frames(1);
    EXPECT_TRUE(isClear(late));
    camera->setTargetPos({0, 0, 40});
    engine.frames(1);
    EXPECT_FALSE(isClear(tree) || isClear(late));

    CameraObstacleManager::Instance->OnBattleStageRelease(SceneType::Battle, nullptr);
    // The target is still at 40, so the tree stands four before it, as the first one did. The
    // camera has not moved since, so a new battle has to look once without a move.
    CameraObstacle* next = add(36);
    CameraObstacleManager::Instance->OnBattleStageInit(FieldData());
    engine.frames(1);
    EXPECT_TRUE(isClear(next)) << "a battle may begin where the last one has ended";
}

} // namespace
} // namespace game
