/*
 * Spreads one character's record over the model, the abilities and the two views of what he wears.
 * Set fills all of them at once, including those out of sight, so that tabs and taps afterwards
 * just switch visibility. The model is released when the panel is disabled and needs another Set
 * to return.
 */
#include "client/social/people/OtherChrInfoDetailPanel.h"

#include "client/inventory/bag/ItemSlotWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/InfoWidget.h"
#include "client/widgets/ModelViewer.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/DetailTeamInfo.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(OtherChrInfoDetailPanel, WidgetBase, modelViewer, ability_default, info, closeAbilityDetail,
         Tab_Equip, Tab_Costume, equip, costume, objAllowCheckStat)

void OtherChrInfoDetailPanel::onCreate() {
    onClick(ability_default, [this] { setDetail(!info->isActive()); });
    onClick(closeAbilityDetail, [this] { setDetail(false); });
    tabs_.init({Tab_Equip, Tab_Costume});
    tabs_.OnTabChanged = [this](TabMenu&) { showWorn(); };
}

void OtherChrInfoDetailPanel::Set(std::shared_ptr<DetailTeamInfo> record) {
    teamInfo_ = std::move(record);
    const auto& hero = teamInfo_->monsterInfo;
    const GuildJoinStateSchema* const guild = teamInfo_->guildJoinState.get();
    // The family status and the monster info are read without a test, so a record must carry both.
    const int32_t ring = teamInfo_->avataFamilyStatus->WeddingRingItemType;
    // Every new character starts with the details closed and, below, with the equipment tab.
    setDetail(false);
    ability_default->Set(hero, guild);
    info->Set(hero, guild, true);
    equip->Set(*hero, ring, teamInfo_->allowCheckStat, {});
    costume->Set(*hero, ring, teamInfo_->allowCheckStat, {});
    objAllowCheckStat->setActive(!teamInfo_->allowCheckStat);
    modelViewer->LoadCharacter(*hero, "LobbyAni_stand");
    tabs_.setSelected(Tab_Equip);
    // Called outright, so the right view shows even if Tab_Equip was selected already.
    showWorn();
}

void OtherChrInfoDetailPanel::setDetail(bool show) {
    info->Show(show);
}

void OtherChrInfoDetailPanel::showWorn() {
    equip->Show(Tab_Equip->selected());
    costume->Show(Tab_Costume->selected());
}

void OtherChrInfoDetailPanel::onDisable() {
    // OtherChrInfoWindow forgets its record whenever it is shown or hidden, which makes it call
    // Set, and so load the model, the next time.
    modelViewer->Cleanup();
}

} // namespace game
