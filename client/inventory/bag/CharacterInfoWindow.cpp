/*
 * Presents the player's own character in three tabs beside a model. Set makes a hero record from
 * the team and hands it, or the team, to the widgets. Show calls it at each opening, and
 * DoInvalidate calls it again when the session holds another team object, then loads the model and
 * shows the selected tab.
 */
#include "client/inventory/bag/CharacterInfoWindow.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/session/CurrentBattle.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CharacterInfoWindow, WidgetWindow, Tab_Info, Tab_License, Tab_Upbringing, info, license, upbringing,
         modelViewer, ability_default, info_widget, closeAbilityDetail)

using EngineHelper::setActive;

static const GuildJoinStateSchema* guild() {
    return Session::instance()->guildJoinState.get();
}

void CharacterInfoWindow::onCreate() {
    onClick(ability_default, [this] { toggleAbilities(); });
    onClick(closeAbilityDetail, [this] { info_widget->Close(); });
    InnerPanel::on(info_widget, [this] { info_widget->Close(); });
    tabs_.init({Tab_Info, Tab_License, Tab_Upbringing});
    tabs_.setSelected(Tab_Info);
    tabs_.OnTabChanged = [this](TabMenu&) { Invalidate(); };
}

void CharacterInfoWindow::toggleAbilities() {
    Monster* const unit = CurrentBattle::hero();
    // During a battle the figures come from the fighting unit, otherwise from the record. They are
    // set before the panel is switched, so it opens with fresh ones.
    unit ? info_widget->Set(*unit, guild(), true) : info_widget->Set(hero_, guild(), true);
    setActive(info_widget, !info_widget->isActive());
}

void CharacterInfoWindow::Set(const std::shared_ptr<TeamInfo>& team) {
    // Held weakly: it serves to recognise the team and does not keep a replaced one alive.
    shown_ = team;
    hero_ = team->CreateHero(guild());
    info->Set(hero_, guild());
    Monster* const unit = CurrentBattle::hero();
    unit ? ability_default->Set(*unit, guild()) : ability_default->Set(hero_, guild());
    // It may still describe the hero from before.
    info_widget->Close();
    license->Set(team->getAvatar(guild()), std::make_shared<LicenseInfo>(team->team));
    upbringing->Set(team);
}

void CharacterInfoWindow::Show(bool show) {
    if (show && !Session::getTeamInfo()) return; // nobody plays
    if (show) {
        Set(Session::instance()->teamInfo);
        TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_05);
    } else {
        modelViewer->Cleanup();
    }
    WidgetWindow::Show(show);
}

void CharacterInfoWindow::DoInvalidate() {
    const auto& now = Session::instance()->teamInfo;
    // Compares objects, not contents: changes within the same team do not lead to a new Set here.
    if (now && now != shown_.lock()) Set(now); // it has come anew, after a lost line
    // Needs the record that Set makes, which is why Show calls Set before the base class shows the
    // window.
    modelViewer->LoadCharacter(*hero_, "LobbyAni_stand");
    setActive(info, Tab_Info->selected());
    if (setActive(license, Tab_License->selected())) {
        TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_07);
    }
    if (setActive(upbringing, Tab_Upbringing->selected())) {
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::CK_OpenTabJob);
        TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_06);
    }
}

} // namespace game
