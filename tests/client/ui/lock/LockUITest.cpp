/*
 * Checks that locks keep presses from buttons until they are disposed, run out or are cleared, and
 * what they leave alone. The fixture counts the clicks of one button, and its works() tells
 * whether a press gets through right now. Locks are kept outside the fixture and count together,
 * so one that ends frees the button only if no other is left. The last test looks at which
 * pictures a pointer can hit behind walls and from the back.
 */
#include "client/ui/lock/LockUI.h"

#include "client/ui/lock/CustomRaycaster.h"
#include "engine/scene/Collider.h"
#include "engine/ui/Button.h"
#include "tests/support/TestClient.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

class LockUITest : public testing::Test {
protected:
    TestEngine engine;
    Button& button = SceneObject::create("Btn_Ok", engine.canvas())->need<Button>();
    int clicks = 0;

    LockUITest() {
        button.clicked.add([this] { ++clicks; });
        engine.frames(1);
    }
    // Locks are shared by the whole program, so one left over would block the next test.
    ~LockUITest() override { LockUI::Clear(); }

    bool works() {
        // Compares with the count before, so earlier clicks do not matter.
        const int before = clicks;
        Pointer::press(Rect::of(*button.object()).center());
        Pointer::release();
        return clicks > before;
    }
    void wait(float seconds) { engine.wait(seconds); }
};

TEST_F(LockUITest, KeepsFingersOffUntilTheLastLockEnds) {
    EXPECT_TRUE(works());
    const auto request = LockUI::Lock(5, false);
    const auto animation = LockUI::Lock(1, true);
    EXPECT_EQ(animation->LockId, request->LockId + 1);
    EXPECT_FALSE(works());
    wait(2); // the shorter one has run out
    EXPECT_FALSE(works());
    // Its second has already passed, so disposing it must not take away the lock of the request.
    animation->Dispose();
    EXPECT_FALSE(works());
    request->Dispose();
    EXPECT_TRUE(works());
}

TEST_F(LockUITest, LastsItsTimeWithSeveralCanvases) {
    // If each canvas counted the time down, four of them would use up 5 seconds in 1.25, well
    // before the check at 4.5.
    for (int i = 0; i < 3; ++i) SceneObject::create("window", engine.canvas())->need<Canvas>();
    for (Canvas* each : Scenes::all<Canvas>()) each->object()->add<CustomRaycaster>();
    const auto lock = LockUI::Lock(5, false);
    wait(4.5f);
    EXPECT_TRUE(CustomRaycaster::IsLocked());
    FrameLoop::timeScale = 0; // the game stands still, and so does the lock
    engine.frames(60);
    EXPECT_TRUE(CustomRaycaster::IsLocked());
    FrameLoop::timeScale = 1;
    // 4.5 and 0.6 make 5.1 seconds; the 60 frames in between add nothing.
    wait(0.6f);
    EXPECT_FALSE(CustomRaycaster::IsLocked());
}

TEST_F(LockUITest, EndsWithItsHolderOrWhenAllAreCleared) {
    {
        // Nobody else holds this lock, so it ends with the block, without Dispose.
        const auto lock = LockUI::Lock(5, false);
        EXPECT_TRUE(CustomRaycaster::IsLocked());
    }
    EXPECT_FALSE(CustomRaycaster::IsLocked());

    const auto held = LockUI::Lock(5, false);
    CustomRaycaster::addLockState(nullptr); // without an end
    // Longer than the 5 seconds of the other lock, so only the endless one can still block.
    wait(6);
    EXPECT_FALSE(works());
    LockUI::Clear();
    EXPECT_TRUE(works());
    const auto next = LockUI::Lock(5, false);
    held->Dispose(); // does not end the lock of another
    EXPECT_FALSE(works());
}

// As in a fight, where the game itself asks the server for something between two quick blows.
TEST_F(LockUITest, TakesTheNextQuickPressOnlyForWhatTheLastHasAsked) {
    std::shared_ptr<LockUI::LockState> lock;
    bool asks = false;
    button.clicked.add([&] {
        if (asks) lock = LockUI::Lock(5, false);
    });
    // In the first round the lock is made after the click is over, and both presses count. In the
    // second the click itself makes it, and the next quick press is lost even though the lock has
    // been disposed.
    for (const int expected : {2, 1}) {
        asks = expected == 1;
        clicks = 0;
        tap(&button);
        if (!asks) lock = LockUI::Lock(5, false);
        lock->Dispose();
        tap(&button);
        EXPECT_EQ(clicks, expected);
        // Keeps the presses of the next round from counting as quick ones after these.
        wait(1);
    }
}

// As by who has many points for one skill.
TEST_F(LockUITest, TakesAllButTheSecondOfManyQuickPresses) {
    button.clicked.add([] { LockUI::Lock(5, false)->Dispose(); });
    for (int i = 0; i < 10; ++i) tap(&button);
    // Only the second press is lost. If each press that counts cost the one after it, just 5 would
    // be left.
    EXPECT_EQ(clicks, 9);
}

TEST(LockUI, LeavesTheBackKeyAndTheSceneFree) {
    TestClient client;
    auto* camera = SceneObject::create("camera")->add<Camera>();
    auto* npc = SceneObject::create("npc")->add<BoxCollider>();
    npc->object()->setPosition({0, 0, 5});
    auto* window = WindowManager::open<WidgetWindow>();
    const auto lock = LockUI::Lock(5, false);
    EXPECT_TRUE(Collider::hit(camera->ray(camera->toScreen(npc->object()->position())), {}, 10));
    EXPECT_TRUE(CloseBtn::DoClick()); // what the back key does
    EXPECT_FALSE(window->isActive());
}

TEST(CustomRaycaster, LeavesOutWhatPlayersDoNotSee) {
    TestEngine engine;
    auto* camera = SceneObject::create("camera")->add<Camera>();
    SceneObject* sign = SceneObject::create("sign");
    sign->add<Canvas>()->mode = Canvas::Mode::World;
    auto* caster = sign->add<CustomRaycaster>();
    sign->add<Image>();
    Rect::of(*sign).setSize({2, 2});
    sign->setPosition({0, 0, 10});
    SceneObject* wall = SceneObject::create("wall");
    wall->layer = 3;
    wall->add<BoxCollider>();
    wall->setPosition({0, 0, 5});
    const auto isHit = [&] { return !Pointer::hits(camera->toScreen(sign->position())).empty(); };

    EXPECT_TRUE(isHit());
    caster->blockingObjects = CustomRaycaster::BlockingObjects::ThreeD;
    EXPECT_FALSE(isHit());
    // This mask leaves out the wall's layer 3, so the wall no longer hides the sign.
    caster->m_BlockingMask = Layers(4);
    EXPECT_TRUE(isHit());
    caster->m_BlockingMask = {};
    // Now the wall stands behind the sign, which is at 10, and hides nothing.
    wall->setPosition({0, 0, 15});
    EXPECT_TRUE(isHit());
    // Turns the back to the camera, which counts as a hit only once reversed graphics are no
    // longer ignored.
    sign->setRotation(Quaternion::Euler(0, 180, 0));
    EXPECT_FALSE(isHit());
    caster->ignoreReversedGraphics = false;
    EXPECT_TRUE(isHit());
}

} // namespace
} // namespace game
