/*
 * Keeps a unit's list of states in step with its abilities and with the cached list of their
 * types. A removal takes three steps: matching picks the states, takeOut erases them together with
 * their buffs, and tellEnd rebuilds the types and informs the unit once for the whole group. An
 * addition lets the buffs count first and then begins the state, and replace weaves both paths
 * together. Code that changes states_ must be followed by refreshStateTypes, since checkState
 * looks only at the cached types.
 */
#include "battle/states/StateManager.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/PotionAbsoluteValue.h"
#include "battle/world/BattleWorld.h"
#include "data/items/BuffItemSlotType.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/skills/SkillData.h"
#include "data/states/AbnormalStateInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

bool isPotion(const MonsterState& state) {
    const int32_t kind = state.itemSkillBuffType();
    return kind == BuffItemSlotType::HpPotion || kind == BuffItemSlotType::MpPotion;
}

// Whether the state ends by itself: a unit keeps some through its death, and always has others.
bool isPassing(const MonsterState& state) {
    return !state.isPermanent() && !state.isStatic();
}

// A RATE of 0.25 with a max of 1000 gives 250, and one of 1.5 is held at 1000. POINT amounts are
// taken as they are, without that cap, and other types heal nothing.
float healedBy(const SkillBuffUnit& unit, float max) {
    switch (unit.amount.type) {
        case Amount::Type::RATE:
            return std::min(unit.amount.val * max, max);
        case Amount::Type::POINT:
            return unit.amount.val;
        default:
            return 0;
    }
}

} // namespace

// --- Look ---

bool StateManager::checkState(MonsterStateType type) const {
    return std::ranges::find(stateTypes_, type) != stateTypes_.end();
}

// Gives the first match in the order of adding. The list keeps ownership, so the pointer must not
// be held past the removal of the state.
template <class Match>
MonsterState* StateManager::find(Match match) const {
    const auto found = std::ranges::find_if(states_, [&](const auto& state) { return match(*state); });
    return found == states_.end() ? nullptr : found->get();
}

MonsterState* StateManager::getState(MonsterStateType type) const {
    return find([&](const MonsterState& state) { return state.getType() == type; });
}

MonsterState* StateManager::getItemSkillState(int32_t buffType) const {
    return find([&](const MonsterState& state) { return state.itemSkillBuffType() == buffType; });
}

MonsterState* StateManager::getItemSkillStateByItemSkillId(int32_t itemSkillId) const {
    return find([&](const MonsterState& state) { return state.itemSkillId() == itemSkillId; });
}

void StateManager::foreachState(const std::function<void(MonsterState& state)>& action) const {
    // Walks over a copy, so the action may add or remove states. One that is removed on the way
    // stays alive and is still visited.
    for (const auto& state : States(states_)) action(*state);
}

void StateManager::hasState(uint8_t& buff, uint8_t& debuff, bool& flagHolder) const {
    buff = debuff = 0;
    flagHolder = checkState(MonsterStateType::FlagHolder);
    for (const auto& state : states_) {
        if (state->getType() == MonsterStateType::FlagHolder) continue;
        if (state->isGood()) ++buff;
        // The two counts are independent: a state that is neither good nor abnormal raises neither
        // of them.
        if (state->isAbnormal()) ++debuff;
    }
}

bool StateManager::hasBadState() const {
    return find([](const MonsterState& state) { return !state.isGood() && isPassing(state); }) != nullptr;
}

// --- Add ---

bool StateManager::canAddState(MonsterStateType type) const {
    return type == MonsterStateType::None || isIgnoreCheck(type) || !checkState(type);
}

bool StateManager::addSkillState(const AbnormalStateInfo& info) {
    const auto state = std::make_shared<MonsterState>();
    auto shield = info.shield ? std::make_shared<MonsterShield>(*info.shield) : nullptr; // others read it on
    state->init(info.uid, info.skillData, info.skillOperation, info.keepTime, std::move(shield), info.caster);
    replace(
        [&](const MonsterState& old) {
            // Without skill data there is nothing to compare, so no old state has to go.
            return info.skillData && old.isSkillOf(info.skillData->raceType, info.skillData->skillType);
        },
        state);
    return true;
}

