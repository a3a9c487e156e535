/*
 * Keeps pending actions sorted by time, so the next one due is popped cheaply from the back.
 */
#include "client/ui/helpers/EventQueue.h"

#include <algorithm>
#include <utility>

namespace game {

void EventQueue::Add(int64_t time, Proc proc) {
    // Goes before entries of equal time, so those run in the order added.
    const auto place = std::ranges::lower_bound(queue_, time, std::greater(), &EventData::time);
    queue_.insert(place, {time, std::move(proc)});
}

void EventQueue::Update(int64_t now) {
    while (!queue_.empty() && queue_.back().time <= now) {
        // Taken out before the call, since the action may add entries itself.
        const EventData event = std::move(queue_.back());
        queue_.pop_back();
        event.proc(now - event.time);
    }
}

} // namespace game
