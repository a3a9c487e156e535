#include "tools/Client/FirstSteps.h"

#include "client/app/loading/SceneLoader.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/messages/MessageWindow.h"
#include "messages/travel/Warps.h"

namespace game {

void FirstSteps::onStart() {
    listen(GameClient::connectionLost, [] {
        if (!Session::getTeamInfo()) return; // the sign-in tells it
        MessageWindow::ShowOk("errormsgs", "disconnected",
                              [](MessageWindowResultType) { SceneLoader::Load(SceneType::LoginScene); });
    });
}

void FirstSteps::onFrame() {
    if (isOver_ || !WorldProxy::heroMonster()) return;
    isOver_ = true;
    if (Session::instance()->getHeroLevel() > 1 || WorldProxy::getFieldId() != "Village") return;
    NetMsg::WarpToField warp;
    warp.fieldId = "WolfMeadow";
    NetMsgExtension::Request(warp);
}

} // namespace game
