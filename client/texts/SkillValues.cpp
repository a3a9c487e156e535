/*
 * Ties the names that descriptions write in braces to functions that read the matching numbers
 * from a skill. A table entry holds how to print its value and a reader, which for plain values is
 * built from a path of steps: follow walks it from the SkillData through members, functions and
 * list places until it stands at a number. Values that depend on the owner's level or attack power
 * have readers of their own. A part that is missing on the way ends the read with an exception, so
 * the caller of read must be ready to catch one. The table is built once, and SkillValue::find
 * hands out pointers into it.
 */
#include "client/texts/SkillValues.h"

#include <unordered_map>

#include "battle/abilities/MonsterAbilityContext.h"
#include "core/generic/Exception.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileTable.h"

namespace game {

namespace {

using Number = SkillValue::Number;

// --- The way to a value: members, functions that give a part, and places in lists ---

template <class T>
const T& needPart(const T& value) {
    // The case for a part that is held directly and so cannot be missing. With it, follow can pass
    // the result of a step through needPart without asking how the part is stored; the two
    // overloads below are more specialized and win for pointers and Maybe.
    return value;
}
template <class T>
const T& needPart(const std::shared_ptr<T>& part) {
    // A null pointer means that this skill has no such part, for example no oper1. It has to be
    // caught before the dereference, and the exception is what SkillValue::read promises for this
    // case.
    if (!part) throw InvalidOperationException("The skill has no such part.");
    return *part;
}
template <class T>
const T& needPart(const Maybe<T>& part) {
    // Must come before get(): an absent part ends the read in the same way as a null pointer.
    if (part.absent()) throw InvalidOperationException("The skill has no such part.");
    return part.get();
}

// The overloads for Amount, whole numbers and float take no more steps, so they end the walk. A
// path must lead to one of these types, or the table does not compile.
float follow(const Amount& amount) {
    return amount.val;
}
float follow(std::integral auto number) {
    // Counts become floats here because Number has one type for all values. Floats hold whole
    // numbers exactly up to 16,777,216.
    return static_cast<float>(number);
}
float follow(float number) {
    return number;
}
// Declared ahead because the list overload calls follow for the remaining steps of an element, and
// the next of these may be a member again.
template <class Part, class Step, class... Steps>
float follow(const Part& part, Step step, Steps... steps);
// Chosen when the path stands at a vector and the next step is an int. In `units, 1, amount` this
// takes the second unit and goes on with `amount` from there.
template <class Element, class... Steps>
float follow(const std::vector<Element>& list, int place, Steps... steps) {
    // A skill may have fewer elements than its description names: with one unit in the list, place
    // 1 throws, since 1 >= 1. Places must not be negative; the table uses 0 and 1.
    if (place >= std::ssize(list)) throw ArgumentException("The list is too short.");
    return follow(needPart(list[place]), steps...);
}
template <class Part, class Step, class... Steps>
float follow(const Part& part, Step step, Steps... steps) {
    // std::invoke treats a pointer to a member and a function alike, so `projectile` can stand in
    // a path just as `oper0` does. For `oper0, state, keepTime` this runs three times: from skill
    // to operation, from there to the state, and then to its time, where an overload without steps
    // ends the walk.
    return follow(needPart(std::invoke(step, part)), steps...);
}

// Makes the entry for a value that the skill alone decides; the owner is ignored and the attribute
// stays NoDamage. The steps are captured by value because the reader stays in the table long after
// this call has returned.
template <class... Steps>
SkillValue number(int places, Steps... steps) {
    return {places, false, [=](const SkillData& skill, const MonsterAbilityContext&) {
                return Number{follow(skill, steps...)};
            }};
}
template <class... Steps>
SkillValue percent(int places, Steps... steps) {
    // Reads exactly as number does and only sets the flag. The value is not multiplied here: a
    // rate of 0.25 is still 0.25 when read returns it, and whoever prints it has to turn it into
    // percents.
    SkillValue value = number(places, steps...);
    value.percent = true;
    return value;
}

// --- Its steps ---

constexpr auto triggerInfo = &SkillData::triggerSubInfo;
// These constants are the steps from which the table puts its paths together. Each fits only after
// a step that yields the class it belongs to, so `state` can follow `oper0` but cannot begin a
// path.
constexpr auto oper0 = &SkillData::oper0, oper1 = &SkillData::oper1, operSelf = &SkillData::operSelf;
constexpr auto dot = &SkillOperation::dotOp;
constexpr auto state = &SkillOperation::abnormalStateOp;
constexpr auto warp = &SkillOperation::warpOp;
constexpr auto special = &SkillOperation::specialOp;
constexpr auto summon = &SkillOperation::summonOp;
constexpr auto operUnits = &SkillOperation::operBuffUnits;
constexpr auto heal = &SkillOperation::healOp;
constexpr auto dotDuration = &SkillDotOpData::duration;
constexpr auto dotCount = &SkillDotOpData::count;
constexpr auto chance = &SkillAbnormalStateOpData::successChance;
constexpr auto keepTime = &SkillAbnormalStateOpData::keepTime;
constexpr auto shield = &SkillAbnormalStateOpData::shieldAmount;
constexpr auto backDuration = &SkillAbnormalStateOpData::onBeAttackedStateDuration;
// This member is a list, so the step after it has to be a place, as in `units, 0, amount`. The
// same holds for triggerInfo, operUnits and args.
constexpr auto units = &SkillAbnormalStateOpData::units;
constexpr auto amount = &SkillBuffUnit::amount;
constexpr auto healAmount = &SkillHealOpData::amount;
constexpr auto args = &SkillSpecialOpData::args;

// The projectile of the skill's level, or for a skill without levels that of the table.
const ProjectileData& projectile(const SkillData& skill) {
    // Throws for a skill that fires nothing, so all "{proj...}" names fail in the same way for it.
    const SkillProjectileFireData& fire = needPart(skill.projectile);
    if (fire.projectileData) return *fire.projectileData;
    // Reached only when the fire data carries no projectile of its own. A table that is not there
    // and a name without a row both leave `row` null and end in the same exception as any missing
    // part.
    const auto* const table = Data::GetTable<ProjectileTable>();
    const ProjectileData* const row = table ? table->Get(fire.projectileName.get()) : nullptr;
    if (!row) throw InvalidOperationException("The skill has no such part.");
    return *row;
}
// This step and the ones below it start from ProjectileData, so they have to come after
// `projectile` in a path.
constexpr auto arrowRain = &ProjectileData::ext_ArrowRain;
constexpr auto pierce = &ProjectileData::ext_Pierce;
constexpr auto missiles = &ProjectileData::ext_MultiMissile;
constexpr auto dotArea = &ProjectileData::ext_Dot;
constexpr auto chain = &ProjectileData::ext_Chain;
constexpr auto mine = &ProjectileData::ext_Mine;
constexpr auto dotSquare = &ProjectileData::ext_DotSquare;

// --- What also depends on the owner ---

using Operation = std::shared_ptr<SkillOperation> SkillData::*;

// Gives the damage itself and not the rate: with an attack power of 200 for the hit's attribute
// and a rate of 1.5 the text shows 300. The attribute goes along in the Number, for the icon.
SkillValue damage(Operation operation) {
    return {0, false, [=](const SkillData& skill, const MonsterAbilityContext& owner) {
                const SkillDamageOpData& hit = needPart(needPart(skill.*operation).damageOp);
                return Number{owner.getAttackPower(hit.attrType) * hit.dmgRate, hit.attrType};
            }};
}
// The same for damage over time, with one decimal: a power of 80 and a rate of 0.12 give 9.6.
// Neither count nor duration is multiplied in, as they have names of their own.
SkillValue damageOverTime(Operation operation) {
    return {1, false, [=](const SkillData& skill, const MonsterAbilityContext& owner) {
                const SkillDotOpData& hits = needPart(needPart(skill.*operation).dotOp);
                return Number{owner.getAttackPower(hits.attrType) * hits.dmgRate.val, hits.attrType};
            }};
}
// The summon works out its level from the owner's, so the same skill can read differently for two
// owners.
Number summonLevel(const SkillData& skill, const MonsterAbilityContext& owner) {
    return {static_cast<float>(needPart(needPart(skill.oper0).summonOp).getSummonLevel(owner.getLevel()))};
}
// Starts from the adapted attack power, which belongs to no single attribute here. The Number
// therefore keeps NoDamage and gets no icon.
Number summonAttack(const SkillData& skill, const MonsterAbilityContext& owner) {
    return {needPart(needPart(skill.oper0).summonOp).attackBuf.calc(owner.getAdaptedAttackPower())};
}
// Counts the timings of the first operation. An empty list reads as 0, while a skill without oper0
// throws.
Number timings(const SkillData& skill, const MonsterAbilityContext&) {
    return {static_cast<float>(needPart(skill.oper0).timings.size())};
}

const std::unordered_map<std::string_view, SkillValue>& all() {
    // Built at the first call and not changed afterwards, so pointers to its values stay valid.
    // The keys are views of literals, which live as long as the program. Names that differ only in
    // "%" may lead to the same member: "shieldAmount}" and "shieldAmount%}" both read `shield`,
    // once as a number and once as a percentage.
    static const std::unordered_map<std::string_view, SkillValue> values = {
        {"{maxDist}", number(1, &SkillData::maxDist)},
        {"{applyAreaWidth}", number(1, &SkillData::applyAreaWidth)},
        {"{applyAreaHeight}", number(1, &SkillData::applyAreaHeight)},
        {"{maxNumTargets}", number(0, &SkillData::maxNumTargets)},
        {"{skillData.triggerSubInfo[0]}", number(0, triggerInfo, 0)},
        {"{skillData.triggerSubInfo[1]}", number(0, triggerInfo, 1)},
        {"{skillData.triggerSubInfo[0]%}", percent(0, triggerInfo, 0)},
        {"{skillData.triggerSubInfo[1]%}", percent(0, triggerInfo, 1)},
        {"{oper0.timings.Count}", {0, false, timings}},

        {"{oper0.damageOp.dmgRate}", damage(oper0)},
        {"{oper1.damageOp.dmgRate}", damage(oper1)},
        {"{oper0.damageOp.bloodsuckingRate%}",
         percent(0, oper0, &SkillOperation::damageOp, &SkillDamageOpData::bloodsuckingRate)},
        {"{oper0.dotOp.dmgRate}", damageOverTime(oper0)},
        {"{oper1.dotOp.dmgRate}", damageOverTime(oper1)},
        {"{oper0.dotOp.duration}", number(1, oper0, dot, dotDuration)},
        {"{oper1.dotOp.duration}", number(1, oper1, dot, dotDuration)},
        {"{oper0.dotOp.count}", number(0, oper0, dot, dotCount)},
        {"{oper1.dotOp.count}", number(0, oper1, dot, dotCount)},

        {"{oper0.abnormalStateOp.successChance}", percent(2, oper0, state, chance)},
        {"{operSelf.abnormalStateOp.successChance}", percent(2, operSelf, state, chance)},
        {"{oper0.abnormalStateOp.keepTime}", number(1, oper0, state, keepTime)},
        {"{oper1.abnormalStateOp.keepTime}", number(1, oper1, state, keepTime)},
        {"{oper0.abnormalStateOp.shieldAmount}", number(0, oper0, state, shield)},
        {"{oper1.abnormalStateOp.shieldAmount}", number(0, oper1, state, shield)},
        {"{oper0.abnormalStateOp.shieldAmount%}", percent(0, oper0, state, shield)},
        {"{oper1.abnormalStateOp.shieldAmount%}", percent(0, oper1, state, shield)},
        {"{oper0.abnormalStateOp.shieldRate%}", percent(0, oper0, state, shield)},
        {"{oper1.abnormalStateOp.shieldRate%}", percent(0, oper1, state, shield)},
        {"{oper0.abnormalStateOp_onBeAttackedStateDuration}", number(1, oper0, state, backDuration)},
        {"{oper1.abnormalStateOp_onBeAttackedStateDuration}", number(0, oper1, state, backDuration)},
        {"{oper0.abnormalStateOp.units[0].amount}", number(1, oper0, state, units, 0, amount)},
        {"{oper0.abnormalStateOp.units[1].amount}", number(1, oper0, state, units, 1, amount)},
        {"{oper1.abnormalStateOp.units[0].amount}", number(1, oper1, state, units, 0, amount)},
        {"{oper1.abnormalStateOp.units[1].amount}", number(1, oper1, state, units, 1, amount)},
        {"{oper0.abnormalStateOp.units[0].amount%}", percent(2, oper0, state, units, 0, amount)},
        {"{oper0.abnormalStateOp.units[1].amount%}", percent(2, oper0, state, units, 1, amount)},
        {"{oper1.abnormalStateOp.units[0].amount%}", percent(2, oper1, state, units, 0, amount)},
        {"{oper1.abnormalStateOp.units[1].amount%}", percent(2, oper1, state, units, 1, amount)},
        {"{operSelf.abnormalStateOp.units[0].amount%}", percent(2, operSelf, state, units, 0, amount)},

        {"{oper0.operBuffUnits[0].amount}", number(1, oper0, operUnits, 0, amount)},
        {"{oper1.operBuffUnits[0].amount}", number(1, oper1, operUnits, 0, amount)},
        {"{oper0.healOp.amount}", number(2, oper0, heal, healAmount)},
        {"{oper0.healOp.amount%}", percent(2, oper0, heal, healAmount)},
        {"{oper0.warpOp.dist}", number(1, oper0, warp, &SkillWarpOpData::dist)},
        {"{oper0.warpOp.duration}", number(1, oper0, warp, &SkillWarpOpData::duration)},
        {"{oper0.warpOp.actionPenaltyDelay}", number(1, oper0, warp, &SkillWarpOpData::actionPenaltyDelay)},
        {"{oper0.summonOp.keepTime}",
         number(SkillValue::AsAsked, oper0, summon, &SkillSummonOpData::keepTime)},
        {"{oper0.summonOp.level}", {0, false, summonLevel}},
        {"{oper0.summonOp.attackBuf}", {SkillValue::AsAsked, false, summonAttack}},
        {"{oper0.specialOp.args0}", number(SkillValue::AsAsked, oper0, special, args, 0)},
        {"{oper0.specialOp.args1}", number(SkillValue::AsAsked, oper0, special, args, 1)},
        {"{oper0.specialOp.args0%}", percent(0, oper0, special, args, 0)},
        {"{oper0.specialOp.args1%}", percent(0, oper0, special, args, 1)},

        {"{proj.arrowrain.radius}", number(1, projectile, arrowRain, &ProjectileKinds::ArrowRain::radius)},
        {"{proj.arrowrain.arrowdmgradius}",
         number(1, projectile, arrowRain, &ProjectileKinds::ArrowRain::arrowDmgRadius)},
        {"{proj.arrowrain.arrownum}",
         number(0, projectile, arrowRain, &ProjectileKinds::ArrowRain::arrowNum)},
        {"{proj.pierce.dist}", number(1, projectile, pierce, &ProjectileKinds::Pierce::pierceDist)},
        {"{proj.pierce.maxhitcount}", number(1, projectile, pierce, &ProjectileKinds::Pierce::maxHitCount)},
        {"{proj.multimissle.count}", number(0, projectile, missiles, &ProjectileKinds::MultiMissile::count)},
        {"{proj.dot.duration}", number(1, projectile, dotArea, &ProjectileKinds::Dot::duration)},
        {"{proj.dot.range}", number(1, projectile, dotArea, &ProjectileKinds::Dot::range)},
        {"{proj.chain.maxbounce}", number(0, projectile, chain, &ProjectileKinds::Chain::maxBounce)},
        {"{proj.chain.dmgradius}", number(1, projectile, chain, &ProjectileKinds::Chain::dmgRadius)},
        {"{proj.mine.checkradius}", number(1, projectile, mine, &ProjectileKinds::Mine::check_radius)},
        {"{proj.mine.explosionradius}",
         number(1, projectile, mine, &ProjectileKinds::Mine::explosion_radius)},
        {"{proj.dotsquare.duration}",
         number(1, projectile, dotSquare, &ProjectileKinds::DotSquare::duration)},
        {"{proj.dotsquare.width}", number(1, projectile, dotSquare, &ProjectileKinds::DotSquare::width)},
        {"{proj.dotsquare.height}", number(1, projectile, dotSquare, &ProjectileKinds::DotSquare::height)},
    };
    return values;
}

} // namespace

// The name must match a key exactly, with its case and both braces. A wish for decimals has to be
// taken out first: "{maxDist}" is found, "{maxDist(1)}" is not.
const SkillValue* SkillValue::find(std::string_view name) {
    const auto found = all().find(name);
    return found == all().end() ? nullptr : &found->second;
}

} // namespace game
