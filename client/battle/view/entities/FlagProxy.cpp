/*
 * Shows a flag either lying on the ground or hidden in its holder's hand. The holder arrives in
 * two ways: by OnHolderChanged, and by a comparison in each late frame, which catches a holder
 * whose view appears or goes without such a notice. Both lead to showLying, which switches the
 * model and the HUD together.
 */
#include "client/battle/view/entities/FlagProxy.h"

#include "battle/events/OperateType.h"
#include "battle/monsters/Monster.h"
#include "client/battle/huds/EntityHuds.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "data/states/MonsterStateType.h"

namespace game {

const ResourcePath FlagProxy::resrcPath("Gadget/flag_01.prefab");
const ResourcePath FlagProxy::hudPath("UI/Combat/FlagHud.prefab");

FlagProxy* FlagProxy::create(Flag& flag, SceneObject* parent, WorldProxy& worldProxy) {
    auto* const made = make<FlagProxy>("Flag", flag, parent);
    made->init(flag, worldProxy, resrcPath);
    made->createHud<FlagHud>(*made, hudPath);
    return made;
}

void FlagProxy::operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) {
    // A hero who already holds a flag sends no request.
    if (heroMon.checkState(MonsterStateType::FlagHolder)) return;
    useHandler.operate(OperateType::CaptureFlag, heroMon, getUid(), questId, taskIdx);
}

void FlagProxy::OnHolderChanged(uint64_t oldHolder, uint64_t newHolder) {
    if (Combatant* const old = worldProxy()->findCombatant(oldHolder)) old->HoldFlag(false);
    // May be none although newHolder is set, when that combatant has no view here; the flag is
    // then shown as lying.
    holder_ = worldProxy()->findCombatant(newHolder);
    if (holder_) holder_->HoldFlag(true);
    showLying(!holder_);
}
void FlagProxy::showLying(bool show) {
    if (model()) model()->setActive(show);
    if (hud()) hud()->setShouldShow(show);
}

void FlagProxy::onLateFrame() {
    const Flag* const flag = entity();
    if (!flag) return;
    // Its holder may have come into sight only now, or have left.
    if (Combatant* const holder = worldProxy()->findCombatant(flag->holder()); holder != holder_.get()) {
        OnHolderChanged(0, flag->holder());
    }
    // Follows the hand even while hidden, so the view's own position stays with the holder.
    object()->setPosition(holder_ ? holder_->rightHandBone()->position() : StayOnGround::on(flag->getPos()));
}

} // namespace game
