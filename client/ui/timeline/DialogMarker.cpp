/*
 * Starts a dialogue when a timeline passes a marker, then tells it once a frame how far the
 * timeline has moved on.
 */
#include "client/ui/timeline/DialogMarker.h"

#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/IMainUI.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DialogMarker, TimelineMarker, parameter)
AUTHORED(DialogMarkerReceiver, Component)

void DialogMarker::onPassed(Timeline& timeline) {
    if (auto* const receiver = timeline.object()->get<DialogMarkerReceiver>()) {
        receiver->OnNotify(&timeline, *this);
    }
}

static ITimelineDialog* dialog() {
    return IMainUI::instance ? IMainUI::instance->dialog() : nullptr;
}

void DialogMarkerReceiver::OnNotify(Ref<Timeline> origin, const DialogMarker& marker) {
    if (!dialog()) return;
    dialog()->Stop(true, false);
    _updateGlobalRoutine.stop();
    if (marker.parameter.empty()) return;
    dialog()->PlayByTimeline(marker.parameter, false, false, nullptr);
    _updateGlobalRoutine = GlobalRoutine::Get(UpdateTime(origin));
}

// Counts from the time at which the routine begins: from 12 s, a timeline at 15 s gives 3. A
// negative value means that the timeline has jumped back, which ends the updates. The interface
// and the timeline may go between frames, so both are checked anew.
Routine DialogMarkerReceiver::UpdateTime(Ref<Timeline> origin) {
    const double start = origin->time();
    while (origin && origin->playing() && dialog()) {
        const double elapsed = origin->time() - start;
        if (elapsed < 0 || !dialog()->OnTimelineUpdated(elapsed)) break;
        co_await nextFrame();
    }
}

} // namespace game
