#include "client/hud/MainUIModule.h"

#include "client/app/loading/SceneType.h"
#include "client/battle/control/HeroController.h"
#include "client/guild/window/GuildWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/news/NotifierManager.h"
#include "client/ui/windows/IMainUI.h"
#include "core/log/StepTime.h"
#include "data/field/FieldData.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Templates.h"

namespace game {

void MainUIModule::DoRelease() {
    if (mainUI_) mainUI_->destroy();
}

void MainUIModule::OnLogIn(TeamInfo&) {
    if (!mainUI_) CreateMainUI();
}

void MainUIModule::CreateMainUI() {
    constexpr const char* timer = "SceneLoader.Time";
    StepTime::check(timer, "MainUIModule.start");
    mainUI_ = Templates::make("UI/MainUI", nullptr);
    StepTime::check(timer, "MainUIModule.loadui<MainUI>");
    if (!mainUI_) return; // the next log-in tries again
    mainUI_->name = "MainUI";
    mainUI_->keepAcrossScenes();
    mainUI_->setActive(true);
    IMainUI::instance = mainUI_->get<IMainUI>();
    if (!IMainUI::instance) return;
    IMainUI::instance->openMainMenu();
    IMainUI::instance->init();
    StepTime::check(timer, "MainUI.init");
}

void MainUIModule::OnBattleStageInit(const FieldData& fieldData) {
    if (IMainUI::instance) IMainUI::instance->setFieldData(fieldData);
}

// The guild's window stays open on the way through the fields, but closes when a siege or another battle
// begins.
static void leaveGuild(const FieldData* next) {
    if (GuildWindow* const window = GuildWindow::instance())
        window->destroyOnClear = next && !next->isField();
}

void MainUIModule::OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) {
    // From such a dungeon no way through the fields leads on, so the hero's own walk ends.
    if (nextFieldData && nextFieldData->type == BattleType::NormalDungeon) HeroController::ClearBehaviour();
    switch (nextSceneType) {
        case SceneType::LoginScene:
        case SceneType::SelectScene:
        case SceneType::CreateScene:
            if (mainUI_) mainUI_->destroy();
            break;
        default:
            leaveGuild(nextFieldData);
            if (IMainUI::instance) IMainUI::instance->clear();
    }
}

void MainUIModule::onFrame() {
    if (CurrentBattle::getFieldData()) NotifierManager::Update();
}

} // namespace game
