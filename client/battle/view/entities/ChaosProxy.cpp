/*
 * Creates the view of a chaos gate that can be tapped, and passes each tap on as the gate's uid
 * through one static event.
 */
#include "client/battle/view/entities/ChaosProxy.h"

#include "client/battle/huds/EntityHuds.h"

namespace game {

const ResourcePath ChaosProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_ChaosDungeon_potal_01");
const ResourcePath ChaosProxy::hudPath("UI/Combat/ChaosHud");
constinit Event<uint64_t> ChaosProxy::tapped;

ChaosProxy* ChaosProxy::create(Chaos& chaos, WorldProxy& worldProxy) {
    auto* const made = make<ChaosProxy>("Chaos", chaos);
    // Goes before createHud, since setting the HUD asks the world proxy, which init stores,
    // whether the battle is paused.
    made->init(chaos, worldProxy, resrcPath);
    made->makeTouchable();
    made->createHud<ChaosHud>(*made, hudPath);
    return made;
}

void ChaosProxy::onClick() {
    tapped(getUid());
}

} // namespace game
