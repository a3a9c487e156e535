#pragma once

#include <optional>

#include "client/app/modules/TaskToken.h"
#include "engine/loop/Task.h"

namespace game {

// A choice of the player that a sign-in waits for. It may be made before, and made anew: the last one counts.
template <class T>
class FutureValue : public Object {
public:
    explicit FutureValue(T def) : default_(std::move(def)) {}

    void Set(T value) { value_ = std::move(value); }
    T GetValue() const { return value_.value_or(default_); } // as it is now
    // Also throws OperationCanceledException, once the token is cancelled before there is a choice.
    Task<T> Wait(TaskToken taskToken) {
        while (!value_) {
            co_await nextFrame();
            taskToken.ThrowIfCancellationRequested();
        }
        co_return *value_;
    }

private:
    const T default_;
    std::optional<T> value_;
};

} // namespace game
