/*
 * Answers what a unit can do and keeps the answers current while mutable buffs come and go.
 * getAbility only reads ready values, so whoever alters a buff must also have the values worked
 * out. Adding runs apply and then follow, removing runs takeBack, which ends in follow, and follow
 * recalculates through calcAbility and calcBuffs. Between calls the counts in buffs_ add up to the
 * size of changes_. calcBuffs also copies its result into baseAbilitiesFinal_, which
 * getInitialAbility hands to the formulas, so base abilities have to be worked out first.
 */
#include "battle/abilities/MonsterAbilityContext.h"

#include <algorithm>

#include "battle/abilities/MonsterAbilityReviseHelper.h"
#include "battle/states/MonsterState.h"
#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "core/text/Format.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/AbilityDefinition.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "records/units/MonsterInfo.h"

namespace game {

using enum MonsterAbilityType;

namespace {

// The caller passes the lookup, so that current and initial power share one formula. The element
// scales the magical attack: with FireAttack 1.2 and MagicalAttack 500, fire gives 600.
template <class AbilityOf>
float attackPower(AttributeType attr, AbilityOf ability) {
    switch (attr) {
        case AttributeType::Fire:
            return ability(FireAttack) * ability(MagicalAttack);
        case AttributeType::Ice:
            return ability(IceAttack) * ability(MagicalAttack);
        case AttributeType::Lightning:
            return ability(LightningAttack) * ability(MagicalAttack);
        case AttributeType::Poison:
            return ability(PoisonAttack) * ability(MagicalAttack);
        case AttributeType::Physical:
            return ability(PhysicalAttack) * ability(PhysicalAttackAttr);
        default:
            return 0;
    }
}

} // namespace

// --- What the unit can do ---

float MonsterAbilityContext::getAbility(MonsterAbilityType type) const {
    if (type == None) return 0;
    const Ability& ability = abilities_.GetValue(type);
    return ability.limited(ability.value);
}

void MonsterAbilityContext::getAbility(MonsterAbilityType type, float& point, float& rate) const {
    point = rate = 0;
    if (type != None) abilities_.GetValue(type).getPointAndRate(point, rate);
}

// The revision is left out here, but the limit still holds: with dispValue 120, value 110 and
// limit 100, this and getAbility both give 100.
float MonsterAbilityContext::getAbilityDisp(MonsterAbilityType type) const {
    if (type == None) return 0;
    const Ability& ability = abilities_.GetValue(type);
    return ability.limited(ability.dispValue);
}

float MonsterAbilityContext::GetAbilityWithOriginValue(MonsterAbilityType type, float& originValue) const {
    originValue = type == None ? 0 : abilities_.GetValue(type).value;
    return getAbility(type);
}

float MonsterAbilityContext::getInitialAbility(MonsterAbilityType type) const {
    if (!info_) return 0;
    return Data::LoadedTable<AbilityCalcParameter>().calc(type, baseAbilities_, baseAbilitiesFinal_, *info_);
}

float MonsterAbilityContext::getAttackPower(AttributeType attr) const {
    return attackPower(attr, [this](MonsterAbilityType type) { return getAbility(type); });
}

float MonsterAbilityContext::getInitialAttackPower(AttributeType attr) const {
    return attackPower(attr, [this](MonsterAbilityType type) { return getInitialAbility(type); });
}

float MonsterAbilityContext::getAdaptedAttackPower() const {
    return std::max(getAbility(PhysicalAttack), getAbility(MagicalAttack));
}

int32_t MonsterAbilityContext::getMaxMp() const {
    return toInteger<int32_t>(getAbility(MaxMp));
}

// An exact 0 becomes 1, so that a caller can divide by the result.
float MonsterAbilityContext::getMaxHp() const {
    const float maxHp = getAbility(MaxHp);
    return maxHp == 0 ? 1 : maxHp;
}

// Walks the enum by number, so the tenacities must stay contiguous from Tenacity_Stun to
// Tenacity_Shock. Each one is limited before it is added.
float MonsterAbilityContext::getTenacitySum() const {
    float sum = 0;
    for (auto type = static_cast<int32_t>(Tenacity_Stun); type <= static_cast<int32_t>(Tenacity_Shock);
         ++type) {
        sum += getAbility(MonsterAbilityType{type});
    }
    return sum;
}

int32_t MonsterAbilityContext::getLevel() const {
    return info_ ? info_->level : level_;
}

const ChrData* MonsterAbilityContext::data() const {
    return info_ ? info_->data() : nullptr;
}

int32_t MonsterAbilityContext::getBattlePower() const {
    return info_ ? Data::LoadedTable<BattleParameter>().calcMonsterBattlePower(*info_, *this) : 0;
}

// --- Buffs that come and go ---

void MonsterAbilityContext::addMutableBuffDebuff(const IMutableBuffDebuff& buf) {
    // A buff without units gets no entry in buffs_, which is why its removal returns just as
    // quietly.
    if (buf.units().empty()) return;
    // apply only appends, so this index marks where the new changes begin. It stays right when the
    // vector reallocates, which an iterator would not.
    const std::size_t before = changes_.size();
    apply(buf);
    follow(std::span(changes_).subspan(before));
}

// All states are laid on before follow runs once, so the dependent values are not worked out again
// for each state.
void MonsterAbilityContext::addMutableBuffDebuff(std::span<const std::shared_ptr<MonsterState>> states) {
    const std::size_t before = changes_.size();
    for (const auto& state : states) {
        if (!state->units().empty()) apply(*state);
    }
    follow(std::span(changes_).subspan(before));
}

// Needs a description, because the race decides which abilities a unit of the buff reaches. What
// is recorded is the expanded result: two units that reach 3 and 1 abilities leave 4 changes and
// one Buff that counts 4.
void MonsterAbilityContext::apply(const IMutableBuffDebuff& buf) {
    const std::size_t before = changes_.size();
    for (const SkillBuffUnit& unit : buf.units()) {
        const IAbilityDefinition& definition = AbilityDefinition::GetDefinition(unit.abilityType);
        for (const MonsterAbilityType type : definition.GetAppliedAbilities(info_->raceType)) {
            abilities_.GetValue(type).addMutable(type, unit.amount.type, unit.amount.val);
            changes_.push_back({type, unit.amount});
        }
    }
    // The address is the identity of the buff, so the source has to keep it until it is taken
    // back.
    buffs_.push_back({&buf, static_cast<int32_t>(changes_.size() - before)});
}

void MonsterAbilityContext::removeMutableBuffDebuff(std::string_view debugStr, int32_t skillType,
                                                    const IMutableBuffDebuff& buf) {
    if (buf.units().empty()) return;
    // Finds the oldest entry of this source. One that was added twice has two entries and needs
    // two calls.
    const auto buff = std::ranges::find(buffs_, &buf, &Buff::source);
    if (buff != buffs_.end()) {
        takeBack(buff);
        return;
    }
    Logger::Error(format("$[doRemoveMutableBuffDebuff] invalid units {0} {1} {2}", info_ ? info_->Id : 0,
                         debugStr, skillType));
}

void MonsterAbilityContext::removeMutableBuffDebuffs(std::string_view debugStr, int32_t skillType,
                                                     std::span<const std::shared_ptr<MonsterState>> states) {
    for (const auto& state : states) removeMutableBuffDebuff(debugStr, skillType, *state);
}

bool MonsterAbilityContext::hasMutableBuffDebuff(const IMutableBuffDebuff& buf) const {
    return std::ranges::find(buffs_, &buf, &Buff::source) != buffs_.end();
}

// The place of a buff's changes follows from the counts before it: with counts 2, 3 and 1, the
// second buff owns the changes at 2, 3 and 4. Both vectors have to lose their part together, or
// later buffs would point at the wrong changes.
void MonsterAbilityContext::takeBack(std::vector<Buff>::iterator buff) {
    std::ptrdiff_t before = 0;
    for (auto other = buffs_.begin(); other != buff; ++other) before += other->changes;
    const auto first = changes_.begin() + before, last = first + buff->changes;
    // Copied before the erase, because the loop below and follow still need to know which
    // abilities were touched.
    removed_.assign(first, last);
    changes_.erase(first, last);
    buffs_.erase(buff);

    // What is left is added up again: subtracting would leave a rest of the rounding.
    for (const Change& gone : removed_) {
        // An ability that occurs twice in removed_ is simply summed up twice, with the same
        // result. The remaining changes are added in their old order, so the float sum is the one
        // that would stand if the buff had never come.
        Ability& ability = abilities_.GetValue(gone.ability);
        ability.mutableBuffPoint = 0;
        ability.mutableBuffRate = 0;
        for (const Change& change : changes_) {
            if (change.ability != gone.ability) continue;
            ability.addMutable(change.ability, change.amount.type, change.amount.val);
        }
    }
    follow(removed_);
}

// --- The values ---

// Works out what depends on these abilities, after their buffs have changed.
void MonsterAbilityContext::follow(std::span<const Change> changed) {
    MonsterAbilityType base = None;
    for (const Change& change : changed) {
        if (!MonsterAbilityTypeUtil::IsBaseAbility(change.ability) || change.ability == base) continue;
        if (base != None) return recalcAbilities(); // several of them change nearly everything
        base = change.ability;
    }
    // Mutable buffs do not touch staticValue, so calcBuffs is enough for the changed abilities. It
    // has to come first: calcAbility below reads the new base value from baseAbilitiesFinal_.
    for (const Change& change : changed) calcBuffs(change.ability);
    for (const MonsterAbilityType type : abilitiesFrom(base)) calcAbility(type);
}

void MonsterAbilityContext::recalcAbilities() {
    // In ascending order: the base abilities come before those that derive from them.
    for (const MonsterAbilityType type : MonsterAbilityTypeUtil::GetTypes()) calcAbility(type);
}

// init replaces staticValue, so a value given by setAbility is lost here.
void MonsterAbilityContext::calcAbility(MonsterAbilityType type) {
    abilities_.GetValue(type).init(getInitialAbility(type));
    calcBuffs(type);
}

void MonsterAbilityContext::calcBuffs(MonsterAbilityType type) {
    Ability& ability = abilities_.GetValue(type);
    ability.calc(MonsterAbilityReviseHelper::Get(type));
    // The value goes on without its limit, so formulas that use it see more than getAbility shows.
    baseAbilitiesFinal_.setValue(type, ability.value);
}

// Mutable buffs are laid on the new value at once, but abilities that derive from this one are not
// worked out again.
void MonsterAbilityContext::setAbility(MonsterAbilityType type, float value) {
    abilities_.GetValue(type).staticValue = value;
    calcBuffs(type);
}

// Dropping the description keeps a waiting context from holding it alive. Coming back only resets
// the flag, so Init has to follow before buffs can be added.
void MonsterAbilityContext::SetDisposed(bool disposed) {
    disposed_ = disposed;
    if (!disposed) return;
    info_ = nullptr;
    buffs_.clear();
    changes_.clear();
    // Clear belongs to the base class and leaves the limit as it is; applyAndCalcAll sets that
    // anew.
    for (Ability& ability : abilities_) ability.Clear();
}

} // namespace game
