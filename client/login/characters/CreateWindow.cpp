#include "client/login/characters/CreateWindow.h"

#include "client/app/loading/SceneLoader.h"
#include "client/login/LoginModule.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"
#include "messages/login/Teams.h"

namespace game {

AUTHORED(CreateWindow, WidgetWindow, tmp_title, rows<TabMenu>(raceTypes), teamnameInput, Btn_Confirm,
         Btn_Close)

void CreateWindow::onCreate() {
    teamnameInput->limit = 12;
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { OnConfirm(); });
    GUIHelper::AddButtonHandler(Btn_Close, [] {
        const auto list = LoginModule::Instance->teamList();
        const bool hasOthers = list && list->Count() > 0;
        SceneLoader::Load(hasOthers ? SceneType::SelectScene : SceneType::LoginScene);
    });
}

void CreateWindow::Show(bool show) {
    WidgetWindow::Show(show);
    tmp_title->setText(GetTitle());
    if (!show) return;
    const auto& classes = Data::ChrTable()->heroDatas;
    raceType_ = classes.at(0);
    raceTypes->SetData<TabMenu>(classes, [this](const RaceType& race, TabMenu& tab) {
        tab.setText(textOf("characternames", race.ToString()));
        tab.setSelected(race == raceType_);
        tab.callback = [this, race](TabMenu&) {
            raceType_ = race;
            raceTypes->Refresh(true);
        };
    });
}

void CreateWindow::OnConfirm() {
    NetMsg::CreateTeam request;
    request.teamname = teamnameInput->text();
    request.raceType = raceType_;
    ask(this, request, [](const NetMsg::CreateTeam::Result& reply) {
        if (reply.error != NetMsg::CreateTeam::Error::None) {
            return Toast::ShowMsg(Toast::Key("errormsgs", "createteam." + toText(reply.error)));
        }
        LoginModule::Instance->teamList()->Set(reply.teamlist);
        SceneLoader::Load(SceneType::SelectScene);
    });
}

} // namespace game
