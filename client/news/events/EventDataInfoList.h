#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataInfo.h"

namespace game {

// Events as the server lists them, and those of them that are active now.
class EventDataInfoList {
public:
    using Events = std::vector<std::shared_ptr<EventDataInfo>>;

    const Events& GetAllList() const { return all_; }
    const Events& GetActivatedList() const { return activated_; }

    // Null for none.
    std::shared_ptr<EventDataInfo> Find(uint64_t eventId) const {
        const auto found = std::ranges::find(all_, eventId, &EventDataInfo::eventId);
        return found == all_.end() ? nullptr : *found;
    }

    // Takes a list that names other events, or in another order. Gives whether others are active by it.
    bool UpdateList(const Events& newList) {
        const Events events = withoutAbsent(newList);
        if (ListEquals(events, all_)) return false;
        all_ = events;
        return UpdateActivatedList();
    }
    // The same events with new times, texts and numbers.
    bool Renew(const Events& newList) {
        Events events = withoutAbsent(newList);
        if (!ListEquals(events, all_)) return false;
        all_ = std::move(events);
        UpdateActivatedList();
        return true;
    }
    // Gives whether others are active than before.
    bool UpdateActivatedList() {
        const uint32_t now = TimeUtil::GetCurrentUSec();
        next_.clear();
        for (const auto& event : all_) {
            if (event->isActivated(now)) next_.push_back(event);
        }
        const bool isSame = ListEquals(next_, activated_);
        activated_.swap(next_);
        return !isSame;
    }

    static bool ListEquals(const Events& a, const Events& b) {
        return std::ranges::equal(a, b, {}, &EventDataInfo::eventId, &EventDataInfo::eventId);
    }

private:
    static Events withoutAbsent(const Events& events) {
        Events present = events;
        std::erase(present, nullptr);
        return present;
    }

    Events all_, activated_;
    Events next_; // kept for its memory
};

} // namespace game
