/*
 * Notes when the hero enters and shows the progress of waves in a panel, a text and a slider, as
 * far as the template has them.
 */
#include "client/modes/DungeonUI.h"

#include "client/ui/helpers/GUIHelper.h"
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
    if (!waveSlider) return;
    // Wave 3 of 4 gives 0.75; a total of 0 must not reach the division.
    waveSlider->setValue(totalWave > 0 ? static_cast<float>(curWave) / static_cast<float>(totalWave) : 0);
}

} // namespace game
