#pragma once

#include <string>
#include <vector>

#include "core/generic/Event.h"
#include "engine/loop/Task.h"
#include "engine/objects/Component.h"

namespace game {

class TimelineClip;
class TimelineMarker;

// Plays the clips and markers that lie on its object or below it: a cut scene, the opening of a window. It
// goes by game time.
class Timeline : public Component {
public:
    float length = 0; // seconds; 0 for the end of its last clip or marker
    float frameRate = 60;
    bool playOnEnable = false;
    bool loop = false;
    float volume = 1;  // of its sounds
    Event<> onStopped; // also at its own end

    double duration() const; // seconds
    // Once it has ended by itself it stays at the end.
    double time() const { return time_; }
    // Jumps there. The next frame or evaluate() runs the clips and, while it plays, sends the markers that a
    // jump forwards has passed.
    void setTime(double seconds) { time_ = seconds; }
    bool playing() const { return playing_; }

    // Goes on from its time, at the end from the beginning.
    void play();
    void pause();
    // The next time it plays from the beginning.
    void stop();
    // Runs what belongs to its time now.
    void evaluate();
    // Waits until it no longer plays.
    Wait ended() const;

    int frameOrder() const override;
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    COMPONENT

private:
    void prepare();
    void show(bool withMarkers);
    void runClip(TimelineClip& clip, double from);
    void leave(TimelineClip& clip);
    void leaveClips();
    void close();

    std::vector<Ref<TimelineClip>> clips_;     // by start
    std::vector<Ref<TimelineMarker>> markers_; // by time
    double lastEnd_ = 0;                       // of them
    double time_ = 0;
    double shown_ = 0;      // the time up to which clips and markers have run
    uint32_t run_ = 0;      // counts each beginning and end
    bool prepared_ = false; // the clips know that it runs
    bool playing_ = false;
};

// Something that a timeline runs for a while. Its object may be inactive.
class TimelineClip : public Component {
public:
    float start = 0;  // seconds of the timeline
    float length = 1; // seconds

    // Once before any clip of the timeline begins.
    virtual void onPrepare(Timeline&) {}
    virtual void onBegin(Timeline&) {}
    // In each frame, with the seconds since its start; the last time at its end.
    virtual void onTime(Timeline&, double) {}
    // Its time is over, or the timeline pauses or stops.
    virtual void onEnd(Timeline&) {}
    COMPONENT

private:
    friend class Timeline;
    bool runs_ = false;
};

// A moment of a timeline.
class TimelineMarker : public Component {
public:
    float time = 0; // seconds of the timeline
    std::string message;
    std::string argument; // sent as the bool, int32_t or std::string that it reads as; empty for none

    // Sends the message to the timeline's object and those above it.
    virtual void onPassed(Timeline& timeline);
    COMPONENT
};

} // namespace game
