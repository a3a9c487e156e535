/*
 * Passes an operation's result through a synchronizer, part by part.
 */
#include "battle/skills/OperationResult.h"

#include "data/combat/DamageInfo.h"
#include "data/combat/SpecialEffectInfo.h"
#include "data/skills/WarpInfo.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/Dot.h"
#include "sync/ISynchronizer.h"

namespace game {

// bloodSuckingHealAmount and reflectDmg are left out on purpose. Keep the names and their order
// the same on both ends, or the parts may no longer match.
void OperationResult::sync(ISynchronizer& s) {
    s.sync("specialEffect", specialEffect);
    s.sync("dmgInfo", dmgInfo);
    s.sync("dot", dot);
    s.sync("selfDmg", selfDmg);
    s.sync("abnormalState", abnormalState);
    s.sync("abnormalState2", abnormalState2);
    s.sync("warpInfo", warpInfo);
    s.sync("healAmount", healAmount);
}

} // namespace game
