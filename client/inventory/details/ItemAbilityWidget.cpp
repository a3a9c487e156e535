/*
 * Turns an item, a pet or a vehicle into rows of ability names and values. For items, SetItem
 * chooses a source by the item's data: its skill, the options of a stone, the family of a wedding
 * ring, or else its own buffs. Each source builds a list of AbilityData, which show hands to the
 * grid, and ItemAbilityWidgetElem::Set writes one row from each entry. Pets and vehicles skip that
 * list: showCompanion writes their buffs straight into the labels.
 */
#include "client/inventory/details/ItemAbilityWidget.h"

#include <algorithm>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/items/ItemData.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetAbilityTable.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleAbilityTable.h"
#include "data/pets/VehicleData.h"
#include "data/social/FamilyTable.h"
#include "records/team/items/ItemSchemaBase.h"

namespace game {

AUTHORED(ItemAbilityWidgetElem, Component, tmp_type, tmp_val, optional(tmp_nextval), finalOnly)
AUTHORED(ItemAbilityWidget, Component, rows<ItemAbilityWidgetElem>(grid), includeNextStr)

using EngineHelper::setActive;
using AbilityData = ItemAbilityWidget::AbilityData;

// --- One line ---

void ItemAbilityWidgetElem::Set(const AbilityData& abilData, bool unidentified, bool damaged,
                                const RaceType& raceType, const Options& datalist) {
    setActive(tmp_type, true);
    setActive(tmp_val, true);
    setActive(tmp_nextval, false);
    // A line with a duration is a line of time only; its ability fields are ignored, and neither
    // the question marks nor the red colour apply to it.
    if (abilData.duration > 0) return SetDuration(abilData.duration);
    SetAbility(abilData, raceType, datalist);
    // Both changes must follow SetAbility, which writes the value. Damage comes last because it
    // puts its colour in front of whatever text is there, so an unidentified, damaged item shows
    // red question marks.
    if (unidentified) tmp_val->setText("???");
    if (damaged) tmp_val->setText("<color=red>" + tmp_val->text);
}

void ItemAbilityWidgetElem::SetDuration(float duration) {
    tmp_type->setText(textOf("etcmsg", "buffitem.duration"));
    tmp_val->setText(TimeStringUtil::GetTimeString(duration, TimeStringUtil::fmtStr.plain));
}

void ItemAbilityWidgetElem::SetAbility(const AbilityData& abilData, const RaceType& raceType,
                                       const Options& datalist) {
    // The gain is cut to a whole number before it is tested: from 10.5 to 12.9 shows 2, while a
    // gain of 0.5 becomes 0 and hides the label.
    const auto more = static_cast<float>(static_cast<int32_t>(abilData.nextVal - abilData.amountVal));
    if (setActive(tmp_nextval, more > 0)) {
        tmp_nextval->setText("+" + MonsterDescTool::BuildAbilityValue(abilData.abilType, more, false));
    }
    // With no options to choose from there is one value to show. Otherwise the line shows the
    // range from the least to the greatest option, and minmax needs a list that is not empty,
    // which this return ensures.
    if (datalist.empty()) {
        return MonsterDescTool::SetText(tmp_type, tmp_val, raceType, abilData.abilType,
                                        Amount(abilData.amountType, abilData.amountVal),
                                        abilData.amountValBase, finalOnly);
    }
    const auto value = [](const ItemOptionListData* each) { return each->value.val; };
    const auto [least, most] = std::ranges::minmax(datalist, {}, value);
    tmp_type->setText(MonsterDescTool::BuildAbilityTypeName(raceType, abilData.abilType));
    MonsterDescTool::SetAmountMinMaxText(tmp_val, Amount(abilData.amountType, value(least)),
                                         Amount(abilData.amountType, value(most)));
}

Vector2 ItemAbilityWidgetElem::getLayoutSize(const std::any&) {
    return Rect::of(*object()).size();
}

// --- Items ---

static bool has(const ItemSchemaBase& item, ItemFlag flag) {
    return (item.flag & static_cast<int32_t>(flag)) != 0;
}

// Base, current and next amount are the same here, so the row shows no gain.
static AbilityData lineOf(MonsterAbilityType type, const Amount& amount) {
    return {type, amount.type, amount.val, amount.val, amount.val};
}
static void addBuffs(std::vector<AbilityData>& lines, const List<SkillBuffUnit>& buffs) {
    for (const SkillBuffUnit& each : *buffs) {
        // Buffs with an amount of zero or less get no row.
        if (each.amount.val > 0) lines.push_back(lineOf(each.abilityType, each.amount));
    }
}

// The abilities that every lottery item gives. Some depend on its grade.
static std::vector<AbilityData> gotchaLines(GradeType grade) {
    std::vector<AbilityData> lines;
    for (const ItemBuffOpInfo& each : Data::LoadedTable<GameParameters>().GotchatItemAbilityList) {
        lines.push_back(lineOf(each.abilityType, each.GetGradeAmount(grade)));
    }
    return lines;
}

// Describes a mere type by way of a blank item that has only its type set, seen at level 0.
bool ItemAbilityWidget::SetItem(ItemType type, const RaceType& raceType) {
    ItemSchemaBase plain;
    plain.type = static_cast<int32_t>(type);
    return SetItem(0, plain, raceType);
}

// The order of the tests matters: an item with a skill is shown by that skill, whatever its kind.
// False comes back for an unknown type, for a stone without options and for an ordinary item whose
// data has no buffs. For the ordinary item the result speaks of its data, not of the rows: they
// are shown before it is returned.
bool ItemAbilityWidget::SetItem(int32_t mobLv, const ItemSchemaBase& item, const RaceType& raceType) {
    const ItemData* const data = Data::GetItemData(item.type);
    if (!data) return false;
    if (data->itemSkill >= 1) {
        DoSetBuffItem(item, raceType, data->itemSkill);
    } else if (data->kindType == ItemKindType::OptionStone) {
        return DoSetOptionStone(item, raceType);
    } else if (data->kindType == ItemKindType::WeddingRing) {
        DoSetFamily(item, raceType);
    } else {
        show(linesOf(mobLv, item, *data), item, raceType);
        return !data->buffs.empty();
    }
    return true;
}

void ItemAbilityWidget::DoSetBuffItem(const ItemSchemaBase& item, const RaceType& raceType,
                                      int32_t itemSkill) {
    const ItemSkillData* const skill = Data::LoadedTable<ItemSkillTable>().Get(itemSkill);
    Lines lines;
    // Lottery abilities come first, at no particular grade, then the skill's buffs, and the
    // duration last. If the skill is not in its table, only the lottery lines remain.
    if (has(item, ItemFlag::Gotcha)) lines = gotchaLines(GradeType::None);
    if (skill) addBuffs(lines, skill->buffs);
    if (skill && skill->duration > 0) lines.push_back({.duration = skill->duration});
    show(lines, item, raceType);
}

bool ItemAbilityWidget::DoSetOptionStone(const ItemSchemaBase& item, const RaceType& raceType) {
    const auto options = Data::LoadedTable<ItemOptionListTable>().GetItemOptionListUnit(ItemType{item.type});
    // Returns before the object is switched on or the grid is touched, so the caller can act on
    // the false.
    if (options->empty()) return false;
    Lines lines;
    for (const ItemOptionListData* each : *options) {
        lines.push_back({each->abilType, each->value.type, each->value.val, each->value.val});
    }
    object()->setActive(true);
    show(lines, item, raceType);
    return true;
}

void ItemAbilityWidget::DoSetFamily(const ItemSchemaBase& item, const RaceType& raceType) {
    const FamilyData* const family = Data::LoadedTable<FamilyTable>().Get(item.type);
    if (!family) return;
    Lines lines;
    addBuffs(lines, family->buffs);
    show(lines, item, raceType);
}

// Race and flags are captured by value, not the item itself: the item may be the local one of
// SetItem(ItemType), which is gone once that returns.
void ItemAbilityWidget::show(const Lines& lines, const ItemSchemaBase& item, const RaceType& raceType) {
    grid->SetData2<ItemAbilityWidgetElem>(
        lines,
        [raceType, unidentified = has(item, ItemFlag::Unidentified), damaged = has(item, ItemFlag::Broken)](
            const AbilityData& line, ItemAbilityWidgetElem& elem, bool) {
            elem.Set(line, unidentified, damaged, raceType);
        });
}

// A line of the lottery takes the place of the item's own for the same ability.
ItemAbilityWidget::Lines ItemAbilityWidget::linesOf(int32_t mobLv, const ItemSchemaBase& item,
                                                    const ItemData& data) const {
    const bool gotcha = has(item, ItemFlag::Gotcha);
    Lines lines = gotcha ? gotchaLines(data.grade) : Lines();
    const int32_t penalty = ItemData::CalcLevelPenalty(gotcha, data, mobLv);
    for (const ItemBuffOpInfo& buff : data.buffs) {
        // Gives the buff's amount at any strengthening, with this item's tier and penalty. For an
        // item strengthened to 4 it is asked for 4 and 5, and for 0 as the base value.
        const auto at = [&](int32_t strengthen) {
            return ItemBuffOpInfo::getAmount(penalty, data, strengthen, item.tier, false, buff);
        };
        const Amount now = at(item.strengthen), next = at(item.strengthen + 1);
        // An ability that gives nothing yet is skipped, unless next values are wanted and the next
        // strengthening brings it. With 0 now and 5 next it is then listed with a gain of 5, and
        // its amount type comes from the next value.
        if (now.val <= 0 && !(includeNextStr && next.val > 0)) continue;
        const Amount::Type type = now.val > 0 ? now.type : next.type;
        // Ability and amount type must both match to count as listed, so two amounts of different
        // types for one ability each keep a row. As lines grows in this loop, a later buff of the
        // item that repeats an earlier pair is dropped too.
        const bool isListed = std::ranges::any_of(lines, [&](const AbilityData& each) {
            return each.abilType == buff.abilityType && each.amountType == type;
        });
        if (!isListed) lines.push_back({buff.abilityType, type, at(0).val, now.val, next.val});
    }
    return lines;
}

// --- Pets and vehicles ---

template <class Table>
static int32_t highestLevel(const Table& abilities, const std::string& id, std::string_view curve) {
    // The highest level is the smaller of the number of levels in the table and the limit of the
    // level curve: 30 entries under a limit of 25 give 25. An unknown id gives 0.
    const auto* const row = abilities.Get(id);
    const int32_t levels = row ? static_cast<int32_t>(row->abilityDic.size()) : 0;
    return std::min(levels, Data::LoadedTable<LevelTable>().GetMaxLevel(curve));
}

// Shows the pet at the highest level it can reach, since only its data is known here and not the
// level of one that somebody owns.
void ItemAbilityWidget::SetPet(const RaceType& raceType, const PetData& petData) {
    const auto& abilities = Data::LoadedTable<PetAbilityTable>();
    showCompanion(raceType,
                  abilities.getPetAbilityData(petData.id, highestLevel(abilities, petData.id, "pet")));
}
void ItemAbilityWidget::SetVehicle(const RaceType& raceType, const VehicleData& vehicleData) {
    const auto& abilities = Data::LoadedTable<VehicleAbilityTable>();
    showCompanion(raceType, abilities.getVehicleAbilityData(
                                vehicleData.id, highestLevel(abilities, vehicleData.id, "vehicle")));
}

void ItemAbilityWidget::showCompanion(const RaceType& raceType, const PetAbilityUnit* unit) {
    // With no unit or no buffs the grid is not touched.
    if (!unit || unit->buffs.empty()) return;
    grid->SetData2<ItemAbilityWidgetElem>(
        unit->buffs, [raceType](const PetBuffInfo& buff, ItemAbilityWidgetElem& elem, bool) {
            // The amount of this immunity is shown as a rate, whatever type its data gives; other
            // amounts keep their own.
            const bool isRate = buff.abilityType == MonsterAbilityType::ImmuneToAbnormalState;
            const Amount amount = isRate ? Amount::Rate(buff.amount.val) : buff.amount;
            elem.tmp_type->setText(MonsterDescTool::BuildAbilityTypeName(raceType, buff.abilityType));
            elem.tmp_val->setText(amount.ToString2(1));
            // These rows do not go through ItemAbilityWidgetElem::Set, so the label for the gain
            // has to be hidden here.
            setActive(elem.tmp_nextval, false);
        });
}

} // namespace game
