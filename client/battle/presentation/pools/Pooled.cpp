#include "client/battle/presentation/pools/Pooled.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleResource, Component)

Pooled::Pooled(SceneObject* lent) : object_(lent) {
    if (lent) use_ = lent->need<BattleResource>().use;
}

SceneObject* Pooled::get() const {
    SceneObject* const object = object_;
    return object && object->get<BattleResource>()->use == use_ ? object : nullptr;
}

} // namespace game
