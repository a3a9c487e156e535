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
    // Whoever shows the question notes that the player has put it away, or that it failed. He may still
    // choose: a Wait goes on.
    void Cancel() { isCanceled_ = true; }
    void Error() { isError_ = true; }
    bool isCanceled() const { return isCanceled_; }
    bool isError() const { return isError_; }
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
    bool isCanceled_ = false, isError_ = false;
};

} // namespace game
