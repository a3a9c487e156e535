#include "client/battle/presentation/pools/Pooled.h"

namespace game {

Pooled::Pooled(const SceneObject* lent) {
    BattleResource* const resource = lent ? lent->get<BattleResource>() : nullptr;
    if (!resource || !resource->isLent()) return;
    resource_ = resource;
    useNumber_ = resource->useNumber;
}

SceneObject* Pooled::get() const {
    const BattleResource* const resource = resource_;
    return resource && resource->useNumber == useNumber_ ? resource->object() : nullptr;
}

} // namespace game
