/*
 * Turns ability types, amounts and shields into the words and numbers that players read, and puts
 * some of them on labels. An ability's value goes through BuildAbilityValue, which finds the
 * type's range in shownAbilities and lets textFor format it. An amount goes through BuildAmount,
 * which knows no ability and goes by the amount's own type, rate or not. The SetText overloads
 * join both paths: the name goes on one label and the value on the other.
 */
#include <algorithm>
#include <cmath>

#include "battle/states/MonsterShield.h"
#include "client/assets/text/WithComma.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/abilities/AbilityDefinition.h"
#include "data/abilities/AbilityIconTable.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

using enum MonsterAbilityType;

bool MonsterDescTool::hasDecimalPoint(float val) {
    return showsFraction(val);
}

// --- Amounts ---

std::string MonsterDescTool::BuildAmount(const Maybe<Amount>& amount) {
    return amount.present() ? BuildAmount(amount->type, amount->val) : "";
}
// A rate is a fraction and becomes a percentage; an amount of another type is shown as the number
// it is, with two decimals or none.
std::string MonsterDescTool::BuildAmount(Amount::Type type, float val) {
    if (type != Amount::Type::RATE) {
        return hasDecimalPoint(val) ? GUIHelper::buildFloat(val, 2) : GUIHelper::buildFloat(val, 0, true);
    }
    // Rounds to two decimals of a percent before hasDecimalPoint is asked, so that float noise in
    // val * 100 can't bring decimals into a whole percentage. 0.125 gives 12.5, then 1250, then
    // 12.5 again, which is tested and printed.
    const auto percent = static_cast<float>(std::nearbyint(double{val * 100} * 100) / 100); // halves to even
    // The leading space parts the percentage from the ability name that BuildBufText puts in front
    // of it.
    return " " + GUIHelper::buildFloat(percent, hasDecimalPoint(percent) ? 2 : 0) + "%";
}
std::string MonsterDescTool::BuildBufText(const RaceType& raceType, const SkillBuffUnit& unit) {
    return BuildAbilityTypeName(raceType, unit.abilityType) + BuildAmount(unit.amount);
}
std::string MonsterDescTool::BuildShield(const MonsterShield& shield) {
    return format("{0} {1}", textOf("shieldtypes", shield.shieldType), shield.hp);
}

// --- Abilities ---

namespace {

enum class Shown {
    Points,       // as a whole number; with two decimals between 0 and 1
    Whole,        // always
    Decimals,     // always two
    Percent,      // with up to two decimals
    PartOf100,    // the same, at most 100%
    PartOf100By1, // with up to one
};

// Both ends belong to the range, so a row for a single ability names it twice.
struct ShownAbilities {
    MonsterAbilityType first, last;
    Shown as;
};
// The ranges follow the numeric order of MonsterAbilityType. An enumerator added or moved between
// the ends of a row takes on that row's format without any change here, and one outside all rows
// gets an empty value text. The first row that matches wins.
constexpr ShownAbilities shownAbilities[] = {
    {Strength, MagicalDefense, Shown::Points},
    {CriticalChance, EvadeChance, Shown::PartOf100},
    {MoveSpeed, AttackSpeed, Shown::Decimals},
    {PoisonResist, ResistanceAll, Shown::PartOf100},
    {ImmuneToAbnormalState, ImmuneToAbnormalState, Shown::PartOf100By1},
    {AllDamRate, AllDefResRate, Shown::Percent},
    {AllDamReflectRate, Tenacity_All, Shown::PartOf100},
    {IncreaseImmune, IncreaseImmune, Shown::PartOf100By1},
    {IncreaseSummonHp, AllMagicDamAbsorbRate, Shown::Percent},
    {AllPhysicalDamReflectRate, AllMagicDamReflectRate, Shown::PartOf100},
    {PoisonAttack, ExpBonus, Shown::Percent},
    {CooltimeReduce, CooltimeReduce, Shown::PartOf100},
    {VehicleAbilityIncrease, PetAbilityIncrease, Shown::Percent},
    {AllDamReflectIgnoreRate, AllMagicDamReflectIgnoreRate, Shown::PartOf100},
    {Race_Human, Race_Giant, Shown::Percent},
    {HpHeal, MpHeal, Shown::Whole},
    {AllTakenDmgRate, AllTakenDmgRate, Shown::PartOf100},
    {AllDamAbsorbRate, AllDamAbsorbRate, Shown::Percent},
    {ReduceMPCost, ReduceMPCost, Shown::PartOf100},
    {FieldDropBonus, FieldDropBonus, Shown::Percent},
    {PhysicalResist, PhysicalResist, Shown::PartOf100},
    {PhysicalAttackAttr, ExpBonusFieldOnly, Shown::Percent},
    {CriticalResist, Accuracy, Shown::PartOf100},
    {PvPDmgRateUp, PvPDmgRateUp, Shown::Percent},
    {AllDamAbsorbRateIgnore, ExpBonusPkFieldOnly, Shown::Percent},
};

// Tells the abilities whose total is a factor with 1 as its neutral point. BuildAbilityValue takes
// that 1 away before it formats such a total.
bool isAroundOne(MonsterAbilityType type) {
    return MonsterAbilityTypeUtil::isResistAbility(type) ||
           MonsterAbilityTypeUtil::isAttrAttackAbility(type) ||
           MonsterAbilityTypeUtil::isTenacityAbility(type) ||
           MonsterAbilityTypeUtil::isDamageRaceAbility(type);
}

std::string textFor(Shown as, float val) {
    switch (as) {
        case Shown::Points:
            // A fraction such as 0.5 would lose its meaning as a whole number, so it keeps two
            // decimals. 0, 1 and negative values fall through to the whole number.
            if (val > 0 && val < 1) return GUIHelper::buildFloat(val, 2);
            [[fallthrough]];
        case Shown::Whole:
            return GUIHelper::buildFloat(val, 0, true);
        case Shown::Decimals:
            return GUIHelper::buildFloat(val, 2);
        case Shown::Percent:
            return GUIHelper::buildPercent(val, 2);
        case Shown::PartOf100:
            return GUIHelper::buildPercent(val, 2, true);
        case Shown::PartOf100By1:
            return GUIHelper::buildPercent(val, 1, true);
    }
    return "";
}

} // namespace

