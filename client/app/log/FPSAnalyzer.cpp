/*
 * Adds up 1 / real frame time over an interval counted in game time, then passes the mean to the
 * listeners as a whole number and starts afresh.
 */
#include "client/app/log/FPSAnalyzer.h"

#include "core/math/ToInteger.h"
#include "engine/loop/FrameLoop.h"

namespace game {

void FPSAnalyzer::OnTick() {
    if (FrameLoop::deltaTime() <= 0) return;
    timeLeft_ -= FrameLoop::deltaTime();
    rates_ += 1 / FrameLoop::realDeltaTime();
    ++frames_;
    if (timeLeft_ > 0) return;

    const auto fps = toInteger<int32_t>(rates_ / static_cast<float>(frames_));
    rates_ = 0;
    frames_ = 0;
    timeLeft_ = interval_;
    Invoke(fps);
}

void FPSAnalyzer::Add(const void* owner, std::function<void(int32_t fps)> onProcess) {
    // Without this the old callback would stay in measured_ after its id is overwritten, and
    // nothing could remove it.
    Remove(owner);
    listeners_[owner] = measured_.add(std::move(onProcess));
}

void FPSAnalyzer::Remove(const void* owner) {
    const auto listener = listeners_.extract(owner);
    if (listener) measured_.remove(listener.mapped());
}

void FPSAnalyzer::Clear() {
    while (!listeners_.empty()) Remove(listeners_.begin()->first);
}

} // namespace game
