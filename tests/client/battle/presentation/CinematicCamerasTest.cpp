/*
 * Covers three cameras that take over the picture for a while: a cross-fade between views, the
 * cameras at the end of a battle, and the close-up of a skill. The tests start an effect, let
 * frames pass and look at render targets, active flags and layers. Much of the care goes into the
 * way back, since an effect may be cut short by the destruction of its camera or of the object
 * that carries it.
 */
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/CameraBlendingTransition.h"
#include "client/battle/presentation/camera/EffectCamera.h"
#include "client/battle/presentation/camera/SkillEffectCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "engine/animation/Animation.h"
#include "engine/device/Screen.h"
#include "engine/ui/Rect.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class CameraBlendingTransitionTest : public testing::Test {
protected:
    TestEngine engine;
    Camera* camera = SceneObject::create("eye")->add<Camera>();
    // Where a fixed point lands on the picture before any fade. A camera that comes back with
    // another projection, for example with the proportions of a render target, would move it.
    const Vector3 seen = camera->projection().move({1, 1, 5});

    // Finds the transition by its name, so the result is null when Show has made none.
    SceneObject* show(float duration, bool keepRendering) {
        CameraBlendingTransition::Show({camera}, duration, keepRendering);
        return Scenes::findObject("CameraBlendingTransition");
    }
    bool isBack() const {
        return !camera->target && camera->projection().move({1, 1, 5}) == seen &&
               !Scenes::findObject("CameraBlendingTransition");
    }
};

TEST_F(CameraBlendingTransitionTest, FadesFromOneViewToTheNext) {
    SceneObject* const transition = show(1, true);
    // A frame lasts a thirtieth of a second: 15 frames are half of the fade, hence an alpha near
    // 0.5, and the 17 further ones carry it past its end.
    engine.frames(15);
    EXPECT_TRUE(camera->target);
    EXPECT_EQ(camera->projection().move({1, 1, 5}), seen) << "it keeps its proportions";
    const auto* const picture = transition->getInTree<RawImage>();
    EXPECT_NEAR(picture->color.a, 0.5f, 0.05f);
    EXPECT_EQ(Rect::of(*picture->object()).min(), Vector2());
    EXPECT_EQ(Rect::of(*picture->object()).max(), Vector2(Screen::width(), Screen::height()));
    engine.frames(17);
    EXPECT_TRUE(isBack());
}

TEST_F(CameraBlendingTransitionTest, AStillPictureFreesItsCameras) {
    // A Ref is kept because the check below asks whether the transition still lives after its
    // cameras have been set free.
    const Ref<SceneObject> transition = show(1, false);
    EXPECT_TRUE(camera->target);
    engine.frames(2);
    EXPECT_FALSE(camera->target);
    EXPECT_TRUE(transition);
    show(0, true);
    EXPECT_FALSE(camera->target) << "nothing to fade";
}

TEST_F(CameraBlendingTransitionTest, CamerasComeBackHoweverItEnds) {
    Camera* const gone = SceneObject::create("other")->add<Camera>();
    // The list holds a null entry and a camera that is destroyed during the fade. Neither may keep
    // the remaining camera from being restored when the transition is destroyed, long before its 5
    // seconds are over.
    CameraBlendingTransition::Show({gone, camera, nullptr}, 5, true);
    engine.frames(2);
    gone->object()->destroy();
    engine.frames(1);
    Scenes::findObject("CameraBlendingTransition")->destroyNow();
    EXPECT_TRUE(isBack());
}

TEST(EffectCamera, PlaysOneOfItsCameras) {
    TestEngine engine;
    AnimationClip clip;
    clip.length = 1;
    auto* const rig = SceneObject::create("rig")->add<EffectCamera>();
    for (auto* const each : {&rig->start, &rig->victory, &rig->defeat}) {
        *each = SceneObject::create("camera", rig->object())->add<Camera>();
    }
    // Of the three cameras just the one for defeat has a clip, which lasts one second or 30
    // frames.
    rig->defeat->object()->add<Animation>()->add(&clip, "turn");
    const auto seen = [&] {
        std::string seen;
        for (const auto& each : {rig->start, rig->victory, rig->defeat})
            seen += each->object()->active() ? '1' : '0';
        return seen;
    };
    engine.frames(1);
    EXPECT_EQ(seen(), "000");
    // The call is qualified because the rig's own field start, a camera, hides the inherited
    // function. With true as the second argument the camera goes off after its clip; with false it
    // is still on after 40 frames.
    rig->Component::start(rig->PlayEnd(false, true));
    engine.frames(20);
    EXPECT_EQ(seen(), "001");
    engine.frames(20);
    EXPECT_EQ(seen(), "000");
    rig->Component::start(rig->PlayEnd(false, false));
    engine.frames(40);
    EXPECT_EQ(seen(), "001");
}

TEST(SkillEffectCamera, ShowsOneFighterAlone) {
    PlayedField play("WolfMeadow");
    Camera* const eye = SceneObject::create("eye")->add<Camera>();
    eye->fieldOfView = 33;
    auto* const closeUp = eye->object()->add<SkillEffectCamera>();
    closeUp->darken = SceneObject::create("darken");
    closeUp->focusedCamera = SceneObject::create("focused")->add<Camera>();
    closeUp->target = play.world().getHero();
    const int32_t focused = Layers::number("focused");
    // Switching on and off are checked alike. The HUD root is the opposite of the rest: it is
    // hidden while the fighter stands alone.
    for (const bool on : {true, false}) {
        closeUp->SetFocus(on);
        EXPECT_EQ(closeUp->focusedCamera->fieldOfView, 33);
        EXPECT_EQ(closeUp->focusedCamera->object()->active(), on);
        EXPECT_EQ(closeUp->darken->active(), on);
        EXPECT_EQ(play.world().getHero()->character()->model->layer == focused, on);
        EXPECT_EQ(play.ui().hudRoot()->active(), !on);
    }

    const auto isInFocus = [&] {
        std::string all;
        for (Combatant* const each : {play.world().getHero(), play.nearest("Wolf")})
            all += each->character()->model->layer == focused ? '1' : '0';
        return all;
    };
    closeUp->SetFocus(true);
    // The target changes while the focus is on. The second SetFocus must take the hero out of the
    // focused layer before it puts the wolf there.
    closeUp->target = play.nearest("Wolf");
    closeUp->SetFocus(true);
    EXPECT_EQ(isInFocus(), "01") << "one after the other";
    // Nobody calls SetFocus(false) here, so the destruction of the camera has to restore the
    // layers and the HUD.
    eye->object()->destroyNow();
    EXPECT_EQ(isInFocus(), "00") << "the skill was broken off";
    EXPECT_TRUE(play.ui().hudRoot()->active());
}

} // namespace
} // namespace game
