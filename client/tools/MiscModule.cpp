/*
 * Keeps the console and the frame rate display, and passes battle and logout events on to the test
 * tools. The console is loaded once in DoInit; the display comes when a battle stage starts or on
 * ToggleFPS.
 */
#include "client/tools/MiscModule.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/BattleHooks.h"
#include "client/tools/console/Console.h"
#include "client/tools/sandbox/TestController.h"
#include "client/tools/scenarios/TestScenarioBase.h"

namespace game {

Routine MiscModule::DoInit(TaskToken) {
    // A second call must not load another console or listen twice.
    if (console_) co_return;
    console_ = LoadUI<Console>("misc/Console");
    if (!console_) co_return;
    console_->object()->keepAcrossScenes();
    Console::SetInstance(console_);
    Console::Show(false);
    listen(FieldBattleSceneParam::begun, [](const FieldBattleSceneParam&) { Console::setReportAble(); });
}

void MiscModule::DoRelease() {
    // Both were kept across scenes, so no change of scene removes them.
    if (console_) console_->object()->destroy();
    if (hud_) hud_->object()->destroy();
}

void MiscModule::OnBattleStageInit(const FieldData&) {
    if (ClientSaveData::ShowFPS.get()) showFPS();
}

void MiscModule::onEnable() {
    listen(BattleHooks::heroEntered, TestController::onHeroEntered);
}
void MiscModule::OnBattleStageRelease(SceneType, const FieldData*) {
    TestController::destroy();
}

void MiscModule::OnLogOut() {
    TestScenarioBase::OnLogOut();
}

void MiscModule::ToggleFPS() {
    const bool wasOn = ClientSaveData::ShowFPS.get();
    // Saved before anything is shown, so OnBattleStageInit follows the new choice even if loading
    // fails now.
    ClientSaveData::ShowFPS.set(!wasOn);
    if (!wasOn) {
        showFPS();
    } else if (hud_) {
        hud_->object()->destroy();
    }
}

void MiscModule::showFPS() {
    // Called at each battle stage, so an existing display is left alone.
    if (hud_) return;
    hud_ = LoadUI<HUDFPS>("misc/HUDFPS");
    if (hud_) hud_->object()->keepAcrossScenes();
}

} // namespace game
