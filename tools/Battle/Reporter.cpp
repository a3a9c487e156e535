/*
 * Turns the world's events into sentences for say_. An operation's result is put together from
 * pieces for damage, healing, lasting damage, warps and special effects, and a result without any
 * of them gives no line. Monsters get their numbered names when a line first needs them, and
 * names_ keeps these for the rest of the reporter's life.
 */
#include "tools/Battle/Reporter.h"

#include <cmath>
#include <filesystem>

#include "battle/monsters/Monster.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterState.h"
#include "core/text/Format.h"
#include "data/combat/DamageInfo.h"
#include "data/combat/SpecialEffectInfo.h"
#include "data/skills/SkillData.h"
#include "data/skills/WarpInfo.h"
#include "data/states/Dot.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

// A miss ends the text at once. Otherwise the HP are those the target has at the moment of
// telling, as in ", 34 damage (critical), 166 of 200 HP left".
std::string damage(const DamageInfo& info, const Monster& target) {
    if (info.miss) return ", misses";
    return format(", {0} damage{1}, ", std::round(info.dmg), info.isCritical ? " (critical)" : "") +
           format("{0} of {1} HP left", std::round(target.getCurHp()), std::round(target.getMaxHp()));
}

std::string warp(const WarpInfo& info, const Monster& target) {
    // Measured from where the target stands now to where the warp leads, in tenths: 3.46 gives
    // 34.6, then 35, then 3.5 m.
    const float way = Vector3::Distance(target.getPos(), info.warpPos);
    return format(", {0} over {1} m", info.type, std::round(way * 10) / 10);
}

// Each piece begins with a comma, so that they can follow one another, or the skill's name, in any
// combination. An empty text means that there is nothing to tell.
std::string effects(const OperationResult& result, const Monster& target) {
    std::string text;
    if (result.dmgInfo) text += damage(*result.dmgInfo, target);
    if (result.healAmount > 0) text += format(", heals {0}", std::round(result.healAmount));
    if (result.dot)
        text += format(", {0} more each {1} s", std::round(result.dot->dmg), result.dot->interval);
    if (result.warpInfo) text += warp(*result.warpInfo, target);
    if (result.specialEffect) text += format(", {0}", result.specialEffect->type);
    return text;
}

} // namespace

std::string Reporter::describe(const List<SkillBuffUnit>& buffs) {
    std::string text;
    for (const SkillBuffUnit& buff : buffs) {
        if (!text.empty()) text += ", ";
        const bool isRate = buff.amount.type == Amount::Type::RATE;
        text +=
            format("{0} {1}", buff.abilityType, isRate ? buff.amount.ToString() : toText(buff.amount.val));
    }
    return text;
}

std::string Reporter::nameOf(const SkillData& skill) {
    const std::filesystem::path icon = skill.skillicon.path();
    // The stem is the file's name without folder and extension: icons/Fire_1.png gives Fire_1.
    return icon.empty() ? skill.seq.get() : icon.stem().string();
}

std::string Reporter::nameOf(const Monster& unit) {
    if (unit.isPlayer()) return unit.teamName().get();
    // An unknown uid gets an empty entry here, and that emptiness marks the unit as new. Counts
    // start at 0 and are raised before use, so the first of a race is number 1.
    std::string& name = names_[unit.getUid()];
    if (name.empty()) {
        const std::string race = unit.getInfo()->raceType.ToString();
        name = format("{0} {1}", race, ++counts_[race]);
    }
    return name;
}

void Reporter::onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation&, int32_t,
                                              int32_t, Monster& target, const OperationResult& result) {
    const std::string text = effects(result, target);
    // Leaves before any nameOf, so that an operation without a visible result does not use up a
    // monster's number.
    if (text.empty()) return;
    say_(format("{0} uses {1}", nameOf(self), nameOf(skill.getData())) +
         (&self == &target ? text : format(" on {0}", nameOf(target)) + text));
}

void Reporter::onMonsterStateAdd(Monster& unit, MonsterState& added) {
    const std::string buffs = describe(added.units());
    const bool named = added.getType() != MonsterStateType::None;
    say_(format("{0} now has {1}", nameOf(unit), named ? toText(added.getType()) : "a buff") +
         (buffs.empty() ? "" : ": " + buffs));
}

void Reporter::onError(Entity& entity, const std::exception& e, std::string_view) {
    // An entity need not be a Monster, which nameOf asks for, so the uid has to do.
    say_(format("{0} fails: {1}", entity.getUid(), e.what()));
}

} // namespace game
