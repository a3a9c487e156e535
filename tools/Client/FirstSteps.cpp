/*
 * Once the hero's monster exists, one check is made: a hero of level 1 in Village is sent to
 * WolfMeadow by a warp request, and later frames do nothing.
 */
#include "tools/Client/FirstSteps.h"

#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "messages/travel/Warps.h"

namespace game {

void FirstSteps::onFrame() {
    if (isOver_ || !WorldProxy::heroMonster()) return;
    isOver_ = true;
    if (Session::instance()->getHeroLevel() > 1 || WorldProxy::getFieldId() != "Village") return;
    NetMsg::WarpToField warp;
    warp.fieldId = "WolfMeadow";
    NetMsgExtension::Request(warp);
}

} // namespace game
