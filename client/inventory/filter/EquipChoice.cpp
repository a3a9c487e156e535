/*
 * Turns the names chosen in an ItemFilter into a set of bits and tests items against it.
 * EquipChoices builds a set for armor, accessories and weapons, and its of() picks the one that
 * fits an item. The four checks are independent, and the caller has to combine them. An empty set
 * fails them, except that ClassCheck still passes what has neither races nor an armor type.
 */
#include "client/inventory/filter/EquipChoice.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/abilities/BaseAbilityClassType.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"

namespace game {

EquipChoice::EquipChoice(const ItemFilter::Values* names) {
    if (!names) return;
    for (const std::string& name : *names) {
        // Names that are no EquipType are skipped. The last member, Guardian, is 30, so every
        // value has a bit in the 32.
        if (const auto value = ItemFilter::find<EquipType>(name))
            values_ |= 1u << static_cast<int32_t>(*value);
    }
}

// Whether the item's grade is chosen. The enumeration has each grade twice: C, Unidentified_C, B and so on.
bool EquipChoice::GradeCheck(const ItemSchema& item) const {
    const ItemData* const data = item.data();
    if (!data || data->grade < GradeType::C || data->grade > GradeType::RS) return false;
    const int32_t place = static_cast<int32_t>(data->grade) - static_cast<int32_t>(GradeType::C);
    // The place counts grades from C, so an unidentified B gives 1 * 2 + 1 = 3, which is
    // Unidentified_B.
    return has(EquipType{place * 2 + (item.unidentified() ? 1 : 0)});
}

std::optional<EquipChoice::EquipType> EquipChoice::valueOf(BaseAbilityClassType type) {
    using enum BaseAbilityClassType;
    // Goes by name, so a class must be spelled alike in both enumerations, and the playable ones
    // must lie between Archer and Guardian.
    return type >= Archer && type <= Guardian ? ItemFilter::find<EquipType>(toText(type)) : std::nullopt;
}

bool EquipChoice::ClassCheck(const ItemData& data) const {
    const auto races = data.getAvailableRaces();
    // Absent and empty differ: absent races fail at once, while empty ones pass if there is no
    // armor type. With an armor type, any_of finds nothing in the empty list and fails.
    if (races.absent()) return false;
    if (races.empty() && !data.ExistArmorType()) return true;
    return std::ranges::any_of(races, [this](const RaceType& race) {
        const ChrData* const row = Data::GetChrData(race);
        const auto value = row ? valueOf(row->classType) : std::nullopt;
        return value && has(*value);
    });
}

bool EquipChoice::OptionCheck(const ItemSchema& item) const {
    const int32_t slots =
        item.optionSlotGrade < ItemSchema::MaxTotalSlotCount ? item.getOptionSlotCount() : 0;
    // The Option members must stay in a row: Option_0 is 21, so two slots give 23, Option_2.
    return has(EquipType{static_cast<int32_t>(EquipType::Option_0) + slots});
}

bool EquipChoice::StrengthenCheck(const ItemSchema& item) const {
    if (item.strengthen > 15) return false;
    // Tested from the top: +10 is not above 10 and falls to Strengthen_6_10, +11 to
    // Strengthen_11_15.
    return has(item.strengthen > 10  ? EquipType::Strengthen_11_15
               : item.strengthen > 5 ? EquipType::Strengthen_6_10
                                     : EquipType::Strengthen_0_5);
}

EquipChoices::EquipChoices(const ItemFilter& filter)
    : armor(filter.getCheckList(ItemFilter::CategoryType::Armor)),
      accessory(filter.getCheckList(ItemFilter::CategoryType::Accessory)),
      weapon(filter.getCheckList(ItemFilter::CategoryType::Weapon)) {}

const EquipChoice& EquipChoices::of(const ItemData& data) const {
    static const EquipChoice none;
    // The slot is asked before the kind, or a weapon of kind Equip would be judged by the armor
    // choice.
    if (data.slot == ItemSlotType::Equip_Weapon) return weapon;
    if (data.kindType == ItemKindType::Accessory) return accessory;
    return data.kindType == ItemKindType::Equip ? armor : none;
}

} // namespace game
