#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/loop/Task.h"
#include "engine/objects/Component.h"

namespace game {

// What follows the end of a clip.
GAME_ENUM(WrapMode, Once, // it goes back to 0 and no longer plays
          Loop,           // it plays on from the beginning
          ClampForever)   // it stays at its end. Both play until another one is played

// A clip as one component plays it. A missing one has the length 0 and keeps the same rules, so that what
// waits for its end goes on.
class AnimationState : public Object {
public:
    const std::string name;
    WrapMode wrapMode = WrapMode::Once;
    float speed = 1;
    double time = 0; // in seconds of the clip; it grows on while the clip is repeated or stays at its end

    AnimationClip* clip() const { return clip_; }
    float length() const { return clip_ ? clip_->length : 0; }
    bool playing() const { return playing_; }
    // In lengths of the clip: 1 is its end.
    float normalizedTime() const;
    void setNormalizedTime(float part) { time = double{part} * length(); }

private:
    friend class Animation;
    explicit AnimationState(std::string name) : name(std::move(name)) {}
    void end();

    Ref<AnimationClip> clip_;
    std::vector<uint32_t> bones_; // the clip's bones among those of the component; none before it is shown
    double shown_ = 0;            // the time of its pose
    float weight_ = 0;            // its share of the pose, beside those of others
    float fade_ = 0;              // how much of that comes or goes by the second
    uint32_t run_ = 0;            // counts each beginning and end
    bool playing_ = false;
};

// Plays clips by name on the objects below its own, also without a screen. They are posed before the late
// steps of all others.
class Animation : public Component {
public:
    struct Clip {
        std::string name; // by which it is played; empty for its own
        Ref<AnimationClip> clip;
        void authored(Authored& fields);
    };

    std::vector<Clip> clips;
    std::string startClip; // plays whenever the component begins to run; empty for none
    WrapMode startMode = WrapMode::Once;
    float speed = 1; // of all clips

    // Under its own name or another one, in place of the clip that had it.
    void add(AnimationClip* clip, std::string name = {});
    bool has(std::string_view name) const { return clipNamed(name) != nullptr; }
    // 0 for a missing clip.
    float length(std::string_view name) const;
    // None for a missing clip that was never played.
    AnimationState* state(std::string_view name);

    // In place of all others, queued ones too; they fade out during the blend time, in seconds. One that is
    // to be played once begins anew, the others go on when they play already.
    AnimationState* play(std::string_view name, WrapMode mode = WrapMode::Once, float blend = 0);
    // The same as soon as nothing plays any more.
    void queue(std::string_view name, WrapMode mode = WrapMode::Once, float blend = 0);
    void stop();
    void stop(std::string_view name);
    bool playing() const;
    bool playing(std::string_view name) const;
    // Waits until nothing plays.
    Wait ended() const;
    // Poses the objects now.
    void sample();

    int frameOrder() const override;
    void onEnable() override;
    void onLateFrame() override;
    COMPONENT

private:
    struct Queued {
        std::string name;
        WrapMode mode;
        float blend;
    };

    struct Bone {
        Ref<SceneObject> object;
        std::array<float, 3> weights; // that its position, rotation and scale have got in this pose
    };

    AnimationClip* clipNamed(std::string_view name) const;
    AnimationState* known(std::string_view name) const;
    AnimationState& need(std::string_view name);
    void playNext();
    void advance(AnimationState& state, float seconds);
    void sendEvents(const AnimationState& state, double from, double to);
    void pose(AnimationState& state, bool alone);
    void bind(AnimationState& state);

    std::vector<std::unique_ptr<AnimationState>> states_;
    std::vector<Queued> queue_;
    std::vector<Bone> bones_;
};

} // namespace game
