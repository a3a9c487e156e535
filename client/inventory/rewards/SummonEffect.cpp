/*
 * Plays the appearance of a creature as a timed routine over two cameras. Set builds the model,
 * Play starts the routine afresh, and onFrame keeps the model moving. The info bar is hidden
 * meanwhile and returns when the component is disabled, not when the routine ends.
 */
#include "client/inventory/rewards/SummonEffect.h"

#include "client/battle/presentation/character/Character.h"
#include "client/hud/MainUI.h"
#include "client/widgets/points/InfoBar.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(SummonEffect, Component, Camera1, Camera2, modelPlace, effects, cam1duration, cam2duration,
         summonduration, seq)

constexpr int32_t sequencePriority = 30;

SummonEffect::SummonEffect() = default;
SummonEffect::~SummonEffect() = default;

void SummonEffect::Set(const MonsterInfo& monsterInfo) {
    model_ = Character::create(true, false, monsterInfo.Id, monsterInfo.raceType, *monsterInfo.items,
                               modelPlace, "idle");
}

void SummonEffect::Play(std::function<void()> onEnd) {
    onEnd_ = std::move(onEnd);
    playing_.stop();
    playing_ = start(DoPlay());
}

Routine SummonEffect::DoPlay() {
    // Or-ed, since a second Play finds the bar already hidden and would otherwise forget to bring
    // it back.
    hidInfoBar_ |= MainUI::instance && MainUI::instance->infoBar.isActive();
    InfoBar::SetActive(false);
    if (model_) {
        model_->StartSequence("idle", sequencePriority);
        model_->showModel(false);
    }
    Camera1->setActive(false); // what moves on it begins anew, too
    Camera2->setActive(false);
    for (SceneObject* const each : effects) {
        each->setActive(false);
        each->setActive(true);
    }
    Camera1->setActive(true);
    co_await seconds(cam1duration);

    Camera1->setActive(false);
    Camera2->setActive(true);
    co_await seconds(summonduration);

    // With the default durations the creature appears after 5.75 + 1 = 6.75 seconds, and onEnd_
    // follows at 8.75.
    if (model_) {
        model_->showModel(true);
        model_->StartSequence(seq, sequencePriority);
    }
    co_await seconds(cam2duration);
    if (onEnd_) onEnd_();
}

void SummonEffect::onFrame() {
    if (model_ && model_->model) model_->update();
}

void SummonEffect::onDisable() {
    if (std::exchange(hidInfoBar_, false)) InfoBar::SetActive(true);
}

} // namespace game
