/*
 * Refreshes a widget in onFrame() once it is marked or its planned tick has come; without team
 * info nothing happens and the mark stays. Show() refreshes at once, through the same guarded
 * call. Close() hides the widget and turns to Asker only if that worked.
 */
#include "client/ui/windows/WidgetBase.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/ui/windows/Asker.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(WidgetBase, Component)

void WidgetBase::InvalidateNow() {
    invalidated = true;
    onFrame();
}

void WidgetBase::InvalidateAt(uint32_t usec) {
    InvalidateAtTick(TimeUtil::USecToTick(usec));
}
void WidgetBase::InvalidateAtTick(int64_t tick) {
    // The earlier time wins: with 500 planned, 300 replaces it and 800 changes nothing.
    invalidateTick = invalidateTick == 0 ? tick : std::min(invalidateTick, tick);
}

void WidgetBase::onFrame() {
    if (!invalidated && invalidateTick <= 0) return;
    if (!Session::getTeamInfo()) return;
    if (invalidateTick > 0 && TimeUtil::GetCurrentTick() >= invalidateTick) {
        invalidateTick = 0;
        invalidated = true;
    }
    if (!invalidated) return;
    FrameLoop::guarded(type().name.c_str(), [this] { DoInvalidate(); });
    invalidated = false;
}

void WidgetBase::Show(bool show) {
    if (!object()->alive()) return;
    object()->setActive(show);
    if (show) FrameLoop::guarded(type().name.c_str(), [this] { DoInvalidate(); });
}

bool WidgetBase::Close() {
    if (isActive()) Show(false);
    // Asked again, as an override of Show() may have kept it open.
    if (isActive()) return false;
    Asker::turnAway(*this);
    return true;
}

} // namespace game
