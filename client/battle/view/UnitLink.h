#pragma once

#include <memory>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterLink.h"

namespace game {

// Holds a unit of the simulation for longer than a call, as Ref does for objects of the engine: it reads as
// none from when the unit leaves its world, some time after its death. A component that follows a unit looks
// at it in each frame, as the world keeps its listeners for good:
//
//     void onFrame() override {
//         if (unit_ && unit_->IsDead()) showGrave(unit_->getPos());
//     }
class UnitLink {
public:
    UnitLink(Monster* unit = nullptr) : link_(unit ? unit->getLink() : nullptr) {}
    Monster* get() const { return link_ ? link_->monster : nullptr; }
    operator Monster*() const { return get(); }
    Monster* operator->() const { return get(); }

private:
    std::shared_ptr<MonsterLink> link_;
};

// Makes a component known to the simulation as the view of an entity. The pointer does not own it: the
// component must take it back before it is destroyed.
template <class Proxy>
std::shared_ptr<Proxy> viewOf(Proxy* component) {
    return {std::shared_ptr<void>(), component};
}

} // namespace game
