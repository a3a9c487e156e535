#include "client/hud/MainMenuWindow.h"

#include "client/app/options/ExitConfirmWindow.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/BattleScene.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/maps/WorldMapWindow.h"
#include "client/hud/MainUI.h"
#include "client/platform/BatterySaver.h"
#include "client/ui/windows/Window.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED(MainMenuWindow, WidgetWindow, hudRoot, chatBaloonRoot, heroControlWidget, mainTargetHud,
         bossTargetHud, dungeonUIPivot, Btn_Option, Btn_Exit)

void MainMenuWindow::onCreate() {
    HudPartBase* const shown[] = {&minimap,       &questlist,     &targetSelect,     &party,
                                  &chatMini,      &channelWidget, &globalDropStatus, &pkDeathWidget,
                                  &Btn_tempInven, &eventButtons,  &screenShotWidget};
    for (HudPartBase* const each : shown) each->bring();
    bossTargetHud->object()->setActive(false);
    onClick(Btn_Option, [] { MainUI::instance->showOptionWindow(); });
    onClick(minimap->clicktarget, [this] { openWorldMap(); });
    onClick(Btn_Exit, OnExit);
    Btn_Exit->object()->setActive(false);
}

// The numbers that rise from units run on behind another window.
static void showNumbers(bool show) {
    SceneObject* const root = IMainUI::instance ? IMainUI::instance->hudTextRoot() : nullptr;
    Canvas* const canvas = root ? root->get<Canvas>() : nullptr;
    if (canvas) canvas->setEnabled(show);
}
void MainMenuWindow::onEnable() {
    showNumbers(true);
    hearEntities(true);
    LocalStringMgr::RegisterInvalidator(minimap.get());
}
void MainMenuWindow::onDisable() {
    showNumbers(false);
    hearEntities(false);
    LocalStringMgr::UnregisterInvalidator(minimap.made());
}

void MainMenuWindow::init(const FieldData& fieldData) {
    initMinimap(fieldData);
    Btn_Exit->object()->setActive(!fieldData.isField() && fieldData.canExit());
}

void MainMenuWindow::onFrame() {
    if (Input::wentDown(Key::m) && !TextInput::focused()) {
        Input::use(Key::m);
        openWorldMap();
    }
    WidgetWindow::onFrame();
}

// --- The minimap ---

void MainMenuWindow::initMinimap(const FieldData& fieldData) {
    minimap->init(Data::FieldTable()->FindMinimapFieldData(fieldData), false);
    minimap->setActiveByMinimapFieldData();
    minimap->SetChannelText(ChannelNumber() != -1, ChannelNumber() + 1);
    if (running()) hearEntities(true);
}

void MainMenuWindow::hearEntities(bool hears) {
    BattleScene* const scene = BattleScene::instance();
    if (!scene) return;
    if (hears) {
        scene->minimapStore_Entity.Subscribe(this,
                                             [this](const auto& list) { minimap->setEntityList(list); });
    } else {
        scene->minimapStore_Entity.Unsubscribe(this);
    }
}

void MainMenuWindow::openWorldMap() {
    const FieldData* const field = WorldProxy::getFieldData();
    const FieldData* const shown = minimap->fieldData();
    if (field && shown && field->canOpenWorldMap())
        WindowManager::open<WorldMapWindow>(true, shown->id.get());
}

void MainMenuWindow::OnExit() {
    const BattleController* const battle = BattleController::instance();
    DungeonUI* const ui = battle && battle->sceneParam ? battle->sceneParam->getUI() : nullptr;
    if (!ui) return;
    if (battle->worldProxy()->fieldData().isQuestDungeon()) QuestManager::instance().DeactivateQuest();
    ui->OnExit();
}

int32_t MainMenuWindow::ChannelNumber() const {
    return IMainUI::instance->ChannelNumber;
}

// When nothing else is open, the player may want to leave.
bool MainMenuWindow::Close() {
    if (BatterySaver::Instance) BatterySaver::Instance->resetBatterSaver();
    auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(true);
    if (exit) exit->Show(!exit->isActive());
    return false;
}

} // namespace game