uint64_t StateManager::addItemSkillState(uint64_t uid, const ItemSkillData& data, float keepTime) {
    // At most one state gives way, the first of this buff type. The pointer serves only for
    // comparing addresses while the list still holds that state.
    const MonsterState* const replaced = getItemSkillState(data.buffType);
    const auto state = std::make_shared<MonsterState>();
    state->init(uid, &data, keepTime);
    replace([&](const MonsterState& old) { return &old == replaced; }, state);
    return uid;
}

bool StateManager::addLegacyState(uint64_t uid, MonsterStateType type, bool isGood,
                                  const List<SkillBuffUnit>& units, float keepTime,
                                  std::shared_ptr<MonsterShield> shield) {
    const auto state = std::make_shared<MonsterState>();
    state->init(uid, type, isGood, units, keepTime, std::move(shield));
    add(state);
    return true;
}

void StateManager::add(const std::shared_ptr<MonsterState>& state) {
    body_.abilities.addMutableBuffDebuff(*state);
    begin(state);
}

// The potion's amount and the types are ready before the unit hears of the state, so that
// onStateAdded finds both up to date.
void StateManager::begin(const std::shared_ptr<MonsterState>& state) {
    states_.push_back(state);
    startPotion(*state);
    refreshStateTypes();
    body_.onStateAdded(*state);
}

// What the new state gives counts before the unit hears that the old one is gone. Else it would lose health
// between the two, or its life.
template <class Match>
void StateManager::replace(Match match, const std::shared_ptr<MonsterState>& state) {
    const bool lived = !body_.IsDead();
    const States ended = takeOut(matching(match));
    body_.abilities.addMutableBuffDebuff(*state);
    tellEnd(ended);
    // The end of the old states can cost the unit its life. The new state is not in states_ yet,
    // so no removal could reach its buffs, and they are withdrawn here by hand. A unit that was
    // already dead before gets the state as usual.
    if (lived && body_.IsDead()) {
        body_.abilities.removeMutableBuffDebuff("MonsterState.replace", state->itemSkillId(), *state);
        body_.refreshParameter();
    } else {
        begin(state);
    }
}

// --- Remove ---

template <class Match>
StateManager::States StateManager::matching(Match match) const {
    States found;
    for (const auto& state : states_) {
        if (match(*state)) found.push_back(state);
    }
    return found;
}

template <class Match>
void StateManager::removeIf(Match match) {
    tellEnd(takeOut(matching(match)));
}

// A state leaves the list before its buffs go and its potion pays out, so a removal nested in
// those calls cannot end it a second time.
StateManager::States StateManager::takeOut(States ended) {
    std::erase_if(ended, [&](const auto& state) {
        if (std::erase(states_, state) == 0) return true; // another removal was faster
        body_.abilities.removeMutableBuffDebuff("MonsterState.onEnd", state->itemSkillId(), *state);
        endPotion(*state);
        return false;
    });
    return ended;
}

// The types are rebuilt first, so checkState no longer counts the ended states when the unit
// reacts.
void StateManager::tellEnd(const States& ended) {
    if (ended.empty()) return;
    refreshStateTypes();
    body_.onStateRemoved(ended);
}

void StateManager::removeState(MonsterStateType type) {
    removeIf([&](const MonsterState& state) { return state.getType() == type; });
}

// A skill's state of the same type stays.
void StateManager::removeLegacyStates(MonsterStateType type) {
    removeIf([&](const MonsterState& state) {
        return state.sourceType() == StateSourceType::Legacy && state.getType() == type;
    });
}

void StateManager::removeStates(const RaceType& raceType, int32_t skillType) {
    removeIf([&](const MonsterState& state) { return state.isSkillOf(raceType, skillType); });
}

void StateManager::removeStates(std::span<const uint64_t> stateUids) {
    removeIf(
        [&](const MonsterState& state) { return std::ranges::find(stateUids, state.id) != stateUids.end(); });
}

void StateManager::removeStateByCaster(uint64_t casterUid) {
    removeIf([&](const MonsterState& state) {
        return state.sourceType() == StateSourceType::Skill && state.caster() == casterUid;
    });
}

// Ends everything that is not permanent, good states included, whatever the reason. The reason
// only decides about the permanent ones.
void StateManager::removeAllAbnormalState(RemoveStateReason reason) {
    removeIf(
        [&](const MonsterState& state) { return !state.isPermanent() || state.CheckToBeRemoved(reason); });
}

void StateManager::removeGoodBufs() {
    removeIf([](const MonsterState& state) { return state.isGood() && isPassing(state); });
}

