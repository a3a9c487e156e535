/*
 * Runs clips and markers as time passes over them. play() prepares the sorted lists, onFrame()
 * moves time_ on, and show() handles what lies between shown_ and time_; close() ends the clips
 * and reports the stop. Clips and markers may stop or restart the timeline themselves, so run_
 * changes with each start and close, and loops over copied lists give up when it differs.
 */
#include "engine/animation/Timeline.h"

#include <algorithm>

#include "core/text/NumberText.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Timeline, Component, length, frameRate, playOnEnable, loop, volume)
AUTHORED(TimelineClip, Component, start, length)
AUTHORED(TimelineMarker, Component, time, message, argument)

// --- What belongs to it ---

// The parts of a timeline by their time, without those of another timeline below it.
template <class T>
static std::vector<Ref<T>> partsOf(const Timeline& timeline, float T::*time) {
    std::vector<T*> all = timeline.object()->allInTree<T>(true);
    std::erase_if(
        all, [&](const T* each) { return each->object()->template getInParents<Timeline>() != &timeline; });
    std::ranges::stable_sort(all, {}, time);
    return {all.begin(), all.end()};
}

double Timeline::duration() const {
    if (length > 0) return length;
    if (prepared_) return lastEnd_;
    float end = 0;
    for (const auto& clip : partsOf(*this, &TimelineClip::start)) {
        end = std::max(end, clip->start + clip->length);
    }
    for (const auto& marker : partsOf(*this, &TimelineMarker::time)) end = std::max(end, marker->time);
    return end;
}

Wait Timeline::ended() const {
    return until([self = Ref(this)] { return !self || !self->playing_; });
}

// --- Playing ---

int Timeline::frameOrder() const {
    return FrameOrder::tweens;
}

void Timeline::onEnable() {
    if (playOnEnable) play();
}
void Timeline::onDisable() {
    if (playing_) {
        stop();
    } else if (prepared_) {
        close(); // hidden by what it ran at its end
    }
}

void Timeline::prepare() {
    if (prepared_) return;
    // Must come before prepared_ is set, because duration() then returns lastEnd_ itself.
    lastEnd_ = duration();
    prepared_ = true;
    clips_ = partsOf(*this, &TimelineClip::start);
    markers_ = partsOf(*this, &TimelineMarker::time);
    for (const auto& clip : std::vector(clips_)) {
        if (clip) FrameLoop::guarded("a timeline", [&] { clip->onPrepare(*this); });
    }
}

void Timeline::play() {
    if (playing_ || !running()) return;
    // At its end it starts over; after a pause it goes on from the same time.
    if (time_ >= duration()) {
        if (prepared_) close();
        time_ = 0;
    }
    ++run_;
    playing_ = true;
    // Markers before this time are not run.
    shown_ = time_;
    prepare();
}

void Timeline::pause() {
    playing_ = false;
    leaveClips();
}

void Timeline::stop() {
    playing_ = false;
    time_ = shown_ = 0;
    if (prepared_) close();
}

void Timeline::close() {
    // Cleared first, so that a call to stop() from the clips below does not close it again.
    prepared_ = false;
    ++run_;
    leaveClips();
    onStopped();
}

void Timeline::onFrame() {
    if (!playing_) return;
    const uint32_t run = run_;
    const double end = duration();
    time_ += FrameLoop::deltaTime();
    if (time_ < end) return evaluate();
    const double left = time_ - end;
    time_ = end;
    // A loop without a duration would never move on, and the remainder below needs a divisor above
    // 0.
    playing_ = loop && end > 0;
    show(true);
    // Something at the end stopped or restarted it, and the time now belongs to that.
    if (run_ != run) return;
    if (!playing_) return close();
    leaveClips();
    // With an end of 2, a time of 2.2 goes on at 0.2, and the next show() covers 0 to 0.2 of the
    // new round.
    time_ = std::fmod(left, end);
    shown_ = 0;
    show(true);
}

void Timeline::evaluate() {
    prepare();
    // Moving a paused timeline by hand shows its clips but runs no markers.
    show(playing_);
}

// --- What happens at its time ---

void Timeline::show(bool withMarkers) {
    const double from = std::exchange(shown_, time_);
    const uint32_t run = run_;
    for (const auto& clip : std::vector(clips_)) {
        if (clip) FrameLoop::guarded("a timeline", [&] { runClip(*clip, from); });
        if (run_ != run) return; // it stopped the timeline
    }
    if (!withMarkers) return;
    // The upper bound is left out, so a marker between two frames' ranges runs once; at the end an
    // infinite bound lets the last ones run too.
    const double to = time_ >= duration() ? std::numeric_limits<double>::infinity() : time_;
    for (const auto& marker : std::vector(markers_)) {
        if (!marker || marker->time < from || marker->time >= to) continue;
        FrameLoop::guarded("a timeline", [&] { marker->onPassed(*this); });
        if (run_ != run) return;
    }
}

// Runs a clip, also one that the last step has passed as a whole: it leaves things as they are at its end.
void Timeline::runClip(TimelineClip& clip, double from) {
    const double now = shown_, end = double{clip.start} + clip.length, whole = duration();
    // A clip that reaches the end of the timeline still lasts there, and is left by close() or by
    // the next round.
    const bool lasts = now >= clip.start && (now < end || (now >= whole && end >= whole));
    // A step from 1 to 2 passes a clip from 1.2 to 1.5 as a whole: it begins, gets the time 0.3
    // and ends in this one call.
    const bool passed = clip.start >= from && clip.start < now && end <= now;
    const uint32_t run = run_;
    if (!clip.runs_) {
        if (!lasts && !passed) return;
        // Set before onBegin(), so that a stop from inside it also ends this clip.
        clip.runs_ = true;
        clip.onBegin(*this);
    }
    if (run_ == run) clip.onTime(*this, std::clamp(now - clip.start, 0.0, double{clip.length}));
    if (run_ == run && !lasts) leave(clip);
}

void Timeline::leave(TimelineClip& clip) {
    // The flag is cleared before the call, so onEnd() runs once even if it stops the timeline.
    if (std::exchange(clip.runs_, false)) FrameLoop::guarded("a timeline", [&] { clip.onEnd(*this); });
}
void Timeline::leaveClips() {
    for (const auto& clip : std::vector(clips_)) {
        if (clip) leave(*clip);
    }
}

// --- Markers ---

static std::any readArgument(const std::string& text) {
    bool flag;
    // The first reading that fits decides the type the receiver gets; what is neither flag nor
    // whole number stays text.
    if (tryParse(text, flag)) return flag;
    int32_t number;
    if (tryParse(text, number)) return number;
    if (text.empty()) return {};
    return text;
}

void TimelineMarker::onPassed(Timeline& timeline) {
    if (!message.empty()) timeline.object()->sendUp(message, readArgument(argument));
}

} // namespace game
