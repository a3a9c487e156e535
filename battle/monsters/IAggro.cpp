/*
 * Gives units without a table a simple anger, kept in nothing but the unit's own main target.
 */
#include "battle/monsters/IAggro.h"

#include "battle/monsters/Monster.h"

namespace game {

NullAggro NullAggro::Instance;

void NullAggro::AddAggro(Monster& self, Monster* target, AggroType) {
    // mainTarget() drops a target that is dead or gone, so the next to anger the unit can take its
    // place.
    if (!self.mainTarget()) self.SetMainTarget(target);
}

void NullAggro::Clear(Monster& self) {
    self.SetMainTarget(nullptr);
}

} // namespace game
