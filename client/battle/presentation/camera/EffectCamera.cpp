/*
 * Plays the animation of one cinematic camera and shows that camera for as long as the clip lasts.
 * Play notes the camera in playing_, finds a clip, switches the camera on and waits; onStart
 * switches off the other cameras.
 */
#include "client/battle/presentation/camera/EffectCamera.h"

#include "engine/animation/Animation.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(EffectCamera, Component, optional(start), optional(victory), optional(defeat))

void EffectCamera::onStart() {
    for (const auto& each : {start, victory, defeat}) {
        // Play may have begun before onStart, and its camera must stay on.
        if (each && each != playing_) each->object()->setActive(false);
    }
}

// The clip that it would play by itself, else its first.
static std::string clipOf(const Animation& animation) {
    if (!animation.startClip.empty() || animation.clips.empty()) return animation.startClip;
    const Animation::Clip& first = animation.clips[0];
    // An entry without a name goes by the name of its clip.
    return first.name.empty() && first.clip ? first.clip->name() : first.name;
}

Routine EffectCamera::Play(Ref<Camera> cam, bool inactiveAfter) {
    if (!cam) co_return;
    playing_ = cam;
    auto* animation = cam->object()->get<Animation>();
    // A camera without an animation of its own uses the one in the rig.
    if (!animation) animation = object()->getInTree<Animation>(true);
    const std::string clip = animation ? clipOf(*animation) : "";
    if (clip.empty()) co_return;
    cam->object()->setActive(true);
    animation->play(clip);
    co_await seconds(animation->length(clip));
    // The camera may have been destroyed during the wait, so it is tested again.
    if (inactiveAfter && cam) cam->object()->setActive(false);
    playing_ = nullptr;
}

} // namespace game
