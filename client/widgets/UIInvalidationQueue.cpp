/*
 * Works off drawing requests in their order, frame by frame, until the time is up. Each request
 * has a growing number and latest_ knows the newest of each part, so an outdated one is not
 * searched for but dropped when its turn comes.
 */
#include "client/widgets/UIInvalidationQueue.h"

#include <chrono>
#include <utility>

#include "client/ui/windows/WidgetBase.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UIInvalidationQueue, Component, allowableTimeInMs)

void UIInvalidationQueue::Enqueue(UIInvalidationQueue* queue, Component& part, std::function<void()> draw) {
    if (!queue || !queue->running()) return draw();
    queue->DoEnqueue(part, std::move(draw));
}
void UIInvalidationQueue::DoEnqueue(Component& part, std::function<void()> draw) {
    latest_[&part] = ++number_;
    requests_.push_back({&part, &part, number_, std::move(draw)});
}

void UIInvalidationQueue::Enqueue(UIInvalidationQueue* queue, WidgetBase& widget) {
    Enqueue(queue, widget, [&widget] {
        if (widget.running()) widget.InvalidateNow();
    });
}

void UIInvalidationQueue::SetAllowableTime(int32_t allowableTimeInMs) {
    if (instance_) instance_->allowableTimeInMs = allowableTimeInMs;
}

void UIInvalidationQueue::onDisable() {
    requests_.clear();
    latest_.clear();
}

void UIInvalidationQueue::onFrame() {
    using Clock = std::chrono::steady_clock;
    // With 10 ms allowed, no further request is begun once 11 ms have passed.
    const auto end = Clock::now() + std::chrono::milliseconds(int64_t{allowableTimeInMs} + 1);
    while (!requests_.empty()) {
        takeOut();
        if (Clock::now() >= end) return;
    }
}

void UIInvalidationQueue::takeOut() {
    // The request leaves the queue before it is drawn, because drawing may enqueue others.
    const Request request = std::move(requests_.front());
    requests_.pop_front();
    const auto last = latest_.find(request.key);
    if (last == latest_.end() || last->second != request.number) return; // a newer one follows
    // Erased before drawing, or a request that the drawing makes for the same part would lose its
    // entry.
    latest_.erase(last);
    if (request.part) FrameLoop::guarded("UIInvalidationQueue", request.draw);
}

} // namespace game
