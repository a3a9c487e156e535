#include "client/hud/targets/NpcInfoWindow.h"

#include "client/battle/control/IBattleUI.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/HeroPortraitWidget.h"

namespace game {

AUTHORED(NpcInfoWindow, WidgetWindow, portrait, tmp_name, tmp_level, btnAction)

void NpcInfoWindow::onCreate() {
    onClick(btnAction, [this] { linkAction(); });
}

void NpcInfoWindow::DoInvalidate() {
    const auto npc = getParam<Ref<LobbyNpc>>();
    if (!npc) return;
    const NpcPointData& point = *npc->npcPoint;
    portrait->SetFullWithIconType(point.race, HeroPortraitWidget::IconType::Normal);
    tmp_name->setText(npc->getTagName());
    tmp_level->setText(point.level > 0 ? format("Lv.{0}", point.level) : "");
    btnAction->object()->setActive(point.npcType != NpcType::Normal);
}

void NpcInfoWindow::linkAction() {
    const auto npc = getParam<Ref<LobbyNpc>>();
    if (!npc) return;
    if (IBattleUI::instance) IBattleUI::instance->moveToNpc(*npc);
    Close();
}

} // namespace game
