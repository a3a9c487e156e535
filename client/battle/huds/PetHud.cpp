/*
 * Lets a label follow a pet and show its name, and leaves HUDVisibleManager before the pool takes
 * it back.
 */
#include "client/battle/huds/PetHud.h"

#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/view/PetProxy.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PetHud, UIFollowTargetHandlerBase, tmp_name)

void PetHud::init(PetProxy& proxy) {
    HudBase::init(proxy);
    // The Ref becomes null when the view ends first; the offset is then zero.
    UIFollowTarget::StartFollow(
        proxy.object(), [view = Ref(&proxy)] { return view ? view->getHudAddPos() : Vector3(); }, *this);
    Invalidate();
}
void PetHud::destroy() {
    if (HUDVisibleManager::Instance) HUDVisibleManager::Instance->unsubscribe(this);
    HudBase::destroy();
}
void PetHud::Invalidate() {
    if (proxy()) tmp_name->setText(proxy()->getName());
}

} // namespace game
