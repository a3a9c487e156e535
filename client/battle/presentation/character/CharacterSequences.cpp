// What a character does.
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/character/AnimationCallback.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectTargetPos.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/SceneLoader.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrData.h"

namespace game {

// Null both for a character without a table of sequences and for a name the table lacks, so
// callers have one case to test.
const Seq* Character::findSeq(const std::string& name) const {
    return seqs_ ? seqs_->find(name) : nullptr;
}
const std::string& Character::CurSequence() const {
    // A static string, because the method hands out a reference even when nothing runs.
    static const std::string none;
    return curSequence_ ? curSequence_->name.get() : none;
}
// In seconds at the sequence's own speed: a clip of 2 seconds with a playspeed of 0.5 gives 4. The
// rates from setAniSpeed are not counted. Asking may load the clip, as GetAnimClip does.
float Character::getAniLength(const std::string& sequence) {
    const Seq* const seq = findSeq(sequence);
    if (!seq || seq->ani.empty() || seq->playspeed <= 0) return 0;
    const AnimationState* const clip = GetAnimClip(seq->ani);
    return clip ? clip->length() / seq->playspeed : 0;
}

// --- Beginning and ending ---

static bool isPose(std::string_view sequence) {
    return sequence.find("LobbyAni_") != std::string_view::npos;
}

// False only if there is no such sequence. A refusal for want of priority is true as well, so the
// result does not tell whether the sequence has begun.
bool Character::StartSequence(const std::string& name, int32_t priority, SequenceStart how) {
    const Seq* const seq = findSeq(name);
    if (!seq) {
        // insert reports a name as new just once, so each missing sequence is logged a single time
        // for this character.
        if (missingSeqs_.insert(name).second)
            Logger::Warning(format("{0} NoSeq {1}", chrData.id.ToString(), name));
        return false;
    }
    // An equal priority replaces what runs, a lower one does not: while 30 runs, 0 is turned away
    // and its callbacks are dropped unheard.
    if (curSequence_ && priority < curSeqPriority_) return true;
    onComplete_ = nullptr;
    // Taken out before begin stores the new onChange over it, and called only after begin, so that
    // whoever is told finds the new sequence in place and may start yet another.
    const auto replaced = std::exchange(onChange_, nullptr);
    endRun(EffectSpawner::Stop::Stop);
    curSequence_ = std::make_shared<Seq>(*seq);
    curSeqPriority_ = priority;
    curSeqPriorityDuration_ = how.priorityDuration;
    shouldShowWeapon_ = how.showWeapon;
    // Poses and select_ani leave the character at ease; anything else, even a plain idle, ends
    // that.
    if (!isPose(name) && name.find("select_ani") == std::string::npos) resting_ = false;
    begin(*seq, how);
    if (replaced) replaced();
    return true;
}

// The callbacks are stored before the test for hiddenness, so a hidden character keeps them
// although he neither moves nor sounds. With a target its hiddenness decides, without one his own,
// which does not count for the player's character.
void Character::begin(const Seq& seq, SequenceStart& how) {
    onComplete_ = std::move(how.onComplete);
    onChange_ = std::move(how.onChange);
    const EffectSpawner::Target target = targetOf(how.target);
    if (target ? target->isHidden() : isHidden_ && !myChr_) return;
    // clamp goes before loop when a sequence has both.
    const WrapMode mode = seq.clamp ? WrapMode::ClampForever : seq.loop ? WrapMode::Loop : WrapMode::Once;
    if (!seq.ani.empty()) PlayAnimation(seq.ani, seq.aniType, seq.playspeed, mode, !how.playNow);
    face_.play(seq.facialani, GetFaceMaterial());
    // After PlayAnimation, because the sound delays are divided by GetTimeRate, which goes by the
    // type of the animation set there.
    playSounds(seq);
    if (SceneLoader::instance().CurrentSceneType() !=
        SceneType::CreateScene) { // at the pace of its animation
        const uint64_t starter = how.attacker ? how.attacker : selfId_;
        effects_ = effectSpawner.PlayEach(*this, target, starter, seq.effPath);
    }
    if (seq.ani.empty() || !onComplete_ || !animComp_) return;
    // Has to follow PlayAnimation, which stops the callback when it is given none of its own.
    anicallback_->Set(*animComp_, seq.ani, [this] { complete(); }); // which may begin another one at once
}

// Null means no target at all. A combatant in view is aimed at through his character; if there is
// no world, no such combatant or no character for him, the position stands in.
EffectSpawner::Target Character::targetOf(const SkillTarget* target) const {
    if (!target || target->IsNone()) return nullptr;
    const WorldProxy* const world = WorldProxy::instance();
    const Combatant* const view =
        world && target->monsterUid ? world->findCombatant(target->monsterUid) : nullptr;
    if (view && view->character()) return view->character();
    return std::make_shared<EffectTargetPos>(target->pos, myChr(), selfId_, isHidden_);
}

void Character::playSounds(const Seq& seq) {
    const bool follows = seq.aniType == AniType::Move && seq.loop;
    const auto play = [&](const SoundPath& path, float delay, float volume) {
        // Voices are not kept in sounds_, so they speak on when the sequence ends. Delay and
        // volume do not reach them.
        if (path.isVoice()) {
            const bool isPrev = path.path().find("ChrSelect") != std::string::npos;
            return SoundPlayer::PlayNomalVoice(path, isPrev, 0);
        }
        // A delay of 0.5 seconds at rate 2 becomes 0.25, so the sound still meets its moment in
        // the faster animation. Only the sound of a looping move is given the model to follow.
        SfxHandle* const sound = SoundPlayer::PlaySfx3D(path, model->position(), delay / GetTimeRate(),
                                                        seq.loop, volume, 1, follows ? model.get() : nullptr);
        if (sound) sounds_.emplace_back(sound);
    };
    play(seq.sound1, seq.soundDelay1, seq.volume1);
    play(seq.sound2, seq.soundDelay2, seq.volume2);
    play(seq.sound3, seq.soundDelay3, seq.volume3);
    play(seq.sound4, seq.soundDelay4, seq.volume4);
}

// Ends the sounds, effects and callbacks of the sequence. Its animation goes on until another one begins.
void Character::endRun(EffectSpawner::Stop stop) {
    // onComplete_ and onChange_ are left alone here: each caller decides which of them is told and
    // which is dropped.
    curSequence_ = nullptr;
    // Otherwise the end of the old clip could complete the sequence that comes next.
    if (anicallback_) anicallback_->Stop();
    for (const int32_t effect : std::exchange(effects_, {})) effectSpawner.destroy(effect, stop);
    for (const auto& sound : std::exchange(sounds_, {})) {
        if (sound) sound->Stop(false);
    }
}
// The counterpart of complete: here onChange is told and onComplete dropped, there it is the other
// way round. A sequence thus reports one of the two at most.
void Character::breakOff(EffectSpawner::Stop stop) {
    endRun(stop);
    onComplete_ = nullptr;
    // Emptied before the call, as the callback may start a sequence that stores an onChange of its
    // own.
    if (const auto changed = std::exchange(onChange_, nullptr)) changed();
}
void Character::complete() {
    onChange_ = nullptr;
    if (const auto completed = std::exchange(onComplete_, nullptr)) completed();
}

// An empty name stops whatever runs; any other name stops only the sequence that bears it.
void Character::StopSequence(const std::string& name, bool stopAnimation, EffectSpawner::Stop stop) {
    if (!curSequence_ || (!name.empty() && CurSequence() != name)) return;
    // Before breakOff, whose callback may already begin the next animation, which would then be
    // stopped instead.
    if (stopAnimation && animComp_) animComp_->stop();
    breakOff(stop);
}

// Begins the sequence anew after body or clothes have changed. Nobody is told, as it is the same sequence.
void Character::restart() {
    if (!curSequence_) return StartIdleSequence(false);
    // A copy, since endRun lets go of the sequence that the reference comes from.
    const std::string name = CurSequence();
    // The callbacks move into the new start, so StartSequence finds onChange_ empty and tells
    // nobody.
    SequenceStart same{.priorityDuration = curSeqPriorityDuration_,
                       .showWeapon = shouldShowWeapon_,
                       .onComplete = std::exchange(onComplete_, nullptr),
                       .onChange = std::exchange(onChange_, nullptr)};
    // This also clears curSequence_, so that the test of priorities cannot refuse the new start.
    endRun(EffectSpawner::Stop::Immeidiate);
    StartSequence(name, curSeqPriority_, std::move(same));
}

void Character::setHidden(bool hidden) {
    // The flag is stored in any case, but the player's own character goes on unchanged, as begin
    // does not hide him either.
    if (hidden == std::exchange(isHidden_, hidden) || myChr_) return;
    if (hidden && animComp_) animComp_->stop(); // which would let its steps be heard
    restart();
}

void Character::StartIdleSequence(bool force) {
    const bool isOnFoot = idleSeq == "idle"; // nobody stands at ease on a mount
    const std::string idle = resting_ && isOnFoot ? "LobbyAni_stand" : idleSeq;
    // Forced, it replaces anything up to priority 30, and its duration of 0 lets update lower that
    // to 1 in the next frame. Unforced, it gives way to every sequence of priority 0 or more, and
    // -1 keeps update from counting.
    if (!idle.empty()) StartSequence(idle, force ? 30 : 0, {.priorityDuration = force ? 0.0f : -1.0f});
}
void Character::Die(bool knockback) {
    // Priority 100 also outranks a forced idle with its 30.
    StartSequence(knockback && HasSequence("die2") ? "die2" : "die1", 100);
}

// Only remembered: the name is used when setMoving, update or fallBack next starts the movement.
void Character::SetMoveSeq(std::string name, int32_t priority) {
    moveSeq_ = std::move(name);
    moveSeqPriority_ = priority;
}
void Character::setMoving(bool moving) {
    if (moving == std::exchange(moving_, moving)) return;
    if (moving) {
        StartSequence(moveSeq_, moveSeqPriority_);
    } else {
        // Leaves the animation running. With no current sequence, the next update falls back to
        // idle, which can blend out of the last steps.
        StopSequence(moveSeq_, false, EffectSpawner::Stop::Stop);
    }
}

// --- Clips ---

AnimationState* Character::GetAnimClip(const std::string& name) {
    if (!animComp_) return nullptr;
    const Text& folder = chrData.deferredanimationfolder();
    // Only races with a folder for it load clips on demand. A loaded clip is added under its name,
    // so has finds it the next time.
    if (!folder.empty() && !animComp_->has(name)) {
        AnimationClip* const clip =
            AssetLoader::LoadAnimation(chrData.deferredanimationbundle(), folder, name, true);
        if (clip) animComp_->add(clip, name);
    }
    return animComp_->state(name);
}

void Character::PlayAnimation(const std::string& name, AniType aniType, float speed, WrapMode wrapMode,
                              bool crossfade, std::function<void()> onComplete) {
    if (!animComp_) return;
    // Called for its effect alone: the clip must be there before play asks for it.
    GetAnimClip(name);
    // Blends over 0.2 seconds only when something is playing to blend from.
    curani_ = animComp_->play(name, wrapMode, crossfade && animComp_->playing() ? 0.2f : 0);
    curAniType_ = aniType;
    curanispeed_ = speed;
    // Rate and speed are kept apart in curAniType_ and curanispeed_, so that setAniSpeed can work
    // out the product anew: rate 1.5 and speed 2 give 3.
    curani_->speed = getAniSpeedRate(aniType) * speed;
    if (onComplete) {
        anicallback_->Set(*animComp_, name, std::move(onComplete));
    } else {
        anicallback_->Stop();
    }
}

AnimationState* Character::playingAni() const {
    return curani_ && curani_->playing() ? curani_.get() : nullptr;
}

float Character::getAniSpeedRate(AniType type) const {
    switch (type) {
        case AniType::Action:
            return actionAniSpeed_;
        case AniType::Move:
            return moveAniSpeed_;
        case AniType::None:
            break;
    }
    // pauseAni_ holds only animations of type None; actions and moves stand still through a rate
    // of 0.
    return pauseAni_ ? 0 : 1;
}
float Character::GetTimeRate() const {
    const float rate = getAniSpeedRate(curAniType_);
    // Sounds divide by this, so a halted or very slow animation counts as normal: 0.1 gives 1,
    // while 0.2 stays 0.2 and makes delays five times as long.
    return rate < 0.2f ? 1 : rate;
}
void Character::setAniSpeed(float actionSpeed, float moveSpeed, bool pause) {
    actionAniSpeed_ = actionSpeed;
    moveAniSpeed_ = moveSpeed;
    pauseAni_ = pause;
    if (AnimationState* const ani = playingAni()) ani->speed = getAniSpeedRate(curAniType_) * curanispeed_;
}
void Character::makeAniRandomize() {
    // Reaches only an animation that already plays, so it belongs after the start of a sequence.
    if (AnimationState* const ani = playingAni())
        ani->setNormalizedTime(MersenneTwister::instance.NextFloat());
}

// --- Each frame ---

void Character::update() {
    const float deltaTime = BattleTime::deltaTime();
    if (curSequence_ && curSeqPriorityDuration_ >= 0) {
        // True only up to the frame in which the time runs out, so the movement is started once.
        // From 0.5 with frames of 0.3 it goes to 0.2 and then 0, and there the priority falls to
        // 1.
        const bool wasHeld = curSeqPriorityDuration_ > 0;
        curSeqPriorityDuration_ = std::max(curSeqPriorityDuration_ - deltaTime, 0.0f);
        if (curSeqPriorityDuration_ == 0 && !moveSeq_.empty()) {
            curSeqPriority_ = 1;
            if (wasHeld && moving_) StartSequence(moveSeq_, moveSeqPriority_); // refused when it set out
        }
    }
    // While actions are halted by a rate of 0 nobody falls back, so a frozen character keeps his
    // sequence.
    if (animComp_ && actionAniSpeed_ > 0 && !(curSequence_ && playingAni())) fallBack();
    if (myChr_ && !onPositionedUI_ && curSequence_) passTime(deltaTime);
    face_.update(deltaTime, GetFaceMaterial());
    effectSpawner.update();
    // Compared once at the end, so several sequences in one frame change the parts once at most.
    if (shouldShowWeapon_ != showingWeapon_) {
        showingWeapon_ = shouldShowWeapon_;
        changeParts();
    }
}

// Plays what the character does when nothing else plays, after a sequence has ended.
void Character::fallBack() {
    curSeqPriority_ = -1;
    // Without an animation of its own a sequence has no end to reach, so it counts as changed and
    // not as completed.
    if (curSequence_ && curSequence_->ani.empty()) {
        breakOff(EffectSpawner::Stop::Stop);
    } else {
        endRun(EffectSpawner::Stop::Stop);
        complete();
    }
    if (curSequence_) return; // whoever waited for the end goes on
    idleSeqDuration_ = 10;
    // StartSequence is false only when the race has no such movement; then he idles even while he
    // moves.
    if (!moving_ || !StartSequence(moveSeq_, 0)) StartIdleSequence(false);
}

// The player's own character stands at ease after a while, and stretches from time to time.
void Character::passTime(float deltaTime) {
    if (CurSequence() == "idle") {
        if ((idleSeqDuration_ -= deltaTime) > 0) return;
        // Set again before the test, so a race without the pose is asked every 10 seconds and not
        // each frame.
        idleSeqDuration_ = 10;
        if (!HasSequence("LobbyAni_stand")) return;
        // Must come first, as StartIdleSequence chooses the pose by it. The pose itself leaves it
        // set.
        resting_ = true;
        StartIdleSequence(false);
    } else if (isPose(CurSequence())) {
        if ((peacefulSeqDuration_ += deltaTime) < 20) return;
        peacefulSeqDuration_ = 0;
        takePose();
    }
}
void Character::takePose() {
    std::vector<std::string> poses;
    // Needs a table; passTime comes here only while a sequence from it runs.
    for (const auto& [name, seq] : *seqs_) {
        if (isPose(name) && name != "LobbyAni_stand") poses.push_back(name);
    }
    // Priority 0 is enough to replace the stand. When the pose ends, fallBack returns to the
    // stand, as resting_ still holds.
    if (!poses.empty()) StartSequence(poses[MersenneTwister::instance.Next() % poses.size()], 0);
}

} // namespace game
