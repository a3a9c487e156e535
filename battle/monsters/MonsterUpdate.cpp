/*
 * Moves a unit on by one frame. updateLifetime may end the frame early for a unit that leaves the
 * world; otherwise commands, skills, states, damage over time, actions and healing follow, and the
 * brain thinks last. Two measures of time run side by side: deltaTime is the plain frame time,
 * while step is scaled by timeScale_, so that slowed units act slower but still heal and lose
 * their states at the normal pace. The target methods share aggroScore_ with update, which lets it
 * fade.
 */
#include <algorithm>

#include "battle/commands/Cmd.h"
#include "battle/monsters/IAggro.h"
#include "battle/monsters/IBrain.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "core/log/PerfCounter.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/items/BuffItemSlotType.h"
#include "data/parameters/BattleParameter.h"
#include "data/states/Dot.h"

// What a unit does in a frame. The order counts: later steps see what earlier ones did.
namespace game {

namespace {

// Seconds of unscaled time that a unit may be dead on the server but not here, before
// updateLifetime lets it die here too.
constexpr float serverDeathDelay = 0.5f;

const BattleParameter& parameters() {
    return Data::LoadedTable<BattleParameter>();
}

} // namespace

void Monster::update(float deltaTime, int64_t now) {
    // The section stays in scope while the work runs. The result is passed through, which is how
    // the lifetime step hands back its bool.
    const auto measured = [this](std::string_view name, auto work) {
        const auto section = world.pf().Enter(name);
        return work();
    };
    measured("_aggro.Update", [&] {
        aggro().Update(*this, deltaTime);
        aggroScore_ = std::max(aggroScore_ - parameters().AggroScoreDecreaseSpeed * deltaTime, 0.0f);
    });
    if (!measured("dead", [&] { return updateLifetime(deltaTime); })) return;
    measured("cmds", [&] { updateCmds(deltaTime, now); });
    // Taken after the commands, so a scale that they change counts at once. A change later in the
    // frame counts from the next one. With a scale of 0.5, a frame of 0.04 gives a step of 0.02.
    const float step = timeScale_ * deltaTime;
    setActionDelay(actionDelay_ - step);
    setMoveDelay(moveDelay_ - step);
    measured("skillMgr.update", [&] { skillMgr->update(deltaTime, step); });
    measured("_stateManager.updateTime", [&] { stateManager->updateTime(deltaTime); });
    measured("updateDots", [&] { updateDots(step); });
    updateCombo(step);
    measured("updateActions", [&] { updateActions(step); });
    measured("cooltimes", [&] { updateCooltimes(); });
    measured("regen", [&] { regenerate(deltaTime); });
    if (brain_) measured("brain", [&] { brain_->think(step); });
}

// False for a unit that leaves the world.
bool Monster::updateLifetime(float deltaTime) {
    // Only a value above 0 runs down, so a unit that starts with 0 has no time limit. Reviving
    // halts the countdown.
    if (spawnKeepDuration_ > 0 && !isReviving()) {
        spawnKeepDuration_ -= deltaTime;
        if (spawnKeepDuration_ <= 0) {
            shouldDespawn_ = true;
            return false;
        }
    }
    if (isServerDead && !didDead_) { // perhaps the server has taken its HP already
        serverDeadElapsed_ += deltaTime;
        if (serverDeadElapsed_ >= serverDeathDelay) {
            DamageInfo death(AttributeType::None, 1, false, false);
            death.targetIsDead = true;
            dead(death, nullptr);
        }
    }
    return !shouldDespawn();
}

void Monster::updateCmds(float deltaTime, int64_t now) {
    // A dead unit loses its waiting commands unapplied, even those that are due in this frame.
    if (IsDead() || isServerDead) cmds_.clear();
    const int64_t ticks = GameTime::secToTicks(deltaTime);
    // The index moves on only past a command that stays, since erasing one shifts the next into
    // its place. With 100 ticks left and 40 a frame, a command is applied in the third frame.
    for (std::size_t i = 0; i < cmds_.size();) {
        cmds_[i]->remainTick -= ticks;
        if (cmds_[i]->remainTick > 0) {
            ++i;
            continue;
        }
        // It leaves the queue first: one that throws does not come back.
        const std::shared_ptr<Cmd> cmd = std::move(cmds_[i]);
        cmds_.erase(cmds_.begin() + static_cast<std::ptrdiff_t>(i));
        cmd->apply(now, world);
    }
}

void Monster::updateDots(float step) {
    bool ended = false;
    for (std::size_t i = 0; i < dots_.size(); ++i) {
        // This copy keeps the dot alive even if its damage empties the list.
        const std::shared_ptr<Dot> dot = dots_[i];
        if (!dot) continue;
        dot->elapsed += step;
        if (dot->elapsed < dot->interval) continue;
        DoDotDamage(*dot, 1);
        if (i >= dots_.size()) return; // it was the death of the unit
        // The slot is compared again because the damage may have changed the list. Ended dots are
        // only set to null here, so the indexes hold until the loop is over.
        if (dot->count >= 1 || dots_[i] != dot) continue;
        dots_[i] = nullptr;
        ended = true;
    }
    if (!ended) return;
    std::erase(dots_, nullptr);
    events().fireDotChanged(*this);
}

void Monster::updateCombo(float step) {
    if (skipComboTimeCheck_) return;
    // The frame that uses up the time only subtracts; the number falls to 0 in the next one.
    if (comboRemainTicks_ <= 0) {
        comboNum_ = 0;
    } else {
        comboRemainTicks_ -= GameTime::secToTicks(step);
    }
}

void Monster::updateCooltimes() {
    if (cooltimes_.empty()) return;
    // The end ticks are points on the clock, so the unit's time scale does not affect them.
    const int64_t now = TimeUtil::NowTicks();
    std::erase_if(cooltimes_, [now](const Cooltime& cooltime) { return cooltime.endTick <= now; });
}

void Monster::regenerate(float deltaTime) {
    if (IsDead() || (!isPlayer() && !world.fieldData.isMonsterHealEnabled())) return;
    const auto amountOf = [&](MonsterAbilityType ability, float max) {
        float point = 0, rate = 0;
        abilities.getAbility(ability, point, rate);
        // With 5 points, a rate of 0.01, a maximum of 1000 and a frame of 0.1, this is (5 + 10) *
        // 0.1 = 1.5. A negative sum becomes 0, so healing cannot take anything away.
        return std::max((point + max * rate) * deltaTime, 0.0f);
    };
    // Without the potion's state nothing is drawn. That holds for the MP of every unit, but for HP
    // only with players.
    const auto drawn = [&](int32_t potion, float amount) {
        MonsterState* const state = stateManager->getItemSkillState(potion);
        return state ? state->checkRemainValue(amount) : 0;
    };
    if (curMp_ < maxMp_) {
        const float amount = drawn(BuffItemSlotType::MpPotion, amountOf(MonsterAbilityType::MpHeal, maxMp_));
        curMp_ = std::min(curMp_ + amount, maxMp_);
    }
    if (curHp_ < maxHp_) {
        float amount = amountOf(MonsterAbilityType::HpHeal, maxHp_);
        if (isPlayer()) amount = drawn(BuffItemSlotType::HpPotion, amount);
        curHp_ = std::min(curHp_ + amount, maxHp_);
    }
}

void Monster::updateTimeScale() {
    // Starts from 1 each time, so repeated calls do not pile up. Both rates multiply if both
    // states are there.
    timeScale_ = 1;
    if (checkState(MonsterStateType::Slow)) timeScale_ *= parameters().slowStateRate;
    if (checkState(MonsterStateType::Berserker)) timeScale_ *= parameters().berserkerStateRate;
}

// --- How much others attack it ---

bool Monster::canBeSetTarget() const {
    return !world.fieldData.isField() || aggroScore_ <= parameters().AggroScoreLimitToSetTarget;
}

void Monster::onSetTarget() {
    aggroScore_ = std::min(aggroScore_ + parameters().AggroScorePerSetTarget, parameters().AggroScoreMax);
}

void Monster::onReleaseTarget() {
    // The score has also faded since the target was set, so taking off the full amount could lead
    // below 0.
    aggroScore_ = std::max(aggroScore_ - parameters().AggroScorePerSetTarget, 0.0f);
}

} // namespace game
