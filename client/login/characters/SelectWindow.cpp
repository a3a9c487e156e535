#include "client/login/characters/SelectWindow.h"

#include "client/app/loading/SceneLoader.h"
#include "client/login/processes/LogInProcess_SelectTeam.h"
#include "client/net/stores/MailStock.h"
#include "client/ui/windows/Window.h"
#include "core/time/GameTime.h"
#include "data/parameters/GameParameters.h"
#include "messages/login/Teams.h"

namespace game {

AUTHORED(SelectChrSlot, Component, tmp_chrname, tmp_race, tmp_lv)
AUTHORED(SelectWindow, WidgetWindow, tmp_title, rows<SelectChrSlot>(slotGrid), Btn_CreateCharacter,
         Btn_GotoLogin)

void SelectWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_CreateCharacter, [] { SceneLoader::Load(SceneType::CreateScene); });
    GUIHelper::AddButtonHandler(Btn_GotoLogin, [this] { OnGoToLogin(); });
}

void SelectWindow::Show(bool show) {
    WidgetWindow::Show(show);
    tmp_title->setText(GetTitle());
    const auto list = LoginModule::Instance->teamList();
    if (!show || !list) return;
    slotGrid->SetData<SelectChrSlot>(list->teamlist, [](const auto& team, SelectChrSlot& slot) {
        slot.tmp_chrname->setText(team->teamName);
        slot.tmp_race->setText(textOf("characternames", team->race.ToString()));
        GUIHelper::setLevel(slot.tmp_lv, team->level);
        onClick(slot.object(), [id = team->teamId] { LoginModule::Instance->startForLife(doLogin(id)); });
    });
    Btn_CreateCharacter->object()->setActive(list->Count() < Data::GameParameters()->maxTeamCount);
}

Routine SelectWindow::doLogin(uint64_t teamId) {
    const auto lock = LockUI::Lock(30, true);
    const auto chosen = co_await LoginModule::Instance->Process2(
        std::make_shared<LogInProcess_SelectTeam>(teamId), TaskToken());
    WindowManager::Destroy();
    Session::instance()->setTeamInfo(chosen->teamInfo, chosen->eventUserInfo, chosen->guildJoinState,
                                     chosen->friends, chosen->userPurchaseInfo);
    MailStock::ClearMails();
}

void SelectWindow::OnGoToLogin() {
    MessageWindow::ShowYesNo("confirm_logout", [this](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        GameTime::Logout();
        ask(this, NetMsg::GoToLogin(), [](const NetMsg::GoToLogin::Result&) {
            GameClient::Instance->Disconnect(DisconnectType::Graceful);
            SceneLoader::Load(SceneType::LoginScene);
        });
    });
}

} // namespace game
