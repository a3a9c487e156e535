#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/net/SyncedClock.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// Moves the clock that follows the server's on, before anything else in a frame asks for the time.
class SyncedTickProvider : public ModuleBase<SyncedTickProvider> {
public:
    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}

    int frameOrder() const override { return FrameOrder::clock; }
    void onFrame() override { SyncedClock::instance()->setRealTime(FrameLoop::realTime()); }
};

} // namespace game
