/*
 * Runs a score up from its last value to the new one while a shake displaces the number, and marks
 * the current wave among several points.
 */
#include "client/modes/BattleScoreWidget.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleScoreWidget, Component, countingWidget, UseShake, ShakeIntensity, ShakeDecay, Duration)
AUTHORED(WaveWidget, Component, several(3, points))

void BattleScoreWidget::SetScore(int32_t score, bool force) {
    if (force) {
        countingWidget->Set(score, false);
        score_ = score;
        return;
    }
    if (score == score_) return;
    SceneObject& number = *countingWidget->object();
    if (UseShake && !shake_) {
        // The resting place is read once, before the first shake moves the number; read later, it
        // could include an offset, and the number would drift.
        shake_ = &number.need<Shake>();
        place_ = number.localPosition();
    }
    if (UseShake) shake_->play(ShakeIntensity, ShakeDecay, Duration);
    countingWidget->BeginCounting(score_, score, Duration);
    score_ = score;
}
void BattleScoreWidget::onFrame() {
    if (shake_) countingWidget->object()->setLocalPosition(place_ + shake_->pos);
}

void WaveWidget::SetWave(int32_t wave) {
    for (std::size_t i = 0; i < points.size(); ++i) points[i]->setActive(static_cast<int32_t>(i) == wave);
}

} // namespace game
