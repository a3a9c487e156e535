/*
 * Binds small HUDs to the things of a field that can be used or talked to. In each init the base
 * takes the proxy, then the HUD starts to follow its object, and those with contents fill them
 * through Invalidate. Buttons get their handler once in onCreate and look up the current proxy
 * when pressed, while onFrame shows them according to isOperatable.
 */
#include "client/battle/control/EntityHuds.h"

#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/entities/ChaosProxy.h"
#include "client/battle/view/entities/FlagProxy.h"
#include "client/battle/view/entities/SkyLightTowerProxy.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ChaosHud, UIFollowTargetHandlerBase)
AUTHORED(FlagHud, UIFollowTargetHandlerBase, operateBtn)
AUTHORED(SkyLightTowerHud, UIFollowTargetHandlerBase, operateBtn, remainCountSlider)
AUTHORED(NpcHud, UIFollowTargetHandlerBase, tmp_text)

constexpr Vector3 above{0, EntityView::Height, 0};

// To whatever the HUD stands over by then.
template <class Hud>
static void sendHeroBy(Button* button, const Hud& hud) {
    // Captures the HUD itself and not its proxy, so one handler serves whatever the HUD is bound
    // to later. The HUD has to outlive the handler.
    GUIHelper::AddButtonHandler(button, [&hud] {
        if (hud.proxy() && IBattleUI::instance) IBattleUI::instance->moveToNpc(*hud.proxy());
    });
}

void ChaosHud::init(ChaosProxy& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(proxy.object(), above, *this);
}

void FlagHud::init(FlagProxy& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(proxy.object(), above, *this);
}
void FlagHud::onCreate() {
    sendHeroBy(operateBtn, *this);
}
void FlagHud::onFrame() {
    // Asked anew in each frame, as the flag can become usable or stop being so while the HUD
    // stands.
    operateBtn->object()->setActive(proxy() && proxy()->isOperatable());
}

void SkyLightTowerHud::init(SkyLightTowerProxy& proxy) {
    HudBase::init(proxy);
    UIFollowTarget::StartFollow(proxy.object(), above, *this);
    // Comes after HudBase::init, because without a proxy Invalidate leaves the slider as it was.
    Invalidate();
}
void SkyLightTowerHud::onCreate() {
    sendHeroBy(operateBtn, *this);
}
void SkyLightTowerHud::Invalidate() {
    if (proxy()) remainCountSlider->setQuietly(proxy()->GetRemainCountRate());
}
void SkyLightTowerHud::onFrame() {
    operateBtn->object()->setActive(proxy() && proxy()->isOperatable());
}

void NpcHud::init(LobbyNpc& proxy) {
    HudBase::init(proxy);
    // The height of an NPC's tag is asked for while following, where the other HUDs use a fixed
    // offset.
    UIFollowTarget::StartFollow(
        proxy.object(), [view = Ref(&proxy)] { return view ? view->getTagAddPos() : Vector3(); }, *this);
    Invalidate();
}
void NpcHud::Invalidate() {
    if (proxy()) tmp_text->setText(proxy()->getName());
}

} // namespace game
