#pragma once

#include <functional>
#include <string>

#include "engine/animation/Animation.h"

namespace game {

// Sits beside the animation of a model: it tells when a clip is at its end, and lets the steps be heard that
// clips tell of.
class AnimationCallback : public Component {
public:
    // Calls back once, a moment before that clip ends, which may be now. A later call takes the place of this
    // one; without such a clip there is no call at all. It also comes while the model is hidden.
    void Set(Animation& ani, const std::string& aniname, std::function<void()> callback);
    void Stop(); // no call

    // Calls back after so many seconds. There is one such call at a time.
    void userInvoke(float time, std::function<void()> callback);

    // A foot comes down. The event has the number of its sound, or the sound itself.
    void footsound(const std::any& event);

    void onMessage(std::string_view message, const std::any& argument) override;
    COMPONENT

private:
    Routine checkAniState(Ref<AnimationState> state);
    void onCompleted();

    std::function<void()> callback_;
    Running watch_, invoke_;
    uint32_t watches_ = 0; // counts them
};

} // namespace game
