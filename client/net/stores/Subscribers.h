#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "client/net/ReceiverList.h"
#include "engine/objects/Ref.h"

namespace game {

// Whoever shows what a store holds: components, or other engine objects. Each is in it once, with its last
// handler, until it leaves or is destroyed. Stores offer this as `Subscribe(owner, handler)`, which also
// calls the handler at once, and `Unsubscribe(owner)`.
template <class... Args>
class Subscribers {
public:
    using Handler = std::function<void(Args...)>;

    void add(Object* owner, Handler handler) {
        remove(owner);
        entries_.add(std::make_shared<Entry>(Entry{owner, std::move(handler)}));
    }
    void remove(const Object* owner) {
        entries_.remove([&](const Entry& entry) { return !entry.owner || entry.owner.get() == owner; });
    }
    void operator()(Args... args) {
        entries_.each([&](const Entry& entry) {
            if (entry.owner) entry.handler(args...);
        });
    }

private:
    struct Entry {
        Ref<Object> owner;
        Handler handler;
    };

    ReceiverList<std::shared_ptr<Entry>> entries_;
};

} // namespace game
