#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "core/generic/Enum.h"
#include "core/generic/Type.h"
#include "core/log/Logger.h"

namespace game {

GAME_ENUM(DispatchMode,
          ExactType,    // only the handler of the event's own class
          FirstMatched, // the first handler whose class the event is or derives from
          All)          // each such handler

// Hands an event to the handlers of its class or its bases, in the order in which the classes were
// registered:
//
//     EventDispatcher<std::exception> errors;
//     errors.SetHandler<LoginException>([](const LoginException& e) { ... });
//     errors.Dispatch(e, DispatchMode::FirstMatched);
//
// Handlers are set before the first event, and none while one is handled.
template <class TEventBase>
class EventDispatcher {
public:
    // A class has one handler. Another one takes its place, and an error is logged.
    template <class TEvent>
    void SetHandler(std::function<void(const TEvent&)> action) {
        Handler handler{typeid(TEvent),
                        [](const TEventBase* msg) { return dynamic_cast<const TEvent*>(msg) != nullptr; },
                        [action = std::move(action)](const TEventBase& msg) {
                            if (action) action(dynamic_cast<const TEvent&>(msg));
                        }};
        for (Handler& other : handlers_) {
            if (other.type != handler.type) continue;
            Logger::Error("[" + Type::named(typeid(TEvent)).fullName + "] handler already exists");
            other = std::move(handler);
            return;
        }
        handlers_.push_back(std::move(handler));
    }

    void Dispatch(const TEventBase& msg, DispatchMode mode) const {
        for (const Handler& handler : handlers_) {
            const bool chosen =
                mode == DispatchMode::ExactType ? handler.type == typeid(msg) : handler.accepts(&msg);
            if (!chosen) continue;
            handler.handle(msg);
            if (mode != DispatchMode::All) return;
        }
    }

private:
    struct Handler {
        std::type_index type;
        bool (*accepts)(const TEventBase* msg);
        std::function<void(const TEventBase&)> handle;
    };

    std::vector<Handler> handlers_;
};

} // namespace game
