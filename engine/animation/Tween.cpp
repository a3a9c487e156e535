/*
 * Changes values over time. Makers such as move() wrap the change in a function of the part of the
 * way done, 0 to 1, and hand it to begin(), which adds the tween to the one list in Tweens. In
 * each frame step() turns elapsed time into that part, eases it and calls the function; finish()
 * calls it for the end. A tween that ends is only marked: Refs to it read none, while its memory
 * stays until the sweep after the steps.
 */
#include "engine/animation/Tween.h"

#include <algorithm>
#include <numbers>

#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// Runs all tweens, from an object of its own that outlives every scene.
class Tweens final : public Component {
public:
    inline static Ref<Tweens> running;
    std::vector<std::unique_ptr<Tween>> all;

    int frameOrder() const override { return FrameOrder::tweens; }
    void onFrame() override {
        // By index and up to the current size, as begin() may append and move the list's storage.
        // The tween itself stays where it is, so the reference holds.
        for (std::size_t i = 0; i < all.size(); ++i) { // tweens may begin others
            Tween& each = *all[i];
            if (each.alive()) FrameLoop::guarded("a tween", [&] { each.step(FrameLoop::deltaTime()); });
        }
        // Deleting waits until all steps are done, so a tween that ends itself or another within a
        // step is not freed while its code still runs.
        std::erase_if(all, [](const auto& each) { return !each->alive(); });
    }
    void onDestroy() override {
        for (const auto& each : all) each->stop();
    }

    static std::vector<Ref<Tween>> of(const Object* target) {
        std::vector<Ref<Tween>> found;
        if (!running) return found;
        for (const auto& each : running->all) {
            if (each->alive() && each->target_ == target) found.push_back(each.get());
        }
        return found;
    }
};

// --- The life of a tween ---

Tween::Tween(Object* target, float seconds, TweenStyle style, Show show)
    : target_(target),
      seconds_(seconds),
      style_(std::move(style)),
      show_(std::move(show)),
      frame_(FrameLoop::frame()) {}

Ref<Tween> Tween::begin(Object* target, float seconds, TweenStyle style, Show show) {
    if (!target) throw ArgumentException("A tween needs a target");
    if (!Tweens::running) {
        SceneObject* object = SceneObject::create("tweens");
        object->keepAcrossScenes();
        Tweens::running = object->add<Tweens>();
    }
    auto* tween = new Tween(target, seconds, std::move(style), std::move(show));
    Tweens::running->all.emplace_back(tween);
    return tween;
}

void Tween::step(float seconds) {
    // A tween begun during this frame waits for the next, whether or not the loop in onFrame()
    // still reaches it.
    if (frame_ == FrameLoop::frame()) return;
    if (!target_) return stop();
    // The clock stands still until the other has ended, in whatever way; its Ref then reads none
    // and the delay starts to count.
    if (style_.after) return;
    time_ += seconds;
    float run = time_ - style_.delay;
    if (run < 0) return;
    // With `back` the round is twice as long. For 2 seconds, a run of 3 gives part 1.5, shown as
    // 0.5 on the way back; if endless, a run of 5 wraps at 4 to 1, which is 0.5 on the way there.
    const float round = style_.back ? 2 * seconds_ : seconds_;
    if (style_.endless) {
        run = round > 0 ? std::fmod(run, round) : 0;
    } else if (run >= round) {
        return finish();
    }
    const float part = seconds_ > 0 ? run / seconds_ : 1;
    show_(eased(style_.ease, part > 1 ? 2 - part : part));
}

void Tween::finish() {
    if (!alive()) return;
    // Ended first, so that a callback which calls finish() or finishAll() again does not run the
    // end twice.
    stop();
    if (!target_) return;
    FrameLoop::guarded("a tween", [this] { show_(style_.back ? 0 : 1); });
    if (style_.onEnd) FrameLoop::guarded("the end of a tween", style_.onEnd);
}

void Tween::stopAll(const Object* target) {
    for (const auto& each : Tweens::of(target)) each->stop();
}
void Tween::finishAll(const Object* target) {
    for (const auto& each : Tweens::of(target)) {
        if (each) each->finish();
    }
}

Wait Tween::operator co_await() const {
    return until([self = Ref(this)] { return !self; });
}

// --- What they change ---

template <class T>
static T between(const T& from, const T& to, float part) {
    return part == 1 ? to : from + (to - from) * part;
}

// Moves a value of an object on from what it is at the start.
template <auto get, auto set>
static auto change(SceneObject* object, const Vector3& to) {
    return [object, to, from = std::optional<Vector3>()](float part) mutable {
        // Read at the first call, after any delay, and kept for the later ones.
        if (!from) from = (object->*get)();
        (object->*set)(between(*from, to, part));
    };
}

