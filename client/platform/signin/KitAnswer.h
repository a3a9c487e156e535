#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>

#include "client/ui/routines/GlobalRoutine.h"
#include "engine/loop/FrameLoop.h"

namespace game {

namespace internal {

template <class T>
struct KitOutcome {
    std::optional<T> answer;
    std::exception_ptr error;
};

template <class T>
Routine awaitKit(Task<T> kit, std::shared_ptr<KitOutcome<T>> outcome) {
    try {
        outcome->answer = co_await kit;
    } catch (...) {
        outcome->error = std::current_exception();
    }
}

} // namespace internal

// What somebody else's kit answers, or none once nobody waits any longer: it may stay silent for ever.
//
//     const auto isIn = co_await kitAnswer(PlayGamesKit::get().authenticate(), afterAMinute());
template <class T>
Task<std::optional<T>> kitAnswer(Task<T> kit, std::function<bool()> isTooLate) {
    const auto outcome = std::make_shared<internal::KitOutcome<T>>();
    struct Asking {
        Running running;
        ~Asking() { running.stop(); }
    } asking{GlobalRoutineManager::singleton().startForLife(internal::awaitKit(std::move(kit), outcome))};
    co_await until([=, running = asking.running] { return !running || isTooLate(); });
    if (outcome->error) std::rethrow_exception(outcome->error);
    co_return outcome->answer;
}

// Ends the wait for an answer that needs no player.
inline std::function<bool()> afterAMinute() {
    return [end = FrameLoop::realTime() + 60] { return FrameLoop::realTime() >= end; };
}

} // namespace game
