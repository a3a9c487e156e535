#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "core/generic/Event.h"

namespace game {

// Handles an event for as long as it lives; either may go first. Components have `listen` for that.
//
//     const EventLink sounds(SoundPlayer::sfxWanted, [&](const std::string& id) { heard += id; });
class EventLink {
public:
    template <class... Args>
    EventLink(Event<Args...>& event, std::type_identity_t<std::function<void(Args...)>> handler)
        : id_(event.add(std::move(handler))), handlers_(event.handlers()) {}
    EventLink(const EventLink&) = delete;
    EventLink& operator=(const EventLink&) = delete;
    ~EventLink() {
        if (const auto handlers = handlers_.lock()) handlers->remove(id_);
    }

private:
    const int id_;
    const std::weak_ptr<EventHandlers> handlers_;
};

} // namespace game
