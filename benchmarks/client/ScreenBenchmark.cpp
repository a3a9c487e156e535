/*
 * Builds scenes of known size and times FrameLoop::step() on them, one frame per iteration.
 * drawFrames() takes a flag for each kind of content, so that figures, particles and glyphs can be
 * compared alone, together and with an empty scene. drawMeadow() puts figures and a window into a
 * loaded field instead. Both choose the test display before they open the window, run a few frames
 * untimed, and at the end clear the scene before the window closes. makeField() needs no window,
 * as it only builds a landscape and destroys it.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/support/Walker.h"
#include "client/field/landscape/Landscape.h"
#include "core/tools/FileUtil.h"
#include "engine/animation/Animation.h"
#include "engine/device/Folders.h"
#include "engine/device/FramePicture.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Particles.h"
#include "engine/screen/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestDisplay.h"
#include "tests/support/client/PartsWindow.h"

// Whole frames in a window of 1280 × 720 pixels that nobody sees: a crowded battle and each of its parts.
// OpenGL works in software there, on several cores, so the processor's time counts, too.
namespace game {
namespace {

void addCamera() {
    auto* camera = SceneObject::create("eye")->add<Camera>();
    // 18 up and 24 back, so 30 units from the middle of the figures.
    camera->object()->setPosition({0, 18, -24});
    camera->object()->lookAt({0, 0, 0});
}

// Adds 500 figures, in 20 rows of 25.
void addFigures(const Model& model) {
    for (int i = 0; i < 500; ++i) {
        SceneObject* figure = model.make(nullptr);
        // x runs from -12 to 12 and z from -10 to 9: figure 499 stands at 499 % 25 - 12 = 12 and
        // 499 / 25 - 10 = 9.
        figure->setPosition({static_cast<float>(i % 25 - 12), 0, static_cast<float>(i / 25 - 10)});
        // Each figure starts 0.01 seconds further into the walk than the one before, so that
        // neighbours don't share one pose.
        figure->need<Animation>().play("walk", WrapMode::Loop)->time = i * 0.01;
    }
}

// 2,000, from 20 places.
void addParticles() {
    for (int i = 0; i < 20; ++i) {
        auto* sparks = SceneObject::create("sparks")->add<Particles>();
        sparks->object()->setPosition({static_cast<float>(i - 10), 1, 0});
        // With 100 new sparks a second that live for one second, each place has about 100 at a
        // time, and 20 places have 2,000.
        sparks->life = 1;
        sparks->rate = 100;
        sparks->startSpeed = 2;
        sparks->startSize = Vector3::one * 0.2f;
        // Moves the effect on by a whole life, so that the full number is there from the first
        // frame instead of growing while frames are timed.
        sparks->setTime(1);
    }
}

// A label that changes its text in every frame, as a clock does.
class Counter : public Component {
public:
    // Needs a Label on the same object.
    void onFrame() override { object()->get<Label>()->setText(std::to_string(next_++) + text); }

private:
    static constexpr auto text = " coins lie in the chest of the old crusader";
    // Starting at a million keeps the number at seven digits. With the 43 characters of the text
    // that makes 50 per label, and 2,000 in 40 labels, until the count reaches ten million.
    int next_ = 1'000'000;
};

// 2,000, in 40 labels.
void addGlyphs() {
    SceneObject* canvas = SceneObject::create("canvas");
    canvas->need<Canvas>();
    for (int i = 0; i < 40; ++i) {
        SceneObject* label = SceneObject::create("label", canvas);
        label->add<Label>();
        // Two columns of 20 that fit the window: label 39 has left 20 + 1 * 640 = 660 and top 10 +
        // 19 * 35 = 675, so it ends at 1260 and 705.
        Rect::of(*label).place("width 600 height 30 left " + std::to_string(20 + i / 20 * 640) + " top " +
                               std::to_string(10 + i % 20 * 35));
        label->add<Counter>();
    }
}

void drawFrames(benchmark::State& state, bool figures, bool particles, bool glyphs) {
    TestDisplay::use();
    Window::open("benchmark");
    // Declared outside the scene's objects, so the model outlasts the figures made from it.
    const Model walker(makeWalker());
    addCamera();
    if (figures) addFigures(walker);
    if (particles) addParticles();
    if (glyphs) addGlyphs();
    // Untimed, so that work done only in the first frames stays out of the result.
    for (int i = 0; i < 3; ++i) FrameLoop::step(0.01f);
    for (auto _ : state) FrameLoop::step(0.01f);
    Scenes::clear();
    // One frame runs on the emptied scene while the window is still open. The next benchmark opens
    // a window of its own.
    FrameLoop::step(0.01f);
    Window::close();
}
// UseRealTime() lets elapsed time decide how many iterations are run, and MeasureProcessCPUTime()
// counts the work of all threads instead of only the one that steps the frames.
BENCHMARK_CAPTURE(drawFrames, Nothing, false, false, false)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(drawFrames, Figures, true, false, false)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(drawFrames, Particles, false, true, false)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(drawFrames, Glyphs, false, false, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(drawFrames, All, true, true, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// Adds a window with 40 parts and a full list, on a canvas like the game's.
void addWindow() {
    std::string parts =
        " label tmp_name Silver Wolves\n image mark guild\n label tmp_notice The gate at nine\n";
    // The number in each name keeps the labels fact0 to fact11 and the buttons Btn_Act0 to
    // Btn_Act9 apart.
    for (int i = 0; i < 12; ++i) parts += " label fact" + std::to_string(i) + " 1,250\n";
    for (int i = 0; i < 10; ++i) parts += " button Btn_Act" + std::to_string(i) + "\n";
    parts +=
        " slider contribution 0.6\n list members 50\n  image avatar wizard\n  label tmp_name Arno\n"
        "  label tmp_place Misty Valley\n  button Btn_Greet\n";
    SceneObject* canvas = SceneObject::create("canvas");
    canvas->need<Canvas>();
    makePartsWindow(parts, canvas);
}

// A fight on the meadow of the sample game, as its camera sees it, with sparks. All run in rows.
void drawMeadow(benchmark::State& state, int figures, bool window, bool photographed = false) {
    TestDisplay::use();
    Window::open("benchmark");
    Folders::program = sampleDataDir().parent_path();
    // The field must be loaded before figures are placed, because Ground::below() gives them their
    // height on it.
    Scenes::load("WolfMeadow");
    FrameLoop::step(0.01f);
    auto* camera = SceneObject::create("eye")->add<Camera>();
    camera->fieldOfView = 36;
    camera->object()->setPosition({20, 9, 10});
    camera->object()->lookAt({21.5f, 0.6f, 21.6f});
    const char* const kinds[] = {"heroes/crusader/Crusader",       "monsters/wolf/Wolf",
                                 "heroes/shadowarrow/ShadowArrow", "monsters/ogre/Ogre",
                                 "heroes/darkwizard/DarkWizard",   "monsters/boar/Boar"};
    // 60 figures stand in 6 rows of 10, 500 in 25 rows of 20.
    const int columns = figures > 100 ? 20 : 10;
    for (int i = 0; i < figures; ++i) {
        // Columns are counted from the middle: with 10 of them x goes from -5 to 4, which the
        // spacing of 1.4 turns into 14.5 to 27.1 on the field. Rows start at z = 17 and go away
        // from the camera, 1.9 apart.
        const auto x = static_cast<float>(i % columns - columns / 2), z = static_cast<float>(i / columns);
        // The six kinds take turns. As neither 10 nor 20 is a multiple of six, the next row begins
        // with another kind.
        SceneObject* figure = Model::at(kinds[i % 6])->make(nullptr);
        figure->setPosition(Ground::below({21.5f + x * 1.4f, 0, 17 + z * 1.9f}));
        figure->need<Animation>().play("Run", WrapMode::Loop)->time = i * 0.01;
    }
    if (figures > 0) addParticles();
    if (window) addWindow();
    for (int i = 0; i < 5; ++i) FrameLoop::step(0.01f);
    for (auto _ : state) {
        // Asked for before the step, so that the cost of the picture falls into the same iteration
        // as its frame.
        if (photographed) FramePicture::take(true);
        FrameLoop::step(0.01f);
    }
    Scenes::clear();
    FrameLoop::step(0.01f);
    Window::close();
}
// The field alone, as a base: what Battle takes beyond it is the cost of 60 figures and the
// sparks.
BENCHMARK_CAPTURE(drawMeadow, Empty, 0, false)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(drawMeadow, Battle, 60, false)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
// What a picture costs, with each frame.
BENCHMARK_CAPTURE(drawMeadow, BattlePhotographed, 60, false, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
// Differs from Battle only in the window, so the two can be compared directly.
BENCHMARK_CAPTURE(drawMeadow, BattleBehindAWindow, 60, true)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();
BENCHMARK_CAPTURE(drawMeadow, Crowd, 500, false)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// Makes a field: from the drawing to all that stands there.
void makeField(benchmark::State& state) {
    Folders::program = sampleDataDir().parent_path();
    // Read once before the loop, so the disk isn't timed.
    const std::string drawing = FileUtil::readText(sampleDataDir() / "FieldDrawings/WolfMeadow.txt");
    for (auto _ : state) {
        SceneObject* field = SceneObject::create("field");
        const Landscape landscape(drawing, field);
        // Timed along with the making; without it the fields would pile up from one iteration to
        // the next.
        field->destroyNow();
    }
}
BENCHMARK(makeField)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
