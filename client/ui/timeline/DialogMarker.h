#pragma once

#include <string>

#include "engine/animation/Timeline.h"

namespace game {

// The moment of a cut scene at which somebody begins to talk.
class DialogMarker : public TimelineMarker {
public:
    std::string parameter; // the dialogue's id in DialogTable; empty only ends the one before

    void onPassed(Timeline& timeline) override;
    COMPONENT
};

// On the timeline's object: shows its dialogues in the interface, in time with it.
class DialogMarkerReceiver : public Component {
public:
    void OnNotify(Ref<Timeline> origin, const DialogMarker& marker);
    COMPONENT

private:
    static Routine UpdateTime(Ref<Timeline> origin);

    Running _updateGlobalRoutine;
};

} // namespace game
