/*
 * Ties a HUD to the pool and the text invalidation for the time between init and destroy.
 */
#include "client/battle/huds/HudBase.h"

#include "client/battle/control/IBattleUI.h"

namespace game {

SceneObject* HudBase<>::root() {
    return IBattleUI::instance ? IBattleUI::instance->hudRoot() : nullptr;
}

void HudBase<>::init(const std::string& typeName, const std::string& viewName) {
    setShouldShow(true);
    object()->name = "[" + typeName + "]" + viewName;
    LocalStringMgr::RegisterInvalidator(this);
}

void HudBase<>::destroy() {
    LocalStringMgr::UnregisterInvalidator(this);
    // Following ends before the pool gets the object, so that it is not placed over the old view
    // once more.
    UIFollowTarget::StopFollow(*this);
    UITemplatePool::releasePoolObject(object());
}
// Also runs when the interface is destroyed before the unit.
void HudBase<>::onDestroy() {
    LocalStringMgr::UnregisterInvalidator(this);
    UIFollowTargetHandlerBase::onDestroy();
}

} // namespace game
