#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <span>
#include <unordered_set>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/log/Logger.h"
#include "state/events/EventDataHandlerBase.h"

namespace game {

// A handler for each live event of the kinds that have one. For one thread.
template <std::derived_from<IEventDataHandler> T>
class EventDataHandlerList {
public:
    // Null for a kind without handlers.
    using CreateHandler = std::function<std::shared_ptr<T>(EventDataType)>;

    explicit EventDataHandlerList(CreateHandler createHandler) : createHandler_(std::move(createHandler)) {}

    // Takes all events that there are. Handlers of others are told that their event is over, and go. An event
    // whose handler throws at its data is logged and never handled again; what it throws when it begins or
    // ends is only logged.
    void Update(std::span<const std::shared_ptr<EventDataInfo>> allList, uint32_t curSec) {
        std::unordered_set<uint64_t> seen;
        for (const auto& event : allList) {
            if (!event || errorEvents_.contains(event->eventId)) continue; // messages may hold absent ones
            try {
                if (updateInfo(event, curSec)) seen.insert(event->eventId);
            } catch (const std::exception& e) {
                Logger::Exception(e);
                errorEvents_.insert(event->eventId);
            }
        }
        for (const auto& handler : all()) {
            const uint64_t eventId = handler->GetEventId();
            if (seen.contains(eventId)) continue;
            updateActive(*handler, 0);
            handlers_.remove(eventId);
        }
        for (const auto& handler : all()) updateActive(*handler, curSec);
    }

    void Clear() { handlers_.clear(); } // tells nobody

    // Null for none, and for one of another type.
    template <class U>
    std::shared_ptr<U> Get(uint64_t eventId) const {
        const std::shared_ptr<T>* const handler = handlers_.find(eventId);
        return handler ? std::dynamic_pointer_cast<U>(*handler) : nullptr;
    }

    std::vector<std::shared_ptr<T>> GetAllActivated() const {
        auto handlers = all();
        std::erase_if(handlers, [](const auto& handler) { return !handler->IsActive(); });
        return handlers;
    }

private:
    // False for an event without a handler.
    bool updateInfo(const std::shared_ptr<EventDataInfo>& event, uint32_t curSec) {
        if (const std::shared_ptr<T>* const found = handlers_.find(event->eventId)) {
            const std::shared_ptr<T> handler = *found;
            handler->UpdateInfo(*event);
            return true;
        }
        const std::shared_ptr<T> handler = createHandler_(event->eventType);
        if (!handler) return false;
        handler->Init(event, curSec);
        handlers_[event->eventId] = handler;
        return true;
    }

    // One that fails does not keep the others from it.
    static void updateActive(T& handler, uint32_t curSec) {
        try {
            handler.UpdateActive(curSec);
        } catch (const std::exception& e) {
            Logger::Exception(e);
        }
    }

    std::vector<std::shared_ptr<T>> all() const {
        std::vector<std::shared_ptr<T>> handlers;
        for (const auto& [eventId, handler] : handlers_) handlers.push_back(handler);
        return handlers;
    }

    std::unordered_set<uint64_t> errorEvents_;
    Dictionary<uint64_t, std::shared_ptr<T>> handlers_;
    CreateHandler createHandler_;
};

} // namespace game
