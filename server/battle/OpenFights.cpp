/*
 * Keeps fights between players fair when they strike or support one another. A blow is recorded
 * for both sides through WaysOut. Help for a player in such a fight either costs the helper his
 * immunity or is taken back, depending on whether he can be attacked himself.
 */
#include "server/battle/OpenFights.h"

#include "battle/skills/OperationResult.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/MonsterStateType.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"

namespace game {

void OpenFights::hurt(FieldBattle& field, const Monster& striker, const Monster& target) {
    Player* const by = field.playerOf(striker.getUid());
    // The target is traced to its doer, so the blow may count for a player whose own unit was not
    // hit. Blows against oneself are dropped below.
    const Player* const struck = by ? field.playerOf(BattleDeeds::doerOf(&target)) : nullptr;
    if (!struck || struck == by) return;
    WaysOut::struck(*by, *struck);
    if (!striker.isEnemy(&target)) by->changed(); // he has become his friend since the blow began
}

void OpenFights::helped(FieldBattle& field, const Monster& self, Monster& whom, const OperationResult& result,
                        float hp) {
    Monster* const helper = field.world().findMonster(BattleDeeds::doerOf(&self));
    const AbnormalStateInfo* const state = result.abnormalState.get();
    const bool strengthens = state && state->skillOperation->abnormalStateOp->isGood;
    // Helping oneself is free, and so is a result that neither heals nor brings a good state.
    if (helper == &whom || (result.healAmount <= 0 && !strengthens)) return;
    const Player* const attacker =
        whom.checkState(MonsterStateType::PK) ? field.playerOf(whom.getUid()) : nullptr;
    if (!attacker || !WaysOut::isFighting(*attacker)) return;
    // A helper in the PK state may be attacked, so his help stands and merely his immunity goes.
    if (helper && helper->checkState(MonsterStateType::PK)) // nor is he safe where he has come or got up
        return helper->removeLegacyState(MonsterStateType::Immune);
    // Someone at 300 who was healed to 450 is back at 300. Of his states just the one from this
    // help is removed, by its uid; others stay.
    if (result.healAmount > 0) whom.setCurHp(hp);
    if (strengthens) whom.removeStates({&state->uid, 1});
    field.refresh(whom);
}

} // namespace game
