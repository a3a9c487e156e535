/*
 * Collects icons and texts that describe a character. Race group and class come straight from its
 * data; the rest is gathered from the operations of its skills as pairs of kind and key, without
 * duplicates and sorted by kind. A key such as "healOp" serves twice, to find the icon in the
 * image table and the text among the localized strings.
 */
#include "client/ui/display/MonsterAttibuteUtil.h"

#include <algorithm>
#include <utility>

#include "client/assets/text/LocalStringMgr.h"
#include "core/generic/EnumUtil.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/presentation/ImgTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"

namespace game {

namespace {

// The order of these is the order on screen, since effectsOf() sorts by it.
enum class SortNum { damageAttr, dotOp, abnormalStateOp, healOp };
using Effects = std::vector<std::pair<SortNum, std::string>>; // with the keys of icon and text

// Compares kind and key together, so two skills with the same damage attribute leave one entry,
// while other attributes each get their own.
void addEffect(Effects& effects, SortNum kind, std::string key) {
    std::pair effect(kind, std::move(key));
    if (!std::ranges::count(effects, effect)) effects.push_back(std::move(effect));
}

// Adds the mark of a state or an attribute, unless that is None.
template <class Type>
void addEffect(Effects& effects, SortNum kind, const char* prefix, Type type) {
    // The key is the prefix with the name of the value, so renaming a value of the enum also
    // changes which icon and text are looked up.
    if (static_cast<int32_t>(type) > 0) addEffect(effects, kind, prefix + EnumUtil<Type>::ToString(type));
}

void addEffects(Effects& effects, const SkillOperation& oper) {
    addEffect(effects, SortNum::abnormalStateOp, "abnormalStateOp_",
              oper.abnormalStateOp->abnormalStateType2);
    addEffect(effects, SortNum::dotOp, "dotOp_", oper.dotOp->attrType);
    addEffect(effects, SortNum::damageAttr, "damageAttr_", oper.damageOp->attrType);
    if (!oper.healOp->empty()) addEffect(effects, SortNum::healOp, "healOp");
}

Effects effectsOf(const ChrData& chrdata) {
    Effects effects;
    for (const SkillData* skill : Data::LoadedTable<SkillTable>().GetSkills(chrdata.GetSkillId())) {
        // A skill has up to three operations, and those that are absent are skipped.
        for (const auto& oper : {skill->oper0, skill->oper1, skill->operSelf}) {
            if (oper) addEffects(effects, *oper);
        }
    }
    // Stable, so that effects of one kind stay in the order of the skills. A first skill that
    // heals and a second that does damage give damage, then healing.
    std::ranges::stable_sort(effects, {}, &Effects::value_type::first);
    return effects;
}

std::string textOf(const std::string& key) {
    return LocalStringMgr::getString("monsterattibutes", key);
}

} // namespace

std::vector<MonsterAttibuteUtil::Attr> MonsterAttibuteUtil::GetAttributes(const ChrData& chrdata) {
    const auto& images = Data::LoadedTable<ImgTable>();
    std::vector<Attr> attributes;
    const std::string group =
        "raceGroupName_" + EnumUtil<MonsterRaceGroupType>::ToString(chrdata.raceGroupType);
    // Without an icon the race group is left out altogether, its text too.
    if (const TexturePath icon = images.getFieldImg(group)) attributes.push_back({icon, textOf(group)});

    const std::string className = EnumUtil<BaseAbilityClassType>::ToString(chrdata.classType);
    TexturePath icon = images.getFieldImg("classType_" + className);
    const BaseAbilityData* abilities = Data::LoadedTable<BaseAbilityTable>().Get(chrdata.classType);
    // The image table comes first; the icon of the class's own row is used only when that has
    // none. Without either, the class is left out.
    if (!icon && abilities) icon = abilities->icon_S;
    if (icon) attributes.push_back({icon, LocalStringMgr::getString("classtypenames", className), true});

    for (const auto& [kind, key] : effectsOf(chrdata)) {
        // Unlike the two above, an effect is listed even without an icon, so users of the list
        // must cope with an empty tex.
        attributes.push_back({images.getFieldImg(key), textOf(key)});
    }
    return attributes;
}

} // namespace game
