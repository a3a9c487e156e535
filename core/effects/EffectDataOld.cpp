/*
 * Hands an older effect to a synchronizer field by field, each under the name of its member. A new
 * field needs a call here as well to be carried along.
 */
#include "core/effects/EffectDataOld.h"

#include "sync/ISynchronizer.h"

namespace game {

void EffectDataOld::sync(ISynchronizer& s) {
    s.sync("eff", eff);
    s.sync("delay", delay);
    s.sync("interval", interval);
    s.sync("count", count);
    s.sync("lifetime", lifetime);
    s.sync("ground", ground);
    s.sync("attachto", attachto);
    s.sync("pos", pos);
    s.sync("rot", rot);
    s.sync("scale", scale);
    s.sync("scaleAppliedByParent", scaleAppliedByParent);
    s.sync("scaleAppliedByChrSize", scaleAppliedByChrSize);
    s.sync("shouldBeDestroyed", shouldBeDestroyed);
}

} // namespace game
