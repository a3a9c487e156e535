#pragma once

#include <memory>

namespace game {

// The view of one entity: hears what happens to it. The operations do nothing, so that a view implements
// those that it shows.
class IEntityProxy {
public:
    virtual ~IEntityProxy() = default;
    // The entity has left its world and will forget this view.
    virtual void onEntityRemoved() {}
};

// The view of entities that nobody looks at. All threads share it.
template <class Proxy>
std::shared_ptr<Proxy> nullProxy() {
    static Proxy instance;
    return {std::shared_ptr<void>(), &instance}; // not counted, so threads do not wait for each other
}

} // namespace game
