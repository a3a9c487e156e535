// What floats over a battle, and what a tap finds in it.
#include <benchmark/benchmark.h>

#include "benchmarks/support/Allocations.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/PickingTarget.h"
#include "client/battle/huds/HUDText.h"
#include "client/battle/huds/HudTextEntryPool.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/ui/windows/IMainUI.h"
#include "core/random/MersenneTwister.h"
#include "data/abilities/AttributeType.h"
#include "data/field/FieldData.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rect.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

// Gives its own object as the root for HUD texts, so these land directly on the canvas that it is
// added to.
struct HudRoot : Component, IMainUI {
    bool isClearing() const override { return false; }
    void openMainMenu() override {}
    SceneObject* hudTextRoot() override { return object(); }
};

// A camera that looks along z, over a canvas.
class Interface {
public:
    // The canvas exists before this body runs, as it is a member with an initializer. Camera and
    // main UI are set before the modules start, and the pool's instance is used only after its
    // module was added.
    Interface() {
        Folders::program = sampleDataDir().parent_path();
        SceneObject* const eye = SceneObject::create("eye");
        eye->add<Camera>();
        BattleCamera::SetInstance(eye->add<BattleCamera>());
        canvas->need<Canvas>().reference = {1280, 720};
        IMainUI::instance = canvas->add<HudRoot>();
        auto* const modules = SceneObject::create("modules")->add<Component>();
        modules->start(ModuleManager::AddModule<UIFollowTarget>());
        modules->start(ModuleManager::AddModule<HudTextEntryPool>());
        HudTextEntryPool::Instance->OnBattleStageInit(FieldData());
        // The sprites are static but point to a member of this object, so numbers may be shown
        // only while an Interface lives.
        for (auto& each : HUDTextEntry::digitSprites) each = &digit_;
    }
    // Members go after this body has run, so the digit's texture outlives the modules and scenes
    // that may still use it.
    ~Interface() {
        ModuleManager::Release();
        Scenes::clear();
        FrameLoop::step(0);
    }

    SceneObject* const canvas = SceneObject::create("canvas");

private:
    Texture digit_{Picture(1, 1)};
};

// Places elements over moving targets, as in each frame.
void BM_FollowedElements(benchmark::State& state) {
    const Interface ui;
    std::vector<SceneObject*> targets;
    for (int64_t i = 0; i < state.range(0); ++i) {
        // Runs from -10 to 9, which puts x between -5 and 4.5 and z between 10 and 29: in front of
        // the camera and never far to the side. With 300 targets, 15 share each place.
        const auto place = static_cast<float>(i % 20 - 10);
        targets.push_back(SceneObject::create("target"));
        targets.back()->setPosition({place / 2, 0, 20 + place});
        auto* const element =
            Rect::of(*SceneObject::create("element", ui.canvas)).object()->add<UIFollowTargetHandlerBase>();
        element->setShouldShow(true);
        UIFollowTarget::StartFollow(
            targets.back(), [] { return Vector3(0, 2, 0); }, *element);
    }
    float x = 0;
    for (auto _ : state) {
        for (SceneObject* const each : targets) each->setPosition(each->position() + Vector3(x, 0, 0));
        // The first pass moves nothing; after that the targets go 0.01 to the right and back in
        // turn. So they have a new position in each frame and yet don't drift out of view.
        x = x > 0 ? -0.01f : 0.01f;
        UIFollowTarget::Instance->onLateFrame();
    }
    const auto all = ui.canvas->allInTree<UIFollowTargetHandlerBase>();
    // Checked after the loop, so that it costs no measured time; an error here takes the place of
    // the result.
    if (std::ssize(all) != state.range(0)) state.SkipWithError("some are not on the screen");
}
BENCHMARK(BM_FollowedElements)->Arg(300)->Unit(benchmark::kMicrosecond);

void BM_FloatingNumber(benchmark::State& state) {
    const Interface ui;
    auto* const text = SceneObject::create("text", ui.canvas)->add<HUDText>();
    text->init(true);
    // Clears each number right after adding it, so that they don't pile up from pass to pass and
    // the last hit costs what the first did.
    const auto hit = [&] {
        text->Add({0, 0, 10}, AttributeType::None, 1234, {1, 1, 1, 1}, false, 0, true);
        text->Clear();
        UIFollowTarget::Instance->onLateFrame();
    };
    // Whatever is allocated only in the first hits stays out of the count, which starts after
    // them.
    for (int i = 0; i < 100; ++i) hit();
    const int64_t before = allocationCount();
    for (auto _ : state) hit();
    // Divided by the number of passes: 500 allocations in 1,000 passes show as 0.5.
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(BM_FloatingNumber);

// Gives fixed answers and is valid at all times, so no box drops out of the picking because of its
// handler.
class Box : public Component, public PickingTarget::IHandler {
public:
    std::string getTagName() const override { return "box"; }
    PickingTarget::TargetType getTargetType() const override { return PickingTarget::TargetType::Player; }
    void onClick() override {}
    bool isValid() const override { return true; }
    Vector3 getTagPos() const override { return {}; }
    Vector3 getTagAddPos() const override { return {}; }
    void onPicked(bool) override {}
};

void BM_PickAmongBoxes(benchmark::State& state) {
    MersenneTwister random;
    // A fixed seed puts the boxes in the same places in each run, which keeps times comparable.
    random.Initialize(7);
    for (int64_t i = 0; i < state.range(0); ++i) {
        SceneObject* const object = SceneObject::create("box");
        object->setPosition({random.Next(-30.0f, 30.0f), 0, random.Next(-30.0f, 30.0f)});
        PickingTarget::AddTo(*object, {0, 1, 0}, {1, 2, 1}, *object->add<Box>());
    }
    // Starts 12 above the ground and falls by 0.8 for each 1 in z, so it meets the ground at x 1.5
    // and z 5, in the midst of the boxes.
    const Ray ray({0, 12, -10}, {0.1f, -0.8f, 1});
    for (auto _ : state) benchmark::DoNotOptimize(PickingTarget::RaycastAll(ray));
    // No Interface is used here, so the boxes have to be removed by hand, or later benchmarks
    // would find them in the scene.
    Scenes::clear();
}
BENCHMARK(BM_PickAmongBoxes)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
