#include "client/battle/view/entities/ChaosProxy.h"

#include "client/battle/control/EntityHuds.h"
#include "client/net/NetMsgExtension.h"
#include "client/ui/toasts/Toast.h"
#include "messages/dungeons/ChaosDungeon.h"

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
    using Start = NetMsg::ChaosDungeon_StartBattle;
    const auto answered = [](const Start::Result& reply) {
        if (reply.result == Start::Result::ResultType::Success) return;
        Toast::ShowMsg(Toast::Key("chaosdungeon." + toText(reply.result)));
    };
    Start request;
    request.chaosId = getUid();
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<Start>(answered));
}

} // namespace game
