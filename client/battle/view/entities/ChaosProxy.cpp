#include "client/battle/view/entities/ChaosProxy.h"

#include "client/battle/control/EntityHuds.h"
#include "client/modes/dungeons/ChaosDungeonBattleSceneParam.h"

namespace game {

const ResourcePath ChaosProxy::resrcPath("Effect/Vexa_Final_Effect/Common/fx_ChaosDungeon_potal_01");
const ResourcePath ChaosProxy::hudPath("UI/Combat/ChaosHud");

ChaosProxy* ChaosProxy::create(Chaos& chaos, WorldProxy& worldProxy) {
    auto* const made = make<ChaosProxy>("Chaos", chaos);
    made->init(chaos, worldProxy, resrcPath);
    made->makeTouchable();
    made->createHud<ChaosHud>(*made, hudPath);
    return made;
}

void ChaosProxy::onClick() {
    ChaosDungeonBattleSceneParam::GoToBattle(getUid());
}

} // namespace game
