/*
 * Checks the life of components: which steps they get, in which order, and what becomes of them
 * when handlers throw, hide or destroy. Noted writes each step with the name of its object into
 * one shared string, and a test takes that string with noted() and compares it. Objects are mostly
 * made inactive, furnished and then activated, so that the first steps come at a known moment.
 * Frames pass only when a test asks for them.
 */
#include "engine/objects/Component.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

std::string notes; // what happened, in order

// Empties the notes as it hands them over, so each check sees only what came since the last one.
// Some tests call it just to drop what they do not need.
std::string noted() {
    return std::exchange(notes, "");
}

// Writes down each of its steps with its object's name, and does what the test wants at one of them.
class Noted : public Component {
public:
    std::string when; // "enable"
    // Called each time the step named in "when" comes, so it must be set together with it. With
    // "when" left empty no step matches.
    std::function<void(Noted&)> action;
    int order = 0;

    int frameOrder() const override { return order; }
    void onCreate() override { note("create"); }
    void onEnable() override { note("enable"); }
    void onStart() override { note("start"); }
    void onFrame() override { note("frame"); }
    void onLateFrame() override { note("late"); }
    void onDisable() override { note("disable"); }
    void onDestroy() override { note("destroy"); }
    void onParentChanged() override { note("moved"); }

    // The part before the wait runs as soon as the routine is started, even before onStart. The
    // second follows in the next frame, between the frame steps and the late ones.
    Routine work() {
        note("task");
        co_await nextFrame();
        note("task");
    }

private:
    void note(const std::string& step) {
        notes += object()->name + "." + step + " ";
        // Has to stay the last line: the action may destroy this component, and the step is
        // written down before it does.
        if (step == when) action(*this);
    }
};

// An object that is furnished before it becomes active, as a template makes it.
Noted* make(const std::string& name, SceneObject* parent = nullptr) {
    return (new SceneObject(name, parent, false))->add<Noted>();
}

class ComponentTest : public testing::Test {
protected:
    TestEngine engine;
    // The notes are global and would otherwise begin with what an earlier test left.
    ComponentTest() { notes = ""; }
};

TEST_F(ComponentTest, HasEachStepOfItsLifeOnceAndInOrder) {
    Noted* a = make("a");
    // Active itself but below an inactive object, so none of its steps comes yet.
    SceneObject::create("b", a->object())->add<Noted>();
    EXPECT_EQ(noted(), "");
    a->object()->setActive(true);
    EXPECT_EQ(noted(), "a.create a.enable b.create b.enable ");
    a->start(a->work());
    engine.frames(1);
    EXPECT_EQ(noted(), "a.task a.start b.start a.frame b.frame a.task a.late b.late ");

    a->object()->setParent(SceneObject::create("other"));
    EXPECT_EQ(noted(), "a.moved b.moved ");
    // Switches off the component and not its object, so b below it goes on with its frames.
    a->setEnabled(false);
    engine.frames(1);
    EXPECT_EQ(noted(), "a.disable b.frame b.late ");
    a->setEnabled(true);
    a->object()->destroyNow();
    // The whole tree is disabled before anything in it is destroyed. There is no second start,
    // though the component was enabled again.
    EXPECT_EQ(noted(), "a.enable a.disable b.disable a.destroy b.destroy ");
}

TEST_F(ComponentTest, GetsNothingThatItIsNotThereFor) {
    Noted* off = make("off");
    off->object()->destroyNow();
    // What never became active was never created, and so gets no destroy either.
    EXPECT_EQ(noted(), "");

    Noted* hidden = make("hidden");
    hidden->when = "create";
    hidden->action = [](Noted& self) { self.object()->setActive(false); };
    hidden->object()->setActive(true);
    engine.frames(1);
    // Hidden during its own onCreate, it is not enabled. When the object is shown later it goes on
    // from there, without a second create.
    EXPECT_EQ(noted(), "hidden.create ");
    hidden->object()->setActive(true);
    engine.frames(1);
    EXPECT_EQ(noted(), "hidden.enable hidden.start hidden.frame hidden.late ");
}

TEST_F(ComponentTest, StepsGoByOrderThenByAge) {
    Noted* late = make("late");
    Noted* camera = make("camera");
    camera->order = FrameOrder::camera;
    Noted* clock = make("clock");
    clock->order = FrameOrder::clock;
    for (Noted* each : {clock, camera}) each->object()->setActive(true);
    engine.frames(1);
    late->object()->setActive(true); // older than both, though it starts after them
    make("young")->object()->setActive(true);
    engine.frames(1);
    // Drops the frames with the starts in them, so that the next one shows the plain order.
    noted();
    engine.frames(1);
    EXPECT_EQ(noted(),
              "clock.frame late.frame young.frame camera.frame "
              "clock.late late.late young.late camera.late ");
}

TEST_F(ComponentTest, LivesUntilTheEndOfTheFrameInWhichItIsDestroyed) {
    const Ref<Noted> component = SceneObject::create("a")->add<Noted>();
    noted();
    component->object()->destroy();
    // The second call changes nothing; the notes below have a single disable and destroy.
    component->object()->destroy();
    EXPECT_TRUE(component && component->object()->active());
    engine.frames(1);
    EXPECT_FALSE(component);
    EXPECT_EQ(noted(), "a.start a.frame a.late a.disable a.destroy ");
    // A Ref to a component that is gone throws when it is used.
    EXPECT_THROW(component->object(), InvalidOperationException);
}

