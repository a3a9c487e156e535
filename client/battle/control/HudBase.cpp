/*
 * Registers a hud for changes of language when it is made, and takes it out again whether its view
 * destroys it or its object goes first.
 */
#include "client/battle/control/HudBase.h"

namespace game {

void HudBase<>::init(const std::string& typeName, const std::string& viewName) {
    setShouldShow(true);
    object()->name = "[" + typeName + "]" + viewName;
    LocalStringMgr::RegisterInvalidator(this);
}

void HudBase<>::destroy() {
    LocalStringMgr::UnregisterInvalidator(this);
    UIFollowTarget::StopFollow(*this);
    object()->destroy();
}
// Also when the interface goes first.
void HudBase<>::onDestroy() {
    LocalStringMgr::UnregisterInvalidator(this);
    UIFollowTargetHandlerBase::onDestroy();
}

} // namespace game
