/*
 * Builds the lasting part of a unit's abilities from its description. Init drops the old state and
 * unusable items, then applyAndCalcAll computes the base values, empties the static sums and fills
 * them again from race, equipment and lasting buffs. Nearly all of these end in
 * addStaticBuffDebuff, which only adds to sums; the race's bonuses to base abilities go into
 * baseAbilities_ instead. recalcAbilities comes last, because only then are all sums complete.
 */
#include <algorithm>

#include "battle/abilities/MonsterAbilityContext.h"
#include "data/abilities/AbilityDefinition.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/items/sets/ItemSetBuffTable.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

// What the description of a unit says about its abilities: class, level, race, equipment and lasting buffs.
namespace game {

namespace {

// Items need their table row as well, since applyItemBuffOp dereferences it.
bool isKnown(const std::shared_ptr<ItemSchema>& item) {
    return item && item->data();
}

} // namespace

// Needs a description that is not null. The records of mutable buffs and the sums in the abilities
// are emptied together, because each must match the other.
void MonsterAbilityContext::Init(std::shared_ptr<MonsterInfo> info) {
    info_ = std::move(info);
    buffs_.clear();
    changes_.clear();
    for (Ability& ability : abilities_) ability.Clear();
    // The list is replaced only when an item has to go. The new list is stored in the description
    // itself, so others who share that description see it too.
    if (info_->items && !std::ranges::all_of(*info_->items, isKnown)) {
        // A new list, because that of a hero also belongs to his character.
        auto known = std::make_shared<MonsterInfo::Items>();
        std::ranges::copy_if(*info_->items, std::back_inserter(*known), isKnown);
        info_->items = std::move(known);
    }
    applyAndCalcAll();
}

// Can be called again after the description has changed. Mutable sums are not touched, and
// recalcAbilities lays them on the new static values.
void MonsterAbilityContext::applyAndCalcAll() {
    const ChrData* const race = data();
    BaseAbilityClassType classType = info_->classType;
    // The unit's own class wins; that of its race only fills in for None.
    if (classType == BaseAbilityClassType::None && race) classType = race->classType;
    const BaseAbilityTable* const classes = Data::GetTable<BaseAbilityTable>();
    baseAbilities_ = classes ? classes->calcBaseAbility(classType, info_->level) : BaseAbilityValues();

    for (const MonsterAbilityType type : MonsterAbilityTypeUtil::GetTypes()) {
        Ability& ability = abilities_.GetValue(type);
        // The steps below only add, so without this a second call would count race, equipment and
        // lasting buffs twice.
        ability.staticBuffPoint = 0;
        ability.staticBuffRate = 0;
        float limit = 0;
        ability.limit =
            MonsterAbilityTypeUtil::GetMaxValue(type, limit) ? limit : std::numeric_limits<float>::infinity();
    }
    applyRaceBonusAbilities();
    applyEquipItems();
    applyStatic(info_->staticBufs);
    recalcAbilities();
}

void MonsterAbilityContext::applyRaceBonusAbilities() {
    const ChrData* const race = data();
    if (!race) return;
    for (const BonusAbility& bonus : race->bonusAbilities) {
        // A bonus to a base ability becomes part of what the formulas start from. Others join the
        // static points, which static rates do not multiply: base 100, bonus 5 and a rate of 10%
        // give 115.
        if (MonsterAbilityTypeUtil::IsBaseAbility(bonus.type)) {
            baseAbilities_.setValue(bonus.type, baseAbilities_.getValue(bonus.type) + bonus.point);
        } else {
            addStaticBuffDebuff(bonus.type, bonus.point, Amount::Type::POINT);
        }
    }
}

void MonsterAbilityContext::applyEquipItems() {
    if (!info_->items || info_->items->empty()) return;
    for (const auto& item : *info_->items) {
        // Checked again, because applyAndCalcAll can run without Init having filtered the list.
        // Items in slots for appearance alone give neither buffs nor options.
        if (!isKnown(item) || ItemSlotTypeUtil::IsCostumeAppearanceSlotOnly(item->equipedSlot)) continue;
        applyItemBuffOp(*item);
        applyItemOptions(*item);
    }
    // Once for the whole equipment, after the single items. It gets the full list, including the
    // items skipped above, and relies on the check at the top that there is one.
    applyItemSetBuff();
}

// Strengthening and tier count as 0 for runes. The extra abilities of a gotcha item depend on its
// grade alone, while the row's own buffs are also subject to the level penalty and to whether the
// item is broken.
void MonsterAbilityContext::applyItemBuffOp(const ItemSchema& item) {
    const ItemData& row = *item.data();
    const bool rune = row.kindType == ItemKindType::Rune;
    const int32_t strengthen = rune ? 0 : item.strengthen;
    const int32_t tier = rune ? 0 : item.tier;
    const bool gotcha = item.gotcha();
    if (gotcha) {
        for (const ItemBuffOpInfo& buff : Data::LoadedTable<GameParameters>().GotchatItemAbilityList) {
            const Amount& amount = buff.GetGradeAmount(row.grade);
            addStaticBuffDebuff(buff.abilityType, amount.val, amount.type);
        }
    }
    const int32_t levelPenalty = ItemData::CalcLevelPenalty(gotcha, row, getLevel());
    const bool broken = item.broken();
    for (const ItemBuffOpInfo& buff : row.buffs) {
        const Amount amount = ItemBuffOpInfo::getAmount(levelPenalty, row, strengthen, tier, broken, buff);
        // Amounts of 0 or less are dropped, so the row's own buffs can only add to the static
        // sums.
        if (amount.val > 0) addStaticBuffDebuff(buff.abilityType, amount.val, amount.type);
    }
}

void MonsterAbilityContext::applyItemOptions(const ItemSchema& item) {
    const ItemOptionListTable* const options = Data::GetTable<ItemOptionListTable>();
    for (const int32_t option : {item.option0, item.option1, item.option2, item.option3}) {
        // 0 marks an empty option. The same option in two places counts twice.
        if (option == 0 || !options) continue;
        MonsterAbilityType type{};
        Amount amount;
        options->getBuff(option, type, amount);
        if (type != MonsterAbilityType::None) addStaticBuffDebuff(type, amount.val, amount.type);
    }
}

void MonsterAbilityContext::applyItemSetBuff() {
    const ChrData* const race = data();
    const ItemSetBuffTable* const sets = Data::GetTable<ItemSetBuffTable>();
    if (!race || !sets) return;
    for (const ItemSetBuffData* const row : sets->FindSetBuff(*race, *info_->items).rows()) {
        // The lookup may give rows that are null.
        if (row) applyStatic(row->buffs);
    }
}

void MonsterAbilityContext::applyStatic(const List<SkillBuffUnit>& units) {
    for (const SkillBuffUnit& unit : units)
        addStaticBuffDebuff(unit.abilityType, unit.amount.val, unit.amount.type);
}

// One ability can stand for several, depending on the race, so a description is needed. The new
// sums show only after calcAbility, since calcBuffs starts from the old staticValue, and the next
// applyAndCalcAll wipes them.
bool MonsterAbilityContext::addStaticBuffDebuff(MonsterAbilityType type, float val, Amount::Type valType) {
    const IAbilityDefinition& definition = AbilityDefinition::GetDefinition(type);
    for (const MonsterAbilityType applied : definition.GetAppliedAbilities(info_->raceType)) {
        abilities_.GetValue(applied).addStatic(applied, valType, val);
    }
    return true;
}

} // namespace game
