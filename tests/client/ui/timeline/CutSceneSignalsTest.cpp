/*
 * Checks what a timeline sets off as it plays: a blur of the camera, and talks begun by markers.
 * Clips and markers are children of the timeline's object, made with add(), and the engine's
 * frames move its time on.
 */
#include <gtest/gtest.h>

#include "client/ui/timeline/DepthOfFieldClip.h"
#include "client/ui/timeline/DialogMarker.h"
#include "client/ui/windows/IMainUI.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// With its clips and markers below it.
class CutSceneSignals : public testing::Test {
protected:
    template <class T>
    T* add(const char* name) {
        return SceneObject::create(name, timeline->object())->add<T>();
    }

    TestEngine engine;
    Timeline* timeline = SceneObject::create("cut scene")->add<Timeline>();
};

TEST_F(CutSceneSignals, BlurWhatIsOutOfFocus) {
    auto* const camera = SceneObject::create("eye")->add<Camera>();
    auto* const clip = add<DepthOfFieldClip>("focus");
    clip->module = camera->object()->add<DepthOfFieldComponent>();
    clip->focusDistance = 3;
    // The 22 frames below outlast this half second. Bloom was not switched on by the clip, yet it
    // ends with it.
    clip->length = 0.5f;
    camera->effects.bloom = true;
    timeline->play();
    engine.frames(2);
    EXPECT_TRUE(camera->effects.any() && camera->effects.depthOfField);
    EXPECT_EQ(camera->effects.focusDistance, 3);
    engine.frames(20);
    EXPECT_FALSE(camera->effects.any()) << "all effects end with it";
}

class Talk : public Component, public IMainUI, public ITimelineDialog {
public:
    std::string said;
    double last = 0;

    // The dialog is reached through IMainUI::instance, so one object can play both parts.
    ITimelineDialog* dialog() override { return this; }
    void Stop(bool, bool) override { said += "stop "; }
    void PlayByTimeline(const std::string& name, bool, bool, const std::function<void()>&) override {
        said += name + " ";
    }
    bool OnTimelineUpdated(double elapsed) override {
        last = elapsed;
        // False says that the talk is over, and no more updates come after it.
        return elapsed < 0.5;
    }
};

TEST_F(CutSceneSignals, LetPeopleTalkInTimeWithTheScene) {
    auto* const talk = SceneObject::create("talk")->add<Talk>();
    IMainUI::instance = talk;
    timeline->object()->add<DialogMarkerReceiver>();
    // Each marker first stops the talk before it; the one without a name, at 2.4, does only that.
    for (const auto& [time, id] : {std::pair(0.2f, "hello"), std::pair(2.0f, "bye"), std::pair(2.4f, "")}) {
        auto* const marker = add<DialogMarker>(id);
        marker->time = time;
        marker->parameter = id;
    }
    timeline->length = 4;
    timeline->play();
    engine.frames(15);
    EXPECT_EQ(talk->said, "stop hello ");
    EXPECT_GT(talk->last, 0.1);
    EXPECT_TRUE(engine.until([&] { return talk->last >= 0.5; }, 1)) << "then it is over";
    const double last = talk->last;
    engine.frames(5);
    EXPECT_EQ(talk->last, last);

    EXPECT_TRUE(engine.until([&] { return timeline->time() > 2.1; }, 3));
    // The second talk has run for little more than 0.1 seconds, so it is the pause that holds last
    // still, not the end of the talk.
    timeline->pause();
    const double paused = talk->last;
    engine.frames(5);
    EXPECT_EQ(talk->last, paused);
    timeline->play();
    engine.frames(20);
    EXPECT_EQ(talk->said, "stop hello stop bye stop ");
}

} // namespace
} // namespace game
