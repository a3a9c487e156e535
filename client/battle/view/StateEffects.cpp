/*
 * Keeps the numbers of running effects and compares them with what the unit carries now, starting
 * what is lacking and ending what has lost its cause. The shield update consults the list that
 * addState and removeLostStates keep, so it should run after them, or it judges by old states.
 */
#include "client/battle/view/StateEffects.h"

#include <algorithm>

#include "battle/states/MonsterState.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/view/Combatant.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateType.h"
#include "data/states/ShieldType.h"

namespace game {

bool StateEffects::StateEff::isOf(const MonsterState& state) const {
    return id == state.id && type == state.getType();
}
bool StateEffects::hasStateEff(const MonsterState& state) const {
    return std::ranges::any_of(stateEffects_, [&](const StateEff& each) { return each.isOf(state); });
}

void StateEffects::addState(const MonsterState& state) {
    if (hasStateEff(state)) return;
    const bool isFlagHolder = state.getType() == MonsterStateType::FlagHolder;
    int32_t eff = view_.SpawnEffect(state.effStateId(), isFlagHolder);
    if (eff < 0) eff = view_.SpawnEffect(EffectId::createState(state.getType()), isFlagHolder);
    // With no effect of either kind the state is not stored. It is then tried again at the next
    // addState, and a shield among such states gets the look of its type.
    if (eff >= 0) stateEffects_.push_back({state.id, state.getType(), eff});
}

void StateEffects::removeLostStates() {
    const Monster* const monster = view_.monster();
    // The test also ends the effect of each entry it drops. Without a unit it drops them all.
    std::erase_if(stateEffects_, [&](const StateEff& each) {
        const auto isIt = [&](const auto& state) { return each.isOf(*state); };
        if (monster && std::ranges::any_of(monster->getAllState(), isIt)) return false;
        view_.destroyEffect(each.eff, false);
        return true;
    });
}

void StateEffects::updateShieldEffects() {
    for (const ShieldType type : {ShieldType::All, ShieldType::Magic, ShieldType::Physical}) {
        updateShieldEffect(type);
    }
}
void StateEffects::updateShieldEffect(ShieldType type) {
    const Monster* const monster = view_.monster();
    const MonsterState* const state = monster ? monster->hasShield(type) : nullptr;
    // Nothing is to be shown for the type if there is no such shield or its state has an effect of
    // its own.
    const bool covered = !state || hasStateEff(*state);
    const auto shown = shieldEffects_.find(type);
    if (covered && shown != shieldEffects_.end()) {
        view_.destroyEffect(shown->second, false);
        shieldEffects_.erase(shown);
    } else if (!covered && shown == shieldEffects_.end()) {
        const int32_t eff = view_.SpawnEffect(EffectId::createShield(type));
        if (eff >= 0) shieldEffects_[type] = eff;
    }
}

void StateEffects::onDotChanged() {
    // Effects still wanted are moved over rather than restarted. If A and B were shown and the
    // unit now has B, C and B, then B is kept, C starts, the second B is skipped, and A, left in
    // old, ends.
    auto old = std::exchange(dotEffs_, {});
    const Monster* const monster = view_.monster();
    if (monster) {
        for (const auto& dot : monster->getDots()) {
            if (!dot) continue;
            EffectId wanted(dot->effectPath, Text("dot"));
            if (!EffectTable::findEffectData(wanted)) wanted = EffectId::createDot(dot->attr);
            if (dotEffs_.contains(wanted)) continue;
            const auto shown = old.extract(wanted);
            const int32_t eff = shown ? shown.mapped() : view_.SpawnEffect(wanted);
            if (eff >= 0) dotEffs_[wanted] = eff;
        }
    }
    for (const auto& [effId, eff] : old) view_.destroyEffect(eff, false);
}

// Drops the numbers only and ends no effect.
void StateEffects::forget() {
    stateEffects_.clear();
    shieldEffects_.clear();
    dotEffs_.clear();
}

} // namespace game
