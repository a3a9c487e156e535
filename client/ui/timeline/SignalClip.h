#pragma once

#include "engine/animation/Timeline.h"

namespace game {

// The part of a timeline that drives a component of the scene: a shake, the depth of field.
template <class TModule>
class SignalClip : public TimelineClip {
public:
    Ref<TModule> module; // may be none

    // Gives the component what this clip is set to.
    void onPrepare(Timeline&) override {
        if (module) Apply(*module);
    }

protected:
    virtual void Apply(TModule& module) = 0;
};

} // namespace game
