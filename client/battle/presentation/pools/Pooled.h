#pragma once

#include <cstdint>

#include "client/battle/presentation/pools/BattleResource.h"

namespace game {

// An object that the pool has lent. It reads as none once the object went back, also when somebody else has
// it now.
class Pooled {
public:
    Pooled() = default;
    // None for one that is not lent now.
    explicit Pooled(const SceneObject* lent);

    SceneObject* get() const;
    operator SceneObject*() const { return get(); }
    SceneObject* operator->() const { return get(); }

private:
    Ref<BattleResource> resource_;
    uint32_t useNumber_ = 0;
};

} // namespace game
