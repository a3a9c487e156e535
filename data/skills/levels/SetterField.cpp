/*
 * Lists the skill fields that a level can set and makes a setter for each. A row of the two
 * constexpr tables joins a pack name, a key and a function that creates a Setter of the right
 * kind, whose action writes the value into a SkillData or a SkillOperation. FieldSetters walks a
 * table by index: doRead creates the setter and reads its cell, and SetterBase::doApply later runs
 * the action. Actions reach optional parts through need, which throws before anything is assigned.
 */
#include "data/skills/levels/SetterField.h"

#include "core/containers/ContainerExtention.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/levels/Setters.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileData.h"

namespace game {

namespace {

using Setters::AmountSR, Setters::Float, Setters::FloatList, Setters::Int;

// A part that not every skill has.
template <class Part>
auto& need(Part& part) {
    // Chosen at compile time. A holder with edit() is asked present() first, so edit() runs only
    // on a part that exists. Other types are tested as a condition and dereferenced, as the raw
    // operation pointer is in OPERATION.
    if constexpr (requires { part.edit(); }) {
        if (part.present()) return part.edit();
    } else {
        if (part) return *part;
    }
    throw InvalidOperationException("The skill has no such part");
}

// Needs two parts in turn, the skill's projectile entry and the data in it, and throws if either
// is missing. The actions for an ext_ part call need once more, so proj.pierce.dist also throws
// when the projectile has no ext_Pierce.
ProjectileData& projectile(SkillData& skill) {
    return need(need(skill.projectile).projectileData);
}

// The amount stays a point or a rate, whatever the value is.
void setNumber(Amount& amount, const Amount& value) {
    // Only the number comes from value, so the kind written in the cell has no effect here.
    amount = Amount::SameType(amount, value.val);
}

// Changes a buff unit that is already in the list and never adds one: with a single unit, index 0
// is set and index 1 throws.
void setUnit(List<SkillBuffUnit>& units, std::size_t index, const Amount& value) {
    if (index >= units.size()) throw InvalidOperationException("The skill has no such buff unit");
    setNumber(units.edit()[index].amount, value);
}

// Builds a table row at compile time. OnSet is the type of a lambda without captures; the
// parameter has no name because only its type is used.
template <class Setter, class OnSet>
constexpr SetterField makeField(const char* name, std::string_view key, OnSet) {
    // Captures nothing, which lets it convert to the plain function pointer in SetterField. The
    // key therefore comes in as a parameter, and tmpCreate passes the row's own.
    return {name, key, [](std::string_view key) -> std::shared_ptr<SetterBase> {
                // OnSet() makes the action anew, which C++20 allows for lambdas without captures.
                // Turning it into the Setter's function pointer fixes the type of its auto value:
                // const float& for Float, const Amount& for AmountSR.
                return std::make_shared<Setter>(key, OnSet());
            }};
}

// A field of the skill or its projectile, and one of an operation: name, key, kind of value, and what is done
// with the value.
#define SKILL(name, key, Kind, action) \
    makeField<Kind>(#name, key, [](SkillData& skill, SkillOperation*, const auto& value) { action; })
// The operation is checked first, so a missing one throws before the action looks at its parts.
// SKILL ignores the operation instead, which may then be null.
#define OPERATION(name, key, Kind, action)                                                     \
    makeField<Kind>(#name, key, [](SkillData&, SkillOperation* operation, const auto& value) { \
        SkillOperation& oper = need(operation);                                                \
        action;                                                                                \
    })

// clang-format off
constexpr SetterField skillFields[] = {
    SKILL(cooltime,                      "cooltime",                      Float,     skill.cooltime = value),
    SKILL(mana,                          "mana",                          AmountSR,  setNumber(skill.mana, value)),
    SKILL(maxDist,                       "maxDist",                       Float,     skill.maxDist = value),
    SKILL(applyAreaWidth,                "applyAreaWidth",                Float,     skill.applyAreaWidth = value),
    SKILL(applyAreaHeight,               "applyAreaHeight",               Float,     skill.applyAreaHeight = value),
    SKILL(maxNumTargets,                 "maxNumTargets",                 Int,       skill.maxNumTargets = value),
    SKILL(proj_timings,                  "proj.timings",                  FloatList, need(skill.projectile).timings = value),
    SKILL(proj_angles,                   "proj.angles",                   FloatList, need(skill.projectile).angles = value),
    SKILL(proj_arrowrain_radius,         "proj.arrowrain.radius",         Float,     need(projectile(skill).ext_ArrowRain).radius = value),
    SKILL(proj_arrowrain_duration,       "proj.arrowrain.duration",       Float,     need(projectile(skill).ext_ArrowRain).duration = value),
    SKILL(proj_arrowrain_arrownum,       "proj.arrowrain.arrownum",       Int,       need(projectile(skill).ext_ArrowRain).arrowNum = value),
    SKILL(proj_arrowrain_arrowdmgradius, "proj.arrowrain.arrowdmgradius", Float,     need(projectile(skill).ext_ArrowRain).arrowDmgRadius = value),
    SKILL(proj_pierce_maxhitcount,       "proj.pierce.maxhitcount",       Int,       need(projectile(skill).ext_Pierce).maxHitCount = value),
    SKILL(proj_pierce_dist,              "proj.pierce.dist",              Float,     need(projectile(skill).ext_Pierce).pierceDist = value),
    SKILL(proj_multimissile_count,       "proj.multimissle.count",        Int,       need(projectile(skill).ext_MultiMissile).count = value),
    SKILL(proj_dot_duration,             "proj.dot.duration",             Float,     need(projectile(skill).ext_Dot).duration = value),
    SKILL(proj_dot_range,                "proj.dot.range",                Float,     need(projectile(skill).ext_Dot).range = value),
    SKILL(proj_chain_maxbounce,          "proj.chain.maxbounce",          Int,       need(projectile(skill).ext_Chain).maxBounce = value),
    SKILL(proj_chain_dmgradius,          "proj.chain.dmgradius",          Float,     need(projectile(skill).ext_Chain).dmgRadius = value),
    SKILL(proj_mine_checkradius,         "proj.mine.checkradius",         Float,     need(projectile(skill).ext_Mine).check_radius = value),
    SKILL(proj_mine_explosionradius,     "proj.mine.explosionradius",     Float,     need(projectile(skill).ext_Mine).explosion_radius = value),
    SKILL(proj_dotsquare_duration,       "proj.dotsquare.duration",       Float,     need(projectile(skill).ext_DotSquare).duration = value),
    SKILL(proj_dotsquare_width,          "proj.dotsquare.width",          Float,     need(projectile(skill).ext_DotSquare).width = value),
    SKILL(proj_dotsquare_height,         "proj.dotsquare.height",         Float,     need(projectile(skill).ext_DotSquare).height = value),
};

// These 23 rows serve oper0, oper1 and operSelf alike; with the 24 of skillFields that makes 24 +
// 3 * 23 = 93 cells for a level. A row's place is its index in FieldSetters too, so a row put in
// the middle shifts the cells after it. dotOp.dmgRate, abnormalStateOp.shieldRate and
// summonOp.attackBuf take the Amount as it was read, while the other AmountSR rows go through
// setNumber.
constexpr SetterField operationFields[] = {
    OPERATION(damageOp_dmgRate,                          "damageOp.dmgRate",                          Float,    need(oper.damageOp).dmgRate = value),
    OPERATION(damageOp_bloodsuckingRate,                 "damageOp.bloodsuckingRate",                 Float,    need(oper.damageOp).bloodsuckingRate = value),
    OPERATION(dotOp_dmgRate,                             "dotOp.dmgRate",                             AmountSR, need(oper.dotOp).dmgRate = value),
    OPERATION(dotOp_duration,                            "dotOp.duration",                            Float,    need(oper.dotOp).duration = value),
    OPERATION(dotOp_count,                               "dotOp.count",                               Int,      need(oper.dotOp).count = value),
    OPERATION(abnormalStateOp_successChance,             "abnormalStateOp.successChance",             Float,    need(oper.abnormalStateOp).successChance = value),
    OPERATION(abnormalStateOp_keepTime,                  "abnormalStateOp.keepTime",                  Float,    need(oper.abnormalStateOp).keepTime = value),
    OPERATION(abnormalStateOp_shieldRate,                "abnormalStateOp.shieldRate",                AmountSR, need(oper.abnormalStateOp).shieldAmount = value),
    OPERATION(abnormalStateOp_units_0__amount,           "abnormalStateOp.units[0].amount",           AmountSR, setUnit(need(oper.abnormalStateOp).units, 0, value)),
    OPERATION(abnormalStateOp_units_1__amount,           "abnormalStateOp.units[1].amount",           AmountSR, setUnit(need(oper.abnormalStateOp).units, 1, value)),
    OPERATION(abnormalStateOp_onBeAttackedStateDuration, "abnormalStateOp.onBeAttackedStateDuration", Float,    need(oper.abnormalStateOp).onBeAttackedStateDuration = value),
    OPERATION(healOp_amount,                             "healOp.amount",                             AmountSR, setNumber(need(oper.healOp).amount, value)),
    OPERATION(summonOp_level,                            "summonOp.level",                            AmountSR, setNumber(need(oper.summonOp).level, value)),
    OPERATION(summonOp_amount,                           "summonOp.amount",                           Int,      need(oper.summonOp).amount = value),
    OPERATION(summonOp_keepTime,                         "summonOp.keepTime",                         Float,    need(oper.summonOp).keepTime = value),
    OPERATION(summonOp_attackBuf,                        "summonOp.attackBuf",                        AmountSR, need(oper.summonOp).attackBuf = value),
    OPERATION(specialOp_args0,                           "specialOp.args0",                           Float,    ContainerExtention::Set(need(oper.specialOp).args.edit(), 0, value)),
    OPERATION(specialOp_args1,                           "specialOp.args1",                           Float,    ContainerExtention::Set(need(oper.specialOp).args.edit(), 1, value)),
    OPERATION(operBuf_units_0__amount,                   "operBuf[0].amount",                         AmountSR, setUnit(oper.operBuffUnits, 0, value)),
    OPERATION(operBuf_units_1__amount,                   "operBuf[1].amount",                         AmountSR, setUnit(oper.operBuffUnits, 1, value)),
    OPERATION(warpOp_dist,                               "warpOp.dist",                               Float,    need(oper.warpOp).dist = value),
    OPERATION(warpOp_duration,                           "warpOp.duration",                           Float,    need(oper.warpOp).duration = value),
    OPERATION(warpOp_actionPenaltyDelay,                 "warpOp.actionPenaltyDelay",                 Float,    need(oper.warpOp).actionPenaltyDelay = value),
};
// clang-format on

} // namespace

// Both spans view constexpr arrays and are constant-initialized, so they are ready before any
// constructor that runs at startup.
const std::span<const SetterField> SetterField::ofSkill = skillFields;
const std::span<const SetterField> SetterField::ofOperation = operationFields;

// The setter is made before the cell is known to hold anything, because its kind decides how to
// parse. The cell is read even when the result is null, which keeps the reader in step with the
// next field. For cooltime, 2.5 gives a setter and 0 gives null, so the skill keeps its own
// cooltime.
std::shared_ptr<SetterBase> SetterField::doRead(CSVLineReader& reader, uint8_t operNum) const {
    std::shared_ptr<SetterBase> setter = tmpCreate();
    setter->operNum = operNum;
    return setter->read(reader) ? setter : nullptr;
}

} // namespace game
