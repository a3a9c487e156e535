/*
 * Lets a plain test function wait for a coroutine: a component starts a routine that awaits the
 * task and stores its result or exception, while the engine runs frames until one of them is
 * there.
 */
#pragma once

#include <exception>
#include <optional>
#include <utility>
#include <variant>

#include "tests/support/TestEngine.h"

namespace game {

namespace internal {

template <class T>
struct Outcome {
    // For void, monostate stands in, so that a set optional still means that the task has ended.
    std::optional<std::conditional_t<std::is_void_v<T>, std::monostate, T>> result;
    std::exception_ptr error;
};

// Both parameters are taken by value, so the coroutine's frame keeps the task and the outcome
// alive between frames.
template <class T>
Routine keepOutcome(Task<T> task, std::shared_ptr<Outcome<T>> outcome) {
    try {
        if constexpr (std::is_void_v<T>) {
            co_await task;
            outcome->result.emplace();
        } else {
            outcome->result = co_await task;
        }
    } catch (...) {
        outcome->error = std::current_exception();
    }
}

} // namespace internal

// Runs a task in the frame loop to its end. Gives its result, or throws what it threw.
template <class T>
T finish(TestEngine& engine, Task<T> task) {
    const auto outcome = std::make_shared<internal::Outcome<T>>();
    SceneObject::create("owner")->add<Component>()->start(internal::keepOutcome(std::move(task), outcome));
    // A failed wait does not return here; for a task with a result, value() below then throws
    // bad_optional_access.
    EXPECT_TRUE(engine.soon([&] { return outcome->result || outcome->error; })) << "the task does not end";
    if (outcome->error) std::rethrow_exception(outcome->error);
    if constexpr (!std::is_void_v<T>) return std::move(outcome->result).value();
}

} // namespace game
