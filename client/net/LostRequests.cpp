/*
 * Lets a request fail when its reply can no longer come, by sharing its error callback between
 * both wrappers and the lists here; whichever runs first empties it.
 */
#include "client/net/LostRequests.h"

#include <utility>

#include "engine/loop/FrameLoop.h"
#include "engine/loop/FrameOrder.h"

namespace game {

int LostRequests::frameOrder() const {
    return FrameOrder::modules + 1; // after the connections, whose filters may know what to do
}

void LostRequests::watch(GameRequestCallback& callback, ErrorCallback& onErr) {
    // Without this the list would grow with each request that ended normally.
    std::erase_if(waiting_, [](const Waiter& each) { return !*each; });
    const auto waiter = waiting_.emplace_back(std::make_shared<ErrorCallback>(std::move(onErr)));
    callback = [waiter, answered = std::move(callback)](const NetMsgResult& reply) {
        *waiter = nullptr;
        answered(reply);
    };
    onErr = [waiter](const ReqError& error) {
        if (const ErrorCallback told = std::exchange(*waiter, nullptr)) told(error);
    };
}

void LostRequests::loseAll() {
    lost_.insert(lost_.end(), waiting_.begin(), waiting_.end());
    waiting_.clear();
}

void LostRequests::onFrame() {
    // Taken out first, so that requests lost during a callback wait for the next frame instead of
    // changing the list in use.
    for (const Waiter& each : std::exchange(lost_, {})) {
        const ErrorCallback told = std::exchange(*each, nullptr);
        if (told) FrameLoop::guarded("A lost request", [&] { told({ReqError::Type::TimeOut}); });
    }
}

} // namespace game
