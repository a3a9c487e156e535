#include <benchmark/benchmark.h>

#include "engine/animation/Animation.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"

// A crowd of figures that all walk.
namespace game {
namespace {

AnimationClip& walk() {
    static AnimationClip clip;
    if (!clip.bones.empty()) return clip;
    clip.setName("walk");
    clip.length = 1;
    auto& times = clip.times.emplace_back();
    for (int i = 0; i <= 30; ++i) times.push_back(static_cast<float>(i) / 30);
    for (uint32_t bone = 0; bone < 20; ++bone) {
        clip.bones.push_back("bone" + std::to_string(bone));
        auto& track = clip.tracks.emplace_back();
        track.bone = bone;
        track.property = AnimationClip::Property::Rotation;
        for (const float time : times) {
            const Quaternion turn =
                Quaternion::Euler(30 * std::sin(time * 6 + static_cast<float>(bone)), 0, 0);
            track.values.insert(track.values.end(), {turn.x, turn.y, turn.z, turn.w});
        }
    }
    auto& hips = clip.tracks.emplace_back();
    for (std::size_t i = 0; i < times.size(); ++i) hips.values.insert(hips.values.end(), {0, times[i], 0});
    return clip;
}

void BM_PoseFigures(benchmark::State& state) {
    SceneObject* crowd = SceneObject::create("crowd");
    for (int i = 0; i < 500; ++i) {
        SceneObject* figure = SceneObject::create("figure", crowd);
        SceneObject* bone = figure;
        for (const std::string& name : walk().bones) bone = SceneObject::create(name, bone);
        auto* animation = figure->add<Animation>();
        animation->add(&walk());
        animation->play("walk", WrapMode::Loop)->time = i * 0.01;
    }
    FrameLoop::step(0.01f);
    for (auto _ : state) FrameLoop::step(0.01f);
    crowd->destroyNow();
    FrameLoop::step(0.01f);
}
BENCHMARK(BM_PoseFigures)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
