/*
 * Carries out three kinds of clips. A timeline prepares its clips before it begins any, then calls
 * begin, time in each frame and end, so what onBegin() sets up serves the later calls until
 * onEnd().
 */
#include "engine/animation/TimelineClips.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ActivationClip, TimelineClip, optional(target))
AUTHORED(MotionClip, TimelineClip, optional(target), clip, mode, blend)
AUTHORED(SoundClip, TimelineClip, sound, optional(source), volume)

void ActivationClip::onPrepare(Timeline&) {
    if (target) target->setActive(false);
}
void ActivationClip::onBegin(Timeline&) {
    if (target) target->setActive(true);
}
void ActivationClip::onEnd(Timeline& timeline) {
    if (target && timeline.playing()) target->setActive(false);
}

void MotionClip::onBegin(Timeline&) {
    state_ = target ? target->play(clip, mode, blend) : nullptr;
    // Held still, so that its time comes from onTime() alone and cannot drift from the timeline.
    if (state_) state_->speed = 0;
}
void MotionClip::onTime(Timeline&, double time) {
    if (state_) state_->time = time;
}
void MotionClip::onEnd(Timeline&) {
    if (!state_) return;
    state_->speed = 1;
    if (!state_->playing()) return;
    // Applies the last time from onTime() while the clip is still on, before stop() takes it off.
    target->sample();
    target->stop(clip);
}

void SoundClip::onBegin(Timeline& timeline) {
    if (!source) source = timeline.object()->add<AudioSource>();
    source->clip = sound;
    source->play();
    source->setTime(timeline.time() - start); // it may begin in the middle
}
void SoundClip::onTime(Timeline& timeline, double) {
    if (source) source->volume = volume * timeline.volume;
}
void SoundClip::onEnd(Timeline&) {
    if (source) source->stop();
}

} // namespace game
