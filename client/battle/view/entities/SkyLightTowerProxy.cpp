/*
 * Lets a hero ask to capture the tower, and shows how much of it remains. The remaining rate is
 * read from the entity on demand; a change only invalidates the HUD.
 */
#include "client/battle/view/entities/SkyLightTowerProxy.h"

#include "battle/events/OperateType.h"
#include "client/battle/huds/EntityHuds.h"
#include "client/battle/view/SkillUseHandler.h"

namespace game {

const ResourcePath SkyLightTowerProxy::resrcPath("Gadget/flag_01.prefab");
const ResourcePath SkyLightTowerProxy::hudPath("UI/Combat/SkyLightTowerHud.prefab");

SkyLightTowerProxy* SkyLightTowerProxy::create(SkyLightTower& tower, WorldProxy& worldProxy) {
    auto* const made = make<SkyLightTowerProxy>("SkyLightTower", tower);
    made->init(tower, worldProxy, resrcPath);
    made->makeTouchable();
    made->createHud<SkyLightTowerHud>(*made, hudPath);
    return made;
}

bool SkyLightTowerProxy::isOperatable() const {
    // Once the entity has left, the tower can no longer be operated.
    return entity() && entity()->CheckValid();
}
void SkyLightTowerProxy::operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId,
                                 int32_t taskIdx) {
    useHandler.operate(OperateType::CaptureSkyLightTower, heroMon, getUid(), questId, taskIdx);
}

float SkyLightTowerProxy::GetRemainCountRate() const {
    // 0 also stands for a tower whose entity has left, so callers need no check of their own.
    return entity() ? entity()->GetRemainRate() : 0;
}
void SkyLightTowerProxy::OnRemainCountChanged() {
    if (hud()) hud()->Invalidate();
}

} // namespace game
