#pragma once

#include <functional>
#include <vector>

#include "core/values/Color.h"
#include "engine/animation/Ease.h"
#include "engine/animation/Path.h"
#include "engine/loop/Task.h"
#include "engine/objects/SceneObject.h"

namespace game {

class Tween;

// What all tweens can be told.
struct TweenStyle {
    Ease ease = Ease::OutQuad;
    float delay = 0;                       // seconds
    Ref<Tween> after = {};                 // begins when that one has ended
    bool back = false;                     // there, then back the same way in the same time
    bool endless = false;                  // begins again until it is stopped
    std::function<void()> onEnd = nullptr; // not when it is stopped or its target is destroyed
};

// Changes something a little in each frame, from the next one on, until it has come to its end:
//
//     Tween::scale(card, Vector3::one, 0.5f, {.ease = Ease::OutBounce, .onEnd = [this] { fadeOut(); }});
//
// It starts from what is there when its delay is over. Others wait for its end with `co_await *tween`. It
// goes on while its target is inactive and ends with it. Whoever captures more than the target captures it as
// Ref.
class Tween : public Object {
public:
    // Moves an object below its parent or in the world.
    static Ref<Tween> move(SceneObject* object, const Vector3& to, float seconds, TweenStyle style = {});
    static Ref<Tween> moveInWorld(SceneObject* object, const Vector3& to, float seconds,
                                  TweenStyle style = {});
    // Through points of the world, from where the object is.
    static Ref<Tween> follow(SceneObject* object, std::vector<Vector3> points, PathType type, bool closed,
                             float seconds, TweenStyle style = {});
    static Ref<Tween> scale(SceneObject* object, const Vector3& to, float seconds, TweenStyle style = {});
    // By so many degrees about each axis.
    static Ref<Tween> turn(SceneObject* object, const Vector3& by, float seconds, TweenStyle style = {});
    // Shakes an object about its place, at most so far, less and less.
    static Ref<Tween> shake(SceneObject* object, float strength, float seconds, TweenStyle style = {});
    // Hands each value to `set`, the first one at once.
    static Ref<Tween> number(Object* target, float from, float to, float seconds,
                             std::function<void(float)> set, TweenStyle style = {});
    static Ref<Tween> color(Object* target, const Color& from, const Color& to, float seconds,
                            std::function<void(const Color&)> set, TweenStyle style = {});

    // Ends it where it is.
    void stop() { endLife(); }
    // Jumps to the end, with all that follows from it.
    void finish();
    // Both end all tweens of one target.
    static void stopAll(const Object* target);
    static void finishAll(const Object* target);

    // Waits until it has ended, whatever brings it.
    Wait operator co_await() const;

private:
    friend class Tweens;
    // Shows how it looks after such a part of the way, 0 to 1.
    using Show = std::function<void(float)>;

    Tween(Object* target, float seconds, TweenStyle style, Show show);
    static Ref<Tween> begin(Object* target, float seconds, TweenStyle style, Show show);
    void step(float seconds);

    Ref<Object> target_;
    float seconds_;
    TweenStyle style_;
    Show show_;
    float time_ = 0; // since it was made, or since `after` ended
    uint64_t frame_; // in which it was made
};

} // namespace game
