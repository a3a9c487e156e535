/*
 * Shows a member's avatar and name at once, and his equipment, costumes, description and model
 * when the server has sent them. The window opens first and is then given its member; Set hides
 * what is not yet known and sends the request, and DoSet fills the parts from the answer. One
 * toggle chooses between equipment and costumes.
 */
#include "client/guild/manage/GuildMemberInfoWidget.h"

#include "client/inventory/bag/ItemSlotWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/CharacterDescWidget.h"
#include "client/widgets/ModelViewer.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "messages/guild/Guilds.h"
#include "records/guild/GuildMemberInfo.h"
#include "records/team/DetailTeamInfo.h"
#include "records/units/MonsterInfo.h"

namespace game {

using NetMsg::GuildGetMemberInfo;

AUTHORED(GuildMemberInfoWidget, ModalWindow, avatar, modelViewer, equips, costumes, desc, ToggleCostume,
         Btn_Close)

void GuildMemberInfoWidget::onCreate() {
    ToggleCostume->callback = [this](TabMenu& tab) {
        // The tab has to change its state first, because OnToggle reads it.
        TabMenu::Toggle(tab);
        OnToggle();
    };
    onClick(Btn_Close, [this] { Close(); });
}
void GuildMemberInfoWidget::onDisable() {
    ModalWindow::onDisable();
    modelViewer->Cleanup();
}

void GuildMemberInfoWidget::open(const GuildMemberInfo& member) {
    auto* const panel = WindowManager::open<GuildMemberInfoWidget>();
    if (panel) panel->Set(member);
}

void GuildMemberInfoWidget::Set(const GuildMemberInfo& member) {
    avatar->Set(member.teamId, *member.GetName());
    for (WidgetBase* const each : std::initializer_list<WidgetBase*>{equips, costumes, desc})
        each->Show(false); // until it is known
    // The window may still hold the model of the member before, which must not stand beside the
    // new name.
    modelViewer->Cleanup();
    GuildGetMemberInfo request;
    request.memberId = member.teamId;
    fetch(this, request, [this](const GuildGetMemberInfo::Result& reply) {
        // DoSet dereferences monsterInfo. Without it, the avatar and name are all that is shown.
        if (reply.teamInfo && reply.teamInfo->monsterInfo) DoSet(*reply.teamInfo);
    });
}

void GuildMemberInfoWidget::DoSet(const DetailTeamInfo& detail) {
    const MonsterInfo& hero = *detail.monsterInfo;
    desc->Set(detail.monsterInfo);
    desc->Show(true);
    equips->Set(hero, 0, detail.allowCheckStat, {});
    costumes->Set(hero, 0, detail.allowCheckStat, {});
    modelViewer->LoadCharacter(hero, "LobbyAni_stand");
    ToggleCostume->setSelected(true);
    // Set has hidden both panels, so one must be shown even if the toggle was already selected.
    OnToggle();
}

void GuildMemberInfoWidget::OnToggle() {
    equips->Show(ToggleCostume->selected());
    costumes->Show(!ToggleCostume->selected());
}

} // namespace game
