/*
 * Runs two independent timers, one following a clip and one counting plain seconds, and turns
 * footsound messages into 3D sounds at the object's place. Set and userInvoke each replace their
 * own earlier request; Stop drops only the clip's.
 */
#include "client/battle/presentation/character/AnimationCallback.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/ui/helpers/EngineHelper.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AnimationCallback, Component)

void AnimationCallback::Set(Animation& ani, const std::string& aniname, std::function<void()> callback) {
    Stop();
    callback_ = std::move(callback);
    // checkAniState may finish inside startForLife, and its callback may call Set again. That
    // inner call raises watches_ from 1 to 2, so the outer one, still holding 1, must not
    // overwrite the newer watch_.
    const uint32_t number = ++watches_;
    const Running watch = startForLife(checkAniState(ani.state(aniname)));
    if (number == watches_) watch_ = watch; // else its call has set another one
}

void AnimationCallback::Stop() {
    watch_.stop();
    callback_ = nullptr;
}

Routine AnimationCallback::checkAniState(Ref<AnimationState> state) {
    for (float elapsedTime = 0; state; co_await nextFrame()) {
        elapsedTime += FrameLoop::deltaTime();
        if (state->length() * state->speed - elapsedTime >= 0.1f) continue;
        onCompleted();
        co_return;
    }
}

// The call may set the next one.
void AnimationCallback::onCompleted() {
    // Emptied before the call, so that a Set from inside the callback keeps its new one.
    if (const auto callback = std::exchange(callback_, nullptr)) callback();
}

void AnimationCallback::userInvoke(float time, std::function<void()> callback) {
    invoke_.stop();
    invoke_ = start(EngineHelper::delayed(time, std::move(callback)));
}

void AnimationCallback::onMessage(std::string_view message, const std::any& argument) {
    if (message == "footsound") footsound(argument);
}

void AnimationCallback::footsound(const std::any& event) {
    const Vector3 at = object()->position();
    if (const auto* const clip = std::any_cast<Ref<AudioClip>>(&event)) {
        SoundPlayer::PlaySfx3D(*clip, at, 0, false, 1, 1, object());
    } else if (const auto* const number = std::any_cast<int32_t>(&event)) {
        // Event 0 plays "run", event 2 plays "run2".
        const std::string soundid = *number == 0 ? "run" : format("run{0}", *number);
        SoundPlayer::PlaySfx3D(soundid, at, false, object());
    }
}

} // namespace game
