#include "client/battle/scenes/DungeonUI.h"

#include <algorithm>

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/hud/MainUI.h"
#include "client/modes/BattleTimer.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/popups/BattleWavePopup.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DungeonUI, Component, optional(wavePanel), optional(tmp_wave), optional(waveSlider))

void DungeonUI::OnHeroEntered(Entity&) {
    heroEnteredTime_ = TimeUtil::GetCurrentUSec();
}

void DungeonUI::SetWave(int32_t curWave, int32_t totalWave) {
    if (!wavePanel) return;
    wavePanel->setActive(totalWave > 0);
    GUIHelper::setFormat(tmp_wave, curWave, totalWave);
    if (waveSlider)
        waveSlider->setValue(totalWave > 0 ? static_cast<float>(curWave) / static_cast<float>(totalWave) : 0);
    if (MainUI::instance) MainUI::instance->popups->battleWave->ShowWave(curWave, totalWave);
}

void DungeonUI::showTimeLeft(BattleTimer& timer, int64_t totalTicks, int64_t sinceTick) const {
    const int64_t elapsed = simul_ ? simul_->elapsedTicks() - sinceTick : 0;
    timer.SetRemainTime(totalTicks, std::max<int64_t>(0, elapsed));
}

// --- The way out ---

std::function<void()> DungeonUI::entrance(BattleType type) {
    return [type] {
        if (IMainUI::instance) IMainUI::instance->openBattle(type, "");
    };
}

void DungeonUI::askToLeave(std::function<void()> postloadCallback, const std::string& text) {
    MessageWindow::ShowYesNo(text, [=](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) FieldBattleSceneParam::GoBackToField(postloadCallback);
    });
}

} // namespace game
