/*
 * Keeps one frame-rate display at a time and ties it to the saved ShowFPS switch, which is read
 * when a battle stage begins and flipped by ToggleFPS.
 */
#include "client/app/modules/MiscModule.h"

#include "client/app/helpers/LoadUI.h"
#include "client/app/storage/ClientSaveData.h"

namespace game {

void MiscModule::DoRelease() {
    if (hud_) hud_->object()->destroy();
}

void MiscModule::OnBattleStageInit(const FieldData&) {
    if (ClientSaveData::ShowFPS.get()) showFPS();
}

void MiscModule::ToggleFPS() {
    const bool wasOn = ClientSaveData::ShowFPS.get();
    ClientSaveData::ShowFPS.set(!wasOn);
    if (!wasOn) {
        showFPS();
    } else if (hud_) {
        hud_->object()->destroy();
    }
}

void MiscModule::showFPS() {
    if (hud_) return;
    hud_ = LoadUI<HUDFPS>("misc/HUDFPS");
    // The display outlives its scene, so at the next battle showFPS finds it in hud_ and loads no
    // second.
    if (hud_) hud_->object()->keepAcrossScenes();
}

} // namespace game