// Whatever a handler destroys, at whatever step: each component that was created has its end once, and
// nothing of the tree is left.
TEST_F(ComponentTest, MayDestroyAnythingAtAnyStep) {
    const std::function<void(Noted&)> actions[] = {
        [](Noted& self) { self.object()->destroyNow(); },
        [](Noted& self) { self.object()->destroy(); },
        [](Noted& self) { self.object()->parent()->destroyNow(); },
        [](Noted& self) {
            for (SceneObject* each : self.object()->parent()->children()) each->destroyNow();
        },
        [](Noted& self) { // tries to save itself, and others into a tree that ends
            SceneObject* above = self.object()->parent();
            above->destroyNow();
            self.object()->setParent(nullptr);
            self.object()->setActive(true);
            SceneObject::create("e", above)->add<Noted>();
            SceneObject::create("f")->add<Noted>()->object()->setParent(above);
        },
    };
    for (const char* step : {"create", "enable", "start", "frame", "late", "disable", "destroy", "moved"}) {
        // Each step is paired with each action, on a new tree: a root with a, b and c, and a d
        // below each of these. Only b acts, so it has siblings on both sides, something above and
        // something below that may be destroyed with it.
        for (const auto& action : actions) {
            Noted* root = make("root");
            for (const char* name : {"a", "b", "c"}) {
                Noted* child = SceneObject::create(name, root->object())->add<Noted>();
                SceneObject::create("d", child->object())->add<Noted>();
                if (*name != 'b') continue;
                child->when = step;
                child->action = action;
            }
            // Any of the calls below may end the root, so it is held by a Ref and asked for before
            // each use.
            const Ref<SceneObject> all = root->object();
            noted();
            all->setActive(true);
            // Brings the "moved" step, which would not come otherwise.
            if (all) all->setParent(SceneObject::create("other"));
            engine.frames(1);
            if (all) all->destroy();
            engine.frames(1);
            EXPECT_FALSE(all);
            EXPECT_EQ(Scenes::all<Noted>(true).size(), 0u) << step;
            const std::string story = noted();
            const auto count = [&](const std::string& what) {
                std::size_t found = 0;
                // Searching for the name with its step works because no name here ends with
                // another one. The three objects called d are counted together.
                for (auto at = story.find(what); at != std::string::npos; at = story.find(what, at + 1))
                    ++found;
                return found;
            };
            for (const std::string name : {"root", "a", "b", "c", "d", "e", "f"}) {
                // Only equal numbers are asked for, as e and f exist for just one of the actions
                // and others may end before they are created.
                EXPECT_EQ(count(name + ".create"), count(name + ".destroy")) << story;
                EXPECT_EQ(count(name + ".enable"), count(name + ".disable")) << story;
            }
        }
    }
}

TEST_F(ComponentTest, LogsWhatItsStepsThrowAndGoesOn) {
    LogCapture log;
    Noted* a = make("a");
    SceneObject::create("b", a->object())->add<Noted>();
    a->when = "frame";
    a->action = [](Noted&) { throw Exception("broken"); };
    a->object()->setActive(true);
    engine.frames(2);
    // The throw costs a only the rest of that handler: b has its frame, a has its late step, and
    // the next frame reaches a again. Hence two lines in the log for two frames.
    EXPECT_NE(noted().find("a.frame b.frame a.late b.late a.frame b.frame"), std::string::npos);
    ASSERT_EQ(log.lines().size(), 2u);
    EXPECT_NE(log.lines()[0].find("broken"), std::string::npos);
}

TEST_F(ComponentTest, AHandlerThatFailsKeepsNoOtherFromTheEvent) {
    Event<int> levelChanged;
    int reached = 0;
    Noted* a = make("a");
    a->object()->setActive(true);
    a->listen(levelChanged, [](int) { throw Exception("broken"); });
    // Added after the handler that throws, so it is reached only if the event goes on after the
    // failure.
    a->listen(levelChanged, [&](int level) { reached = level; });
    const LogCapture log;
    levelChanged(12);
    EXPECT_EQ(reached, 12);
    ASSERT_EQ(log.lines().size(), 1u);
    EXPECT_NE(log.lines()[0].find("broken"), std::string::npos);
}

TEST_F(ComponentTest, ListensWhileItIsEnabled) {
    class Listener : public Component {
    public:
        Event<>* changed;
        int calls = 0;
        void onEnable() override {
            // Listening that begins in onEnable ends when the component is disabled, so each
            // enabling must listen anew, and one event still counts once.
            listen(*changed, [this] { ++calls; });
        }
    };
    auto changed = std::make_unique<Event<>>(), other = std::make_unique<Event<>>();
    // Made inactive because onEnable follows the pointer to the event, which is set only on the
    // next line.
    auto* listener = (new SceneObject("listener", nullptr, false))->add<Listener>();
    listener->changed = changed.get();
    listener->object()->setActive(true);
    (*changed)();
    listener->setEnabled(false);
    EXPECT_TRUE(changed->empty());
    listener->setEnabled(true);
    (*changed)();
    EXPECT_EQ(listener->calls, 2);

    // Begun outside of onEnable, this one stays when the component is disabled and ends only when
    // it is destroyed. The calls go from 2 to 3.
    listener->listen(*other, [listener] { ++listener->calls; }); // for its life
    changed = nullptr;                                           // an event may go first
    listener->setEnabled(false);
    (*other)();
    EXPECT_EQ(listener->calls, 3);
    listener->object()->destroyNow();
    EXPECT_TRUE(other->empty());
}

} // namespace
} // namespace game
