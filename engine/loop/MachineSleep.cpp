/*
 * Keeps a balance between the time slept and the time already made up: overlong frames lower
 * madeUp_, and makeUp passes the difference to the game in one step, with the time scale at zero.
 */
#include "engine/loop/MachineSleep.h"

#include <ctime>
#include <utility>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/loop/FrameLoop.h"

namespace game {

MachineSleep::MachineSleep(std::function<double()> slept) : slept_(std::move(slept)), madeUp_(slept_()) {}

double MachineSleep::sinceStart() {
#ifdef CLOCK_BOOTTIME
    const auto secondsOf = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    return secondsOf(CLOCK_BOOTTIME) - secondsOf(CLOCK_MONOTONIC);
#else
    return 0; // steady clocks count it there
#endif
}

float MachineSleep::frameOf(double seconds) {
    constexpr double usual = 1 / 60.0, longest = 10;
    if (seconds <= longest) return static_cast<float>(seconds);
    // A frame of 30 s is passed on as 1/60 s; madeUp_ falls by 30, so the next makeUp finds them
    // missing.
    madeUp_ -= seconds;
    return usual;
}

void MachineSleep::makeUp(const std::function<void(double seconds)>& woken) {
    constexpr double shortest = 0.1;
    const double seconds = slept_() - madeUp_;
    // Less is not lost: madeUp_ stays as it is, so small amounts add up until they reach the
    // limit.
    if (seconds < shortest) return;
    madeUp_ += seconds;
    Logger::Info(format("The machine has slept, or the program stood still, for {0} seconds",
                        static_cast<int64_t>(seconds)));
    woken(seconds);
    const float pace = std::exchange(FrameLoop::timeScale, 0.0f);
    FrameLoop::step(static_cast<float>(seconds));
    FrameLoop::timeScale = pace;
}

} // namespace game
