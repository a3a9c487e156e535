/*
 * Shows one card: its back or face, its item, its effects with their sound, and whether a tap
 * counts. InitCard returns it to the untouched state, face down, so one object can be dealt many
 * times; Flip, resize and the effects start from there. A tap is handed on through OnPicked, and
 * the owner decides what follows.
 */
#include "client/events/cards/RandomCard.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RandomCard, Component, image, originImg, flipedImg, itemName, itemIcon, effect_Fail, effect_Success,
         effect_Get, flipper, fingerClickAnim)

using EngineHelper::setActive;

// --- What it holds ---

void RandomCard::SetData(int32_t rewardId, int32_t amount) {
    // SetItemAmount reads the stored id, so this has to come first.
    rewardId_ = rewardId;
    SetItemAmount(amount);
    itemName->setText(ItemDescTool::BuildName(ItemType{rewardId}, true));
}
void RandomCard::SetItemAmount(int32_t amount) {
    itemIcon->Set(ItemType{rewardId_}, amount, false);
}

// --- How it lies ---

void RandomCard::showFace(bool show) {
    setActive(originImg, !show);
    setActive(flipedImg, show);
}

void RandomCard::InitCard() {
    // A flip or tween still under way would go on turning or scaling the card after the reset, so
    // both are stopped.
    flipper->stopRoutines();
    flipper->SetOriginalRotation(0);
    Tween::stopAll(image);
    image->setLocalScale(Vector3::one);
    for (const auto& effect : {effect_Fail, effect_Success, effect_Get}) setActive(effect, false);
    SfxHandle::StopSafe(sound_);
    showFace(false);
    EnableTouch(false);
}

void RandomCard::Flip(float duration, float delay) {
    flipper->SetOriginalRotation(0);
    // isOpen turns true when the flipper calls back, not when the flip is requested.
    flipper->StartFlip(duration, delay, [self = Ref(this)] {
        if (self) self->showFace(true);
    });
}

void RandomCard::resize(float scale) {
    Tween::scale(image, Vector3::one * scale, 0.5f);
}

// --- Luck ---

void RandomCard::playSound(const char* once, const char* loop) {
    if (once) SoundPlayer::PlaySfx(once);
    // Ends the loop of an earlier effect, so a card holds at most one looping sound. The handle of
    // the single sound is not kept.
    SfxHandle::StopSafe(sound_);
    if (loop) sound_ = SoundPlayer::PlaySfx(loop, true);
}
void RandomCard::TurnOnFailEffect() {
    setActive(effect_Fail, true);
    playSound("randompick_losing", nullptr);
}
void RandomCard::TurnOnSuccessEffect() {
    setActive(effect_Success, true);
    playSound("randompick_doublewin", "randompick_doublewin_loop");
}
void RandomCard::TurnOnGetEffect(bool isInit) {
    setActive(effect_Get, true);
    playSound(isInit ? "randompick_normalwin" : nullptr, "randompick_normalwin_loop");
}

// --- Touch ---

void RandomCard::EnableTouch(bool enable) {
    isEnabledTouch_ = enable;
    setActive(fingerClickAnim, enable);
    if (enable) fingerClickAnim->PlayFingerClickAnimation();
}

void RandomCard::onPointerClick(PointerEvent&) {
    if (!isEnabledTouch_ || !OnPicked) return;
    SoundPlayer::PlaySfx("btn");
    OnPicked(*this);
}

} // namespace game