// isInc tells that val is already a change, not a total. A resistance total of 1.25 is formatted
// from 0.25, while an increase of 0.25 is formatted as it stands; both end in the same text.
std::string MonsterDescTool::BuildAbilityValue(MonsterAbilityType type, float val, bool isInc) {
    const auto* const shown = std::ranges::find_if(shownAbilities, [type](const ShownAbilities& each) {
        return each.first <= type && type <= each.last;
    });
    // Must come before shown is read, because find_if gives the end of the array for a type
    // without a row.
    if (shown == std::end(shownAbilities)) return "";
    return textFor(shown->as, !isInc && isAroundOne(type) ? val - 1 : val);
}

std::string MonsterDescTool::BuildAbilityTypeName(const RaceType& raceType, MonsterAbilityType type,
                                                  bool showMaxVal) {
    std::string name = textOf("abilitytypes", AbilityDefinition::GetDefinition(type).GetDisplayKey(raceType));
    float most = 0;
    // GetMaxValue fills most and returns false for an ability without a maximum, which then keeps
    // its bare name. The maximum is a total, so it goes to BuildAbilityValue with isInc false.
    if (!showMaxVal || !MonsterAbilityTypeUtil::GetMaxValue(type, most)) return name;
    return format("{0} ({1}:{2})", name, textOf("etcmsg", "max"), BuildAbilityValue(type, most, false));
}

// --- On labels ---

void MonsterDescTool::SetText(Label* txt_type, Label* txt_val, const RaceType& raceType,
                              MonsterAbilityType type, float val, bool isInc, bool showMaxVal) {
    GUIHelper::setText(txt_type, BuildAbilityTypeName(raceType, type, showMaxVal));
    GUIHelper::setText(txt_val, BuildAbilityValue(type, val, isInc));
}

// Shows an amount and, unless finalOnly is set, how it came about from baseVal. The name is set
// even where there is no label for the value.
void MonsterDescTool::SetText(Label* txt_type, Label* txt_val, const RaceType& raceType,
                              MonsterAbilityType type, const Amount& val, float baseVal, bool finalOnly) {
    GUIHelper::setText(txt_type, BuildAbilityTypeName(raceType, type));
    if (!txt_val) return;
    txt_val->wraps = false;
    // The total, the base and the difference all pass through here, so the three agree in format.
    // isInc is true, so nothing is subtracted from any of them.
    const auto textOfPart = [&](float part) {
        return val.type == Amount::Type::RATE ? BuildAmount(val.type, part)
                                              : BuildAbilityValue(type, part, true);
    };
    std::string text = textOfPart(val.val);
    // With a value of 120 over a base of 100 the text is that of 120, followed by those of 100 and
    // 20 in brackets. Equal values leave the brackets out.
    if (!finalOnly && val.val != baseVal) {
        text += format("<color=#ffffff><size=13>({0}+<color=#33cc99>{1}</color>)", textOfPart(baseVal),
                       textOfPart(val.val - baseVal));
    }
    txt_val->setText(std::move(text));
}

void MonsterDescTool::SetAmountMinMaxText(Label* txt_val, const Amount& valMin, const Amount& valMax) {
    GUIHelper::setText(txt_val, format("{0} ~ {1}", BuildAmount(valMin), BuildAmount(valMax)));
}

void MonsterDescTool::setAbilityIcon(Image* icon, MonsterAbilityType abilType) {
    const auto* const table = Data::GetTable<AbilityIconTable>();
    const AbilityIconData* const row = table ? table->Get(abilType) : nullptr;
    // The sprite is set in either case, with an empty path when the table or the row is absent.
    GUIHelper::setSprite(icon, row ? row->icon : TexturePath());
}

} // namespace game
