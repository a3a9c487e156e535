/*
 * Checks how scenes are loaded, replaced, added and searched. The fixture gives Scenes a function
 * that makes a TestSource for a name; a call to load or add only registers the scene, and the
 * frames run afterwards ask the source for its progress and let it make its objects. Tests
 * therefore look at the state twice, before and after the frames. Refs show which scenes and
 * objects have gone in between, as they turn false.
 */
#include "engine/objects/Scenes.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// "Camp": a ground with a tree. "Far" takes three frames to read. "Broken" fails.
class TestSource : public SceneSource {
public:
    explicit TestSource(std::string name) : name_(std::move(name)) {}
    // Counts how often it is asked, which is once a frame: "Far" answers 1/3, then 2/3, then 1.
    float progress() override { return name_ == "Far" ? ++asked_ / 3.0f : 1; }
    void make() override {
        if (name_ == "Broken") throw Exception("damaged");
        SceneObject::create("tree", SceneObject::create(name_ + "Ground"));
    }

private:
    std::string name_;
    float asked_ = 0;
};

class ScenesTest : public testing::Test {
protected:
    TestEngine engine;
    ScenesTest() {
        Scenes::source = [](const std::string& name) {
            // No source means no such scene: load then logs a line and returns an empty result.
            return name == "Nowhere" ? nullptr : std::make_unique<TestSource>(name);
        };
    }
};

std::string rootsOf(const Scene& scene) {
    std::string names;
    for (const SceneObject* each : scene.roots()) names += each->name + " ";
    return names;
}

TEST_F(ScenesTest, ReplaceAllThatIsNotKept) {
    const Ref<Scene> start = &Scenes::active();
    const Ref<SceneObject> old = SceneObject::create("old"), kept = SceneObject::create("kept");
    const Ref<SceneObject> saved = SceneObject::create("saved", old);
    kept->keepAcrossScenes();
    // It hangs below an object that will go, so being kept must also take it out of there.
    saved->keepAcrossScenes();

    const LogCapture log;
    EXPECT_FALSE(Scenes::load("Nowhere"));
    EXPECT_EQ(log.lines(), std::vector<std::string>{"No scene: Nowhere"});
    const Ref<Scene> camp = Scenes::load("Camp");
    // Nothing is replaced during the call itself, so the caller can still use its objects until
    // the next frame.
    EXPECT_TRUE(old && !camp->done);
    engine.frames(1);
    EXPECT_TRUE(camp->done && camp->progress == 1);
    EXPECT_TRUE(!old && !start && kept && saved);
    EXPECT_EQ(&Scenes::active(), camp);
    EXPECT_EQ(rootsOf(*camp), "CampGround ");
    // The ground of the camp and the two kept objects, of which the saved one has become a root.
    EXPECT_EQ(Scenes::roots().size(), 3u);
}

TEST_F(ScenesTest, AreMadeInTheOrderOfTheCalls) {
    const Ref<Scene> far = Scenes::load("Far"), stages = Scenes::add("Stages");
    // The scene from the start is still there beside the two that wait.
    EXPECT_EQ(Scenes::list().size(), 3u);
    engine.frames(2);
    EXPECT_FLOAT_EQ(far->progress, 2 / 3.0f);
    // The second scene is ready at once but waits for the first. Made earlier, it would be swept
    // away when "Far" replaces what is there.
    EXPECT_FALSE(far->done || stages->done);
    engine.frames(1);
    EXPECT_TRUE(far->done && stages->done);
    EXPECT_EQ(Scenes::list(), (std::vector<Scene*>{far, stages}));
    EXPECT_EQ(rootsOf(*stages), "StagesGround ");
    // An added scene does not become the active one.
    EXPECT_EQ(&Scenes::active(), far);
}

// The log is held by reference across the wait, so the string must outlive the routine.
Routine enter(std::string& log) {
    const Ref<Scene> scene = Scenes::load("Broken");
    co_await *scene;
    log = scene->name;
}

TEST_F(ScenesTest, AreDoneAlsoWhenTheirSourceFails) {
    LogCapture errors;
    SceneObject* loader = SceneObject::create("loader");
    // Keeps the object that runs the routine from being swept away by the very load it waits for.
    loader->keepAcrossScenes();
    std::string log;
    loader->add<Component>()->start(enter(log));
    engine.frames(1);
    // The waiting routine goes on although make threw; otherwise it would hang for good. The
    // failure shows as one line in the log.
    EXPECT_EQ(log, "Broken");
    EXPECT_EQ(errors.lines().size(), 1u);
}

TEST_F(ScenesTest, FindActiveObjectsByNameAndPath) {
    // It has the same path as the active tree below and is made first, so a search that ignored
    // activity would find this one.
    SceneObject* hidden = new SceneObject("MainUI", nullptr, false);
    SceneObject::create("close", SceneObject::create("canvas", hidden));
    SceneObject* close =
        SceneObject::create("close", SceneObject::create("canvas", SceneObject::create("MainUI")));
    EXPECT_EQ(Scenes::findPath("MainUI/canvas/close"), close);
    EXPECT_EQ(Scenes::findObject("close"), close);
    EXPECT_EQ(close->path(), "MainUI/canvas/close");
    // A path must name each step, while findObject takes a name at whatever depth.
    EXPECT_EQ(Scenes::findPath("MainUI/close"), nullptr);
    // Switching off the canvas is enough to hide the button below it.
    close->parent()->setActive(false);
    EXPECT_EQ(Scenes::findObject("close"), nullptr);
}

} // namespace
} // namespace game
