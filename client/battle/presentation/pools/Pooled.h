#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"

namespace game {

// On each object that belongs to the pool.
class BattleResource : public Component {
public:
    std::string key;  // the path that it was made from
    uint32_t use = 0; // counts the times at which it was handed out and came back
    COMPONENT
};

// An object that the pool has lent. It reads as none once the object went back, also when somebody else has
// it now.
class Pooled {
public:
    Pooled() = default;
    explicit Pooled(SceneObject* lent);

    SceneObject* get() const;
    operator SceneObject*() const { return get(); }
    SceneObject* operator->() const { return get(); }

private:
    Ref<SceneObject> object_;
    uint32_t use_ = 0;
};

} // namespace game
