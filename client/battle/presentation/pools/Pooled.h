#pragma once

#include "client/battle/presentation/pools/PooledObject.h"

namespace game {

// An object that a pool has lent. It reads as none once the object went back, also when somebody else has it
// now.
class Pooled {
public:
    Pooled() = default;
    // None for one that is not lent now.
    explicit Pooled(const SceneObject* lent);

    SceneObject* get() const;
    operator SceneObject*() const { return get(); }
    SceneObject* operator->() const { return get(); }

private:
    Ref<PooledObject> mark_;
    uint32_t useNumber_ = 0;
};

// A component of something lent from the pool.
template <class T>
class PooledPart {
public:
    PooledPart() = default;
    explicit PooledPart(const Pooled& lent) : lent_(lent), part_(lent ? lent->get<T>() : nullptr) {}

    T* get() const { return lent_ ? part_.get() : nullptr; }
    operator T*() const { return get(); }
    T* operator->() const { return get(); }

private:
    Pooled lent_;
    Ref<T> part_;
};

} // namespace game