Ref<Tween> Tween::move(SceneObject* object, const Vector3& to, float seconds, TweenStyle style) {
    return begin(object, seconds, std::move(style),
                 change<&SceneObject::localPosition, &SceneObject::setLocalPosition>(object, to));
}
Ref<Tween> Tween::moveInWorld(SceneObject* object, const Vector3& to, float seconds, TweenStyle style) {
    return begin(object, seconds, std::move(style),
                 change<&SceneObject::position, &SceneObject::setPosition>(object, to));
}
Ref<Tween> Tween::scale(SceneObject* object, const Vector3& to, float seconds, TweenStyle style) {
    return begin(object, seconds, std::move(style),
                 change<&SceneObject::localScale, &SceneObject::setLocalScale>(object, to));
}

Ref<Tween> Tween::follow(SceneObject* object, std::vector<Vector3> points, PathType type, bool closed,
                         float seconds, TweenStyle style) {
    return begin(
        object, seconds, std::move(style),
        [object, points = std::move(points), type, closed, path = std::optional<Path>()](float part) mutable {
            if (!path) {
                points.insert(points.begin(), object->position());
                path.emplace(points, type, closed);
            }
            object->setPosition(path->at(part));
        });
}

Ref<Tween> Tween::turn(SceneObject* object, const Vector3& by, float seconds, TweenStyle style) {
    return begin(object, seconds, std::move(style),
                 [object, by, from = std::optional<Quaternion>()](float part) mutable {
                     if (!from) from = object->localRotation();
                     // Scales the angles, not a finished rotation, so 360 degrees is a whole turn:
                     // at part 0.5 it stands at 180.
                     object->setLocalRotation(*from * Quaternion::Euler(by * part));
                 });
}

Ref<Tween> Tween::shake(SceneObject* object, float strength, float seconds, TweenStyle style) {
    constexpr float timesPerSecond = 10;
    // For 0.5 seconds there are 5 stretches between 6 offsets; at least 2, so that one offset lies
    // between the two at rest.
    const int count = std::max(2, static_cast<int>(seconds * timesPerSecond));
    std::vector<Vector3> offsets(count + 1); // begins and ends at rest
    float angle = 0;
    for (int i = 1; i < count; ++i) {
        angle += std::numbers::pi_v<float> * MersenneTwister::instance.Next(0.5f, 1.5f); // to the other side
        // Of 5 stretches, the first swing reaches 0.8 of the strength and the last 0.2.
        const float way = strength * static_cast<float>(count - i) / static_cast<float>(count);
        offsets[i] = {way * std::cos(angle), way * std::sin(angle), 0};
    }
    return begin(object, seconds, std::move(style),
                 [object, offsets = std::move(offsets), rest = Vector3(),
                  last = std::optional<Vector3>()](float part) mutable {
                     const Vector3 now = object->localPosition();
                     if (!last) {
                         rest = now;
                     } else if (!now.Equals(*last)) { // something else moved it too
                         // The other's move goes into the resting place: with rest 10 and last 12,
                         // a move to 15 gives rest 13.
                         rest += now - *last;
                     }
                     const float at = part * static_cast<float>(offsets.size() - 1);
                     // At part 1 of 5 stretches this keeps to stretch 4, so that step + 1 stays
                     // within the offsets.
                     const std::size_t step = std::min(static_cast<std::size_t>(at), offsets.size() - 2);
                     const Vector3 offset =
                         Vector3::Lerp(offsets[step], offsets[step + 1], at - static_cast<float>(step));
                     object->setLocalPosition(rest + offset);
                     // Read back and not computed, so that rounding on the way through the object
                     // is not taken for another's move.
                     last = object->localPosition();
                 });
}

// `set` gets `from` before any delay, and before it is moved into the tween.
Ref<Tween> Tween::number(Object* target, float from, float to, float seconds, std::function<void(float)> set,
                         TweenStyle style) {
    set(from);
    return begin(target, seconds, std::move(style),
                 [from, to, set = std::move(set)](float part) { set(between(from, to, part)); });
}

Ref<Tween> Tween::color(Object* target, const Color& from, const Color& to, float seconds,
                        std::function<void(const Color&)> set, TweenStyle style) {
    set(from);
    return begin(target, seconds, std::move(style), [from, to, set = std::move(set)](float part) {
        set({between(from.r, to.r, part), between(from.g, to.g, part), between(from.b, to.b, part),
             between(from.a, to.a, part)});
    });
}

} // namespace game
