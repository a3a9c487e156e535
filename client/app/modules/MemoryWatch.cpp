/*
 * Counts idle time in each frame while a coroutine compares the memory in use with a threshold
 * every ten seconds; at or above it, collect frees memory.
 */
#include "client/app/modules/MemoryWatch.h"

#include "core/log/Logger.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"

namespace game {

void MemoryWatch::onFrame() {
    idle_ = Input::isHeld(Key::pointer) ? 0 : idle_ + FrameLoop::deltaTime();
}

Routine MemoryWatch::ManageMemory() {
    while (true) {
        if (config) check();
        co_await seconds(interval);
    }
}

void MemoryWatch::check() {
    const auto memory = static_cast<int64_t>(usedMemory());
    const int64_t growth = int64_t{config->GCAfterAllocMb} << 20;
    // When memory has shrunk, the growth that is allowed before the next collection counts from there.
    if (memory < lastMemory_) nextCollectAt_ = memory + growth;
    if (memory < nextCollectAt_) {
        lastMemory_ = memory;
    } else {
        collect();
        // Set above the real use so that the next check takes it for a shrink and moves the
        // threshold: with a growth of 64 and a collection at 200 this is 264, and 180 then gives
        // 244.
        lastMemory_ = memory + growth;
    }
}

void MemoryWatch::collect() {
    if (config->Log) Logger::Debug("## RunGC " + toText(idle_));
    if (idle_ > static_cast<float>(config->SleepEnoughSec)) {
        if (config->Log) Logger::Debug("## Unload unused assets");
        Assets::unloadUnused();
        // Another full idle spell must pass before the next unloading.
        idle_ = 0;
    } else {
        Device::giveBackMemory();
    }
}

} // namespace game
