#include "client/battle/presentation/character/AnimationCallback.h"

#include "client/app/sound/SoundPlayer.h"
#include "core/text/Format.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(AnimationCallback, Component)

void AnimationCallback::onMessage(std::string_view message, const std::any& argument) {
    if (message == "footsound") footsound(argument);
}

void AnimationCallback::footsound(const std::any& event) {
    const Vector3 at = object()->position();
    if (const auto* const clip = std::any_cast<Ref<AudioClip>>(&event)) {
        SoundPlayer::PlaySfx3D(*clip, at, 0, false, 1, 1, object());
    } else if (const auto* const number = std::any_cast<int32_t>(&event)) {
        const std::string soundid = *number == 0 ? "run" : format("run{0}", *number);
        SoundPlayer::PlaySfx3D(soundid, at, false, object());
    }
}

} // namespace game
