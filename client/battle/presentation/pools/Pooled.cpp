/*
 * Ties a handle to a single loan by remembering the object's use number.
 */
#include "client/battle/presentation/pools/Pooled.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PooledObject, Component)

Pooled::Pooled(const SceneObject* lent) {
    PooledObject* const mark = lent ? lent->get<PooledObject>() : nullptr;
    if (!mark || !mark->isLent()) return;
    mark_ = mark;
    useNumber_ = mark->useNumber;
}

SceneObject* Pooled::get() const {
    const PooledObject* const mark = mark_;
    // Lent with number 3, the object is at 4 once back and at 5 with its next user; the old handle
    // reads none for both.
    return mark && mark->useNumber == useNumber_ ? mark->object() : nullptr;
}

} // namespace game
