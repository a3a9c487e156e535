// What a combatant shows of the states, hits and skills of its unit.
#include <algorithm>

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "client/app/log/MYLOG.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/skills/SkillTargetingEffect.h"
#include "client/battle/huds/ChatBalloon.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/HeroNews.h"
#include "data/characters/ChrData.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/combat/DamageInfo.h"
#include "data/skills/SkillData.h"
#include "data/states/MonsterStateTable.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Templates.h"

namespace game {

using Stop = EffectSpawner::Stop;

// --- Effects on its body ---

// Effects on a unit count as started by whoever struck it last.
int32_t Combatant::SpawnEffect(const EffectId& effId, bool isFlagHolder) {
    // Without a body nothing can be played, and -1 says so. showShieldHit relies on a negative
    // result to try another effect.
    Character* const body = character();
    if (!body) return -1;
    const uint64_t attacker = monster_ ? monster_->attackerId : 0;
    // An attackerId of 0 or nobody names no striker, so the unit's own uid stands as the starter.
    // Without a unit the value is 0 and ends the same way.
    const uint64_t starter = attacker == 0 || attacker == nobody ? uid : attacker;
    return body->effectSpawner.Play(*body, body, starter, effId, isFlagHolder);
}
// Plays on another target, but from this body's spawner, and credits the target's own starterId
// instead of the last attacker. A null target gives -1, like a missing body.
int32_t Combatant::SpawnEffect(const EffectId& effId, IEffectTarget* target) {
    Character* const body = character();
    return body && target ? body->effectSpawner.Play(*body, target, target->starterId(), effId) : -1;
}
void Combatant::destroyEffect(int32_t idx, bool rightNow) {
    if (character()) character()->effectSpawner.destroy(idx, rightNow ? Stop::Immeidiate : Stop::Stop);
}
// The spawner clears everything in one go, so the indexes in aliveEffects_ are only dropped here.
// Kept any longer, they would stand for effects that are gone.
void Combatant::removeAllEffects() {
    if (character()) character()->effectSpawner.destroyAll(Stop::Immeidiate);
    stateEffects_.forget();
    aliveEffects_.clear();
}

void Combatant::createAliveEffects() {
    // The old ones go first, even for a dead unit, so a second call replaces the set instead of
    // doubling it.
    removeAliveEffects();
    Character* const body = character();
    if (!body || isDead_) return;
    aliveEffects_ = body->effectSpawner.PlayAll(*body, body, uid, EffectPath::createAlive(body->chrData.id));
}
void Combatant::removeAliveEffects() {
    for (const int32_t effect : std::exchange(aliveEffects_, {})) destroyEffect(effect, true);
}

// --- States ---

void Combatant::addState(MonsterState& state, bool showText) {
    // The HUD hears of the state even when there is no body or the unit is dead. What follows is
    // for a living body.
    if (hud_) hud_->onAddState(state, showText);
    Character* const body = character();
    if (!body || isDead_) return;
    stateEffects_.removeLostStates();
    stateEffects_.addState(state);
    if (state.getType() == MonsterStateType::Growth) {
        // removeState keeps its 0.6 second shrink in shrinking_. That is ended before the growth
        // to 1.3 begins, so that two tweens do not pull at the same scale.
        if (shrinking_) shrinking_->finish();
        Tween::stopAll(body->model);
        Tween::scale(body->model, Vector3::one * 1.3f, 0.3f);
    }
    if (state.data) {
        if (state.data->stopSkill) body->StopSequence("", false, Stop::Immeidiate);
        if (!state.data->rendererEffect.empty()) playRendererEffect(state.data->rendererEffect);
    }
    refreshConditions();
    if (state.getType() == MonsterStateType::Sheep) becomeSheep();
}

// Whether one of the unit's states has that look. Several kinds may share it.
static bool looksLike(const Monster* monster, const Text& rendererEffect) {
    return monster && std::ranges::any_of(monster->getAllState(), [&](const auto& state) {
               return state->data && state->data->rendererEffect == rendererEffect;
           });
}

void Combatant::removeState(const MonsterStates& removeds) {
    // The HUD gets a loop of its own because the rest is skipped without a body.
    for (const auto& state : removeds) {
        if (hud_) hud_->onRemoveState(*state);
    }
    Character* const body = character();
    if (!body) return;
    stateEffects_.removeLostStates();
    for (const auto& state : removeds) {
        // The unit must have dropped the removed states before this call. Otherwise checkState
        // would find the very state that is leaving, and its look would stay.
        const bool goesOn = monster_ && monster_->checkState(state->getType()); // by another one
        if (goesOn) continue;
        if (state->getType() == MonsterStateType::Sheep) stopBeingSheep();
        if (state->getType() == MonsterStateType::Growth) {
            Tween::stopAll(body->model);
            shrinking_ = Tween::scale(body->model, Vector3::one, 0.6f);
        }
        const Text look = state->data ? state->data->rendererEffect : Text();
        // What counts is the look, not the kind of state: when two kinds share one, it stays on
        // until the last of them has left.
        if (!look.empty() && !looksLike(monster_, look)) stopRendererEffect(look);
    }
    refreshConditions();
}

// A state can change whether the unit may move, so the walking animation is set anew along with
// alpha, speed and shields.
void Combatant::refreshConditions() {
    InvalidateAlpha();
    InvalidateTimeScale();
    if (!isDead_) stateEffects_.updateShieldEffects();
    setAniMoving(moving());
}
void Combatant::onDotChanged() {
    if (!isDead_) stateEffects_.onDotChanged();
}

// Needs a body, whose rotation it copies without a check; addState has made sure of one. A second
// sheep state finds sheepEff_ set and changes nothing.
void Combatant::becomeSheep() {
    if (sheepEff_) return;
    sheepEff_ = Character::create(false, false, 0, RaceType("Sheep"), {}, object(), "idle");
    if (!sheepEff_) return;
    sheepEff_->SetMoveSeq("move", 30);
    sheepEff_->setRotation(character()->getRotation());
    showBody(true);
}
// Does nothing for a unit that is no sheep, so doDead calls it without asking. If the unit lives
// and walks, follow turns the walking animation on again in the next frame.
void Combatant::stopBeingSheep() {
    if (!sheepEff_) return;
    sheepEff_.reset();
    showBody(true);
    setAniMoving(false);
}

void Combatant::InvalidateTimeScale() {
    const Monster* const monster = monster_;
    Character* const body = character();
    if (!monster || !body) return;
    // One state that pauses the animation outweighs all the speeds below: the body stands still
    // while its effects go on at speed 1.
    for (const auto& state : monster->getAllState()) {
        if (!state->data || !state->data->pauseAni) continue;
        body->setAniSpeed(0, 0, true);
        return body->effectSpawner.setTimeScale(1);
    }
    const float normal = body->chrData.moveSpeed2;
    // Half of the walking pace is fixed, the other half follows the unit's speed against its
    // normal one. With a normal speed of 4, a speed of 6 gives 0.5 + 0.5 * 1.5 = 1.25, and a speed
    // of 0 still 0.5. A normal speed of 0 cannot be divided by, so the pace is 1 then.
    const float pace = normal > 0 ? 0.5f + 0.5f * monster->getMoveSpeed() / normal : 1;
    const float action = monster->getTimeScale() * monster->getActionSpeed();
    body->setAniSpeed(action, pace * monster->getTimeScale(), false);
    // Effects share the action speed, but below 0.1 they would all but freeze, so they run at 1
    // instead.
    body->effectSpawner.setTimeScale(action < 0.1f ? 1 : action);
}

// --- Hits ---

void Combatant::onTakeDamage(Monster* attacker, const DamageInfo& dmgInfo) {
    if (isUser()) heroNews.hurt(attacker);
    // An inactive object shows nothing of the hit and does not dismount. The hero's news has it
    // all the same.
    if (!object()->active()) return;
    hit(attacker ? worldProxy_->findCombatant(*attacker) : nullptr, dmgInfo);
    // A blow that lands costs the unit its mount. Without an id rideOn means getting off, which
    // changes nothing for a unit on foot.
    if (!dmgInfo.miss) rideOn({});
}

void Combatant::hit(ClientProxy* attacker, const DamageInfo& dmgInfo) {
    const Monster* const monster = monster_;
    if (!monster) return;
    // Later hits cannot clear the mark; standUp does. It is acted on at the end, after the hit
    // itself has been shown.
    reserveDead_ |= dmgInfo.targetIsDead;
    if (hud_) hud_->showHitInfo(attacker, dmgInfo);
    if (!isDead_) stateEffects_.updateShieldEffects();
    // In a crowd nobody would see it.
    if (dmgInfo.dmg > 0 && monster->world.getEntityCount() <= 19) playRendererEffect("hit");
    if (attacker) attacker->onHitEnemy(*this, dmgInfo);
    if (dmgInfo.shieldDmg > 0) showShieldHit(dmgInfo);
    // Bosses do not flinch. Body and sheep are both tried, and a flinch that still plays is
    // stopped first, so that quick hits begin it anew.
    if (dmgInfo.dmg > 0 && !monster->boss()) {
        for (Character* const body : {character(), sheepEff_.get()}) {
            if (!body || !body->HasSequence("damage")) continue;
            body->StopSequence("damage", true, Stop::Immeidiate);
            body->StartSequence("damage", 10, {.attacker = attacker ? attacker->starterId() : 0});
        }
    }
    if (reserveDead_) dead(attacker, false, dmgInfo.isBlowaway);
}

void Combatant::showShieldHit(const DamageInfo& dmgInfo) {
    // Relies on hit having checked monster_. The shield's own effect comes first; the common one
    // for that type serves when no such shield is found or its effect could not be played.
    const MonsterState* const shield = monster_->hasShield(dmgInfo.shieldType);
    if (shield && SpawnEffect(shield->effShieldHitId()) >= 0) return;
    SpawnEffect(EffectId::createShieldHit(dmgInfo.shieldType));
}

void Combatant::onHeal(float healAmount) {
    if (hud_) hud_->showHeal(healAmount, !worldProxy_->isEnemy(*this));
}

Vector3 Combatant::getHitEffectPos() const {
    return character() ? character()->hitEffectOffset() : Vector3::zero;
}

// --- Skills ---

void Combatant::onMonsterSkillActivated(Monster& monster, Skill& skill, const SkillTarget& target) {
    const SkillData& data = skill.getData();
    if (!data.isPassive()) rideOn({});
    Monster* const other = target.getMonster(monster.world);
    // A skill used on itself leaves the unit's facing alone, and a unit without move speed does
    // not turn either.
    if (other != &monster && monster.getMoveSpeed() > 0) lookPos(target.getPos(monster.world));
    if (character() && !data.seq.empty()) {
        character()->StartSequence(
            data.seq, 31, {.playNow = true, .priorityDuration = data.postAniDelay, .target = &target});
    }
    moveBody();
    if (isUser()) heroNews.skillExecuted(skill, target);
    BattleCamera* const camera = BattleCamera::instance();
    if (camera && data.initCameraShake.present()) camera->shake(&monster, other, &data.initCameraShake.get());
    if (monster.boss() && data.IsTargetable()) showTargetingEffect(skill, target.getPos(monster.world));
}

// Shows where a skill is going to hit, so that players can step aside.
void Combatant::showTargetingEffect(const Skill& skill, const Vector3& targetPos) {
    // One area is kept for each skill type and used again; the reference lets the first call fill
    // the map entry. It hangs under the parent and not under this object, so destroy has to remove
    // it separately.
    Ref<SkillTargetingEffect>& area = targetingEffects_[skill.getSkillType()];
    if (!area) {
        area = Templates::make<SkillTargetingEffect>("Effect/TargetingEff/TargetingEffectObj_Boss",
                                                     object()->parent());
        area->init(skill.getData());
    }
    area->showFor(*monster_, skill, targetPos);
}

void Combatant::moveBody() {
    if (tweenData.wpsList.empty() || !character()) return;
    if (CurrentTweener_) CurrentTweener_->stop();
    const auto* const figure = character()->model->getInTree<Animation>();
    if (!figure) return;
    // A tween stopped halfway leaves the figure somewhere on its path, so it goes back to the
    // model's origin before the new one starts.
    figure->object()->setLocalPosition({});
    // The points are relative to the model, and a copy is shifted so that tweenData stays as it
    // is. With the model at (5, 0, 1), the point (0, 0, 2) becomes (5, 0, 3).
    std::vector<Vector3> points = tweenData.wpsList;
    for (Vector3& each : points) each += character()->model->position();
    CurrentTweener_ = Tween::follow(figure->object(), std::move(points), tweenData.pathType, true,
                                    tweenData.duration, {.ease = tweenData.easeType});
}

void Combatant::cancelSkill(const Skill& skill, bool terminated) {
    const Text& seq = skill.getData().seq;
    if (!character() || seq.empty()) return;
    character()->StopSequence(seq, false, terminated ? Stop::Immeidiate : Stop::Stop);
}

// --- Other things that it does ---

void Combatant::HoldFlag(bool holds) {
    Character* const body = character();
    if (!body) return;
    if (holds) {
        body->StartSequence("LobbyStand", 30);
    } else {
        body->StopSequence("LobbyStand", false, Stop::Immeidiate);
    }
}

ChatBalloon* Combatant::baloon() {
    if (baloon_ || !character()) return baloon_;
    // Made at first need. The callback holds a Ref and checks it, because it may be asked for a
    // position when the combatant is gone.
    baloon_ = ChatBalloon::create();
    if (baloon_) {
        UIFollowTarget::StartFollow(
            object(), [view = Ref(this)] { return view ? view->getAddPos() : Vector3(); }, *baloon_);
    }
    return baloon_;
}
void Combatant::SetChat(const std::string& txt) {
    if (!isDead_ && baloon()) baloon_->Show(txt);
}

void Combatant::showEmotion(const EmotionData& data) {
    Monster* const monster = monster_;
    if (!monster || !character()) return;
    // An emoticon is shown in the balloon alone: it changes neither the animation nor the walk.
    if (data.type == EmotionData::Type::Emoticon) {
        if (baloon()) baloon_->showEmoticon(data.path, data.timePerFrame, data.w, data.h);
        return;
    }
    // Whether the animation runs to its end or another takes its place, the state goes back to
    // Idle here.
    const auto ended = [self = Ref(this)](const char* logged) {
        MYLOG::Log("Combatant", logged);
        if (self) self->CurrentAnimState_ = AnimState::Idle;
    };
    // Stops the animation also where it repeats: on a mount nothing else would take its place.
    const auto completed = [self = Ref(this), ended, ani = std::string(data.ani)] {
        ended("OnCompleteEmotion");
        if (self && self->character()) self->character()->StopSequence(ani, false, Stop::Stop);
    };
    character()->StartSequence(
        data.ani, 30,
        {.showWeapon = false, .onComplete = completed, .onChange = [ended] { ended("OnChanged anim"); }});
    // The sequence may not have started. Then the unit does not count as showing an emotion, and
    // its walk is not stopped.
    if (character()->CurSequence() != data.ani) return;
    MYLOG::Log("Combatant", "showEmotion:" + data.ani.get());
    CurrentAnimState_ = AnimState::Emotion;
    SkillUseHandler* const orders = IBattleUI::instance ? IBattleUI::instance->skillUseHandler() : nullptr;
    if (isUser() && orders && monster->isMovingToTarget())
        orders->stopMove(*monster); // the server sees no wave
    monster->setMoveDelay(character()->getAniLength(data.ani));
}

// Whether units pose for the result now. Then they stay there, wherever the server revives them.
static bool poses(const WorldProxy& world) {
    const BattleSimulation& battle = world.simul();
    return battle.isGameOver && battle.param && battle.param->showVictorySeq();
}

void Combatant::onMonsterReviveStart() {
    if (poses(*worldProxy_)) return;
    // The body moves to where the unit is now and stays hidden until onMonsterReviveEnd, whose
    // call of revive shows it again.
    if (const Monster* const monster = monster_) {
        setPos(monster->getPos());
        setRot(monster->getRot());
    }
    SpawnEffect(EtcEffId::revivestart);
    showBody(false);
}
void Combatant::onMonsterReviveEnd() {
    if (!poses(*worldProxy_)) revive(true);
}

} // namespace game