void StateManager::removeBadBufs() {
    removeIf([](const MonsterState& state) { return !state.isGood() && isPassing(state); });
}

void StateManager::removeAllShields() {
    removeIf([](const MonsterState& state) { return state.shield != nullptr; });
}

void StateManager::removeAbnormal(float reduceRate) {
    removeIf([&](MonsterState& state) {
        if (!state.isAbnormal()) return false;
        // The cut is a part of the whole time, not of what is left. With a totalTime of 10 and a
        // rate of 0.5, a state with 8 seconds left goes on with 3, and one with 4 ends.
        state.keepTime -= state.totalTime * reduceRate;
        return state.keepTime <= 0;
    });
}

// Covers whatever is not good, abnormal or not, but passes over states whose keepTime is already
// negative.
void StateManager::reduceDebuffTime(float reduceRate) {
    removeIf([&](MonsterState& state) {
        if (state.isGood() || state.keepTime < 0) return false;
        state.keepTime -= state.totalTime * reduceRate;
        return state.keepTime <= 0;
    });
}

// --- Potions ---

// A potion gives what its buffs say, and not more: regeneration takes it from there.
void StateManager::startPotion(MonsterState& state) {
    if (!isPotion(state) || state.units().empty()) return;
    state.potionAbsolute = std::make_shared<PotionAbsoluteValue>();
    // Rates count against the unit's maximum and add up with fixed points: with 2000 max HP, a
    // rate of 0.25 and 50 points leave 550 to give.
    for (const SkillBuffUnit& unit : state.units()) {
        if (unit.abilityType == MonsterAbilityType::HpHeal) {
            state.potionAbsolute->checkRemain += healedBy(unit, body_.getMaxHp());
        } else if (unit.abilityType == MonsterAbilityType::MpHeal) {
            state.potionAbsolute->checkRemain += healedBy(unit, body_.getMaxMp());
        }
    }
}

// What is left comes at once, but not to the dead.
void StateManager::endPotion(const MonsterState& state) {
    if (!isPotion(state) || !state.potionAbsolute || state.potionAbsolute->checkRemain <= 0) return;
    if (state.itemSkillBuffType() == BuffItemSlotType::HpPotion) {
        body_.increaseHp(state.potionAbsolute->checkRemain);
    } else {
        body_.increaseMp(state.potionAbsolute->checkRemain);
    }
}

// --- Run ---

void StateManager::updateTime(float deltaTime) {
    // The state's own updateTime has to stand first in the condition, because time must also run
    // in a client, where nothing is removed.
    removeIf([&](MonsterState& state) { return !state.updateTime(deltaTime) && body_.world.isServer; });
}

void StateManager::updateEvent(MonsterStateEventType eventType, Monster* invoker) {
    States ended;
    // An index and a fresh size each round, since a list that changes in the loop would invalidate
    // iterators. States that are over are only gathered here, and takeOut later drops those that a
    // nested removal already took.
    for (std::size_t i = 0; i < states_.size(); ++i) {
        const std::shared_ptr<MonsterState> state = states_[i]; // its answer to an attack may change the list
        if (!state->updateEvent(eventType, invoker)) ended.push_back(state);
    }
    tellEnd(takeOut(std::move(ended)));
}

void StateManager::refreshStateTypes() {
    stateTypes_.clear();
    for (const auto& state : states_) {
        const MonsterStateType type = state->getType();
        // checkState searches the list that is being built, which keeps each type in it once. None
        // is left out, so checkState never finds it.
        if (type != MonsterStateType::None && !checkState(type)) stateTypes_.push_back(type);
    }
}

void StateManager::sync(ISynchronizer& s) {
    // Before the list is replaced, the old states must take back their buffs, or these would stay
    // with no state to remove them. This way neither pays out potions nor tells the unit.
    if (s.reading()) {
        for (const auto& state : states_) {
            // The abilities may have been rebuilt before, without what this state adds.
            if (body_.abilities.hasMutableBuffDebuff(*state))
                body_.abilities.removeMutableBuffDebuff("MonsterState.sync", state->itemSkillId(), *state);
        }
        states_.clear();
    }
    s.sync("m_states", states_);
    if (!s.reading()) return;
    // Entries that were read as null must go before the steps below, which look into each state.
    std::erase(states_, nullptr);
    body_.abilities.addMutableBuffDebuff(states_);
    refreshStateTypes();
}

} // namespace game
