/*
 * Runs a small state machine once a frame: waiting counts the pause down and starts an effect,
 * playing waits for its animation to end, hides it and draws a new pause. Switching playEffects
 * off hides the current effect and returns to waiting.
 */
#include "client/ui/display/FishEffectAniCtrl.h"

#include "core/random/MersenneTwister.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FishEffectAniCtrl, Component, effectList, playEffects, randomMin, randomMax)

void FishEffectAniCtrl::onFrame() {
    if (effectList.empty()) return;
    if (!playEffects) {
        if (curObjectId_ >= 0) hide();
        curObjectId_ = -1;
        // The pause keeps what is left of it, and goes on from there when effects are switched on
        // again.
        effectSeq_ = EffectSeq::waiting;
    } else if (effectSeq_ == EffectSeq::playing) {
        if (!isFree()) return;
        hide();
        // The index stays as it is, so that playNext() can step away from the effect just shown.
        pause();
    } else {
        checkTime_ -= FrameLoop::deltaTime();
        if (checkTime_ <= 0 && isFree()) playNext();
    }
}

void FishEffectAniCtrl::hide() {
    if (curAnimation_) curAnimation_->object()->setActive(false);
}

void FishEffectAniCtrl::pause() {
    checkTime_ = MersenneTwister::instance.Next(randomMin, randomMax);
    effectSeq_ = EffectSeq::waiting;
}

static const AnimationClip* clipOf(const Animation& animation) {
    return animation.clips.empty() ? nullptr : animation.clips[0].clip.get();
}

void FishEffectAniCtrl::playNext() {
    const auto count = static_cast<int32_t>(effectList.size());
    // A step smaller than count never comes back to the same index: of 3 effects, index 2 leads to
    // 0 with a step of 1 and to 1 with a step of 2.
    const int32_t further = count > 1 ? MersenneTwister::Range(1, count) : 1;
    curObjectId_ = (curObjectId_ + further) % count;
    SceneObject* effect = effectList[curObjectId_];
    if (effect) effect->setActive(true);
    curAnimation_ = effect ? effect->getInTree<Animation>(true) : nullptr;
    const AnimationClip* clip = curAnimation_ ? clipOf(*curAnimation_) : nullptr;
    // An entry with nothing to play is hidden again and costs one pause, instead of being tried
    // anew in the next frame.
    if (!clip) {
        curObjectId_ = -1;
        if (effect) effect->setActive(false);
        pause();
        return;
    }
    // What hide() switched off is the animation's object, which may lie below the effect's own, so
    // it needs switching on as well.
    curAnimation_->object()->setActive(true);
    const std::string& name = curAnimation_->clips[0].name;
    curAnimation_->play(name.empty() ? clip->name() : name);
    effectSeq_ = EffectSeq::playing;
}

} // namespace game
