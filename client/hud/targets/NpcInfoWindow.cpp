/*
 * Fills a small window with the name, level and portrait of the LobbyNpc it was opened with, and
 * sends the hero to him on request. The npc is read anew from the window's parameter at both
 * moments, so one that has gone by then leaves the window as it is.
 */
#include "client/hud/targets/NpcInfoWindow.h"

#include "client/battle/control/IBattleUI.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/HeroPortraitWidget.h"

namespace game {

AUTHORED(NpcInfoWindow, WidgetWindow, portrait, tmp_name, tmp_level, tmp_tribe, tmp_attproperty,
         tmp_specialability, btnAction)

void NpcInfoWindow::onCreate() {
    onClick(btnAction, [this] { linkAction(); });
}

void NpcInfoWindow::DoInvalidate() {
    const auto npc = getParam<Ref<LobbyNpc>>();
    if (!npc) return;
    const NpcPointData& point = *npc->npcPoint;
    portrait->Set(point.race, false);
    tmp_name->setText(npc->getTagName());
    tmp_level->setText(toText(point.level));
    for (Label* const each : {tmp_tribe.get(), tmp_attproperty.get(), tmp_specialability.get()})
        each->setText("-----");
    // A Normal npc gets no button, so no tap leads to linkAction for him.
    btnAction->object()->setActive(point.npcType != NpcType::Normal);
}

void NpcInfoWindow::linkAction() {
    const auto npc = getParam<Ref<LobbyNpc>>();
    if (!npc) return;
    if (IBattleUI::instance) IBattleUI::instance->moveToNpc(*npc);
    Close();
}

} // namespace game
