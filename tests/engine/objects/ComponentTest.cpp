#include "engine/objects/Component.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Writes down what happens to it.
class Noted : public Component {
public:
    inline static std::string log;
    void onCreate() override { log += "create "; }
    void onEnable() override { log += "enable "; }
    void onStart() override { log += "start "; }
    void onFrame() override { log += "frame "; }
    void onLateFrame() override { log += "late "; }
    void onDisable() override { log += "disable "; }
    void onDestroy() override { log += "destroy "; }
    void onParentChanged() override { log += "moved "; }
    Routine work() {
        log += "task ";
        co_await nextFrame();
        log += "task ";
    }
};

std::string logged() {
    return std::exchange(Noted::log, "");
}

TEST(Component, HasItsStepsInOrder) {
    TestEngine engine;
    logged(); // what tests before this one left
    auto* object = new SceneObject("object", nullptr, false);
    auto* noted = object->add<Noted>();
    EXPECT_EQ(logged(), "");
    object->setActive(true);
    EXPECT_EQ(logged(), "create enable ");
    noted->start(noted->work());
    engine.frames(1);
    EXPECT_EQ(logged(), "task start frame task late ");
    object->setParent(SceneObject::create("other"));
    noted->setEnabled(false);
    engine.frames(1);
    noted->setEnabled(true);
    EXPECT_EQ(logged(), "moved disable enable ");
}

TEST(Component, LivesUntilTheEndOfTheFrameInWhichItIsDestroyed) {
    TestEngine engine;
    const Ref<Noted> noted = SceneObject::create("object")->add<Noted>();
    logged();
    noted->object()->destroy();
    EXPECT_TRUE(noted && noted->object()->active());
    engine.frames(1);
    EXPECT_FALSE(noted);
    EXPECT_EQ(logged(), "start frame late disable destroy ");
    EXPECT_THROW(noted->object(), InvalidOperationException);
}

// Destroys what holds it as soon as it is switched off.
class Fragile : public Component {
public:
    void onDisable() override { object()->destroyNow(); }
    void onDestroy() override {
        Noted::log += "fragile ";
        object()->parent()->destroyNow();
    }
};

TEST(Component, MayDestroyWhatIsBeingDestroyed) {
    TestEngine engine;
    logged();
    const Ref<SceneObject> parent = SceneObject::create("parent");
    for (int i = 0; i < 3; ++i) SceneObject::create("child", parent)->add<Fragile>();
    parent->destroyNow();
    EXPECT_FALSE(parent);
    EXPECT_EQ(logged(), "fragile fragile fragile ");
}

class Listener : public Component {
public:
    inline static Event<> changed;
    int calls = 0;
    void onEnable() override {
        listen(changed, [this] { ++calls; });
    }
};

TEST(Component, ListensWhileItIsEnabled) {
    TestEngine engine;
    SceneObject* canvas = SceneObject::create("canvas");
    auto* listener = canvas->add<Listener>();
    for (int i = 0; i < 3; ++i) {
        listener->setEnabled(false);
        Listener::changed();
        listener->setEnabled(true);
    }
    Listener::changed();
    EXPECT_EQ(listener->calls, 1);
    canvas->destroyNow();
    Listener::changed();
    EXPECT_TRUE(Listener::changed.empty());
}

// Keeps a mark over whatever it follows.
class FollowMark : public Component {
public:
    Ref<SceneObject> target;

    int frameOrder() const override { return FrameOrder::followers; }
    void onLateFrame() override {
        if (target) object()->setPosition(target->position());
    }
};

TEST(SceneObject, IsPlacedByAllAboveIt) {
    TestEngine engine;
    SceneObject* ship = SceneObject::create("ship");
    ship->setLocalPosition({10, 0, 0});
    ship->setLocalRotation(Quaternion::Euler(0, 90, 0)); // forward becomes right
    ship->setLocalScale({2, 2, 2});
    SceneObject* hero = SceneObject::create("hero", ship);
    hero->setLocalPosition({0, 0, 3});
    SceneObject* mark = SceneObject::create("mark", ship);
    mark->add<FollowMark>()->target = hero;
    engine.frames(1);
    EXPECT_EQ(mark->position(), Vector3(16, 0, 0));
    EXPECT_EQ(mark->localPosition(), hero->localPosition());
}

TEST(Scenes, ReplaceWhatIsNotKept) {
    TestEngine engine;
    struct Camp : SceneSource {
        void make() override { SceneObject::create("tree", SceneObject::create("ground")); }
    };
    Scenes::source = [](const std::string& name) {
        return name == "Camp" ? std::make_unique<Camp>() : nullptr;
    };
    const Ref<SceneObject> old = SceneObject::create("old"), kept = SceneObject::create("kept");
    kept->keepAcrossScenes();
    EXPECT_FALSE(Scenes::load("Nowhere"));
    const Ref<Scene> load = Scenes::load("Camp");
    EXPECT_TRUE(engine.until([&] { return load->done; }, 5));
    EXPECT_TRUE(!old && kept);
    EXPECT_EQ(Scenes::findPath("ground/tree")->path(), "ground/tree");
}

} // namespace
} // namespace game
