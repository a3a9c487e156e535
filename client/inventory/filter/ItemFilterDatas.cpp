/*
 * Answers which item kinds, materials, grades and costume kinds filters offer. An authored list
 * replaces the default as a whole; the default steps in only when that list is empty, so a partly
 * filled one is not completed. The consumption kinds are also checked against the table of
 * disabled kinds at each call, which is why that getter returns a new vector while the others
 * return references to lasting lists.
 */
#include "client/inventory/filter/ItemFilterDatas.h"

#include "data/framework/Data.h"
#include "data/items/DisabledKindTypeTable.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(ItemFilterDatas, consumptionKindTypeList, materialTypeList, petVehicleTypeList,
                costumeKindTypeList)

bool ItemFilterDatas::isDisabled(ItemKindType kind) {
    const auto* const table = Data::DisabledKindTypeTable();
    // Without the table no kind counts as disabled.
    return table && table->Get(kind);
}

std::vector<ItemKindType> ItemFilterDatas::ConsumptionKindTypeList() const {
    using enum ItemKindType;
    std::vector<ItemKindType> kinds = consumptionKindTypeList;
    if (kinds.empty()) {
        // Written out by hand, so a new kind is not offered by default until it is added here.
        kinds = {Box,           SendMailBox,    StrengthenStone,    HPPotion,       MPPotion,
                 OptionStone,   GuildRaidStone, Consumption,        RecoverDurable, GaurdDurable,
                 GuildGive,     TicketStore,    TicketChaosDungeon, FatiguePotion,  UseItem,
                 StrengthenPet, SummonPet,      SummonVehicle,      Praysuccess,    PromoteStonePet,
                 ExpPotion,     Rename,         TempObject,         WeddingRing,    Quest};
    }
    // Comes after the default is filled in, so that authored and default lists are both cleared of
    // disabled kinds.
    std::erase_if(kinds, isDisabled);
    return kinds;
}

// All members of an enumeration but None.
template <class T>
static std::vector<T> allOf() {
    std::vector<T> all = EnumUtil<T>::GetValues();
    // T{} is the member with the value 0, so None has to be 0.
    std::erase(all, T{});
    return all;
}

const std::vector<MaterialType>& ItemFilterDatas::MaterialTypeList() const {
    static const auto all = allOf<MaterialType>();
    return materialTypeList.empty() ? all : materialTypeList;
}
const std::vector<ItemFilter::PetVehicleType>& ItemFilterDatas::PetVehicleTypeList() const {
    // Does not use allOf: this enumeration has no None, and its 0 is C, which would be lost.
    static const auto all = EnumUtil<ItemFilter::PetVehicleType>::GetValues();
    return petVehicleTypeList.empty() ? all : petVehicleTypeList;
}
const std::vector<CostumeKindType>& ItemFilterDatas::CostumeKindTypeList() const {
    static const auto all = allOf<CostumeKindType>();
    return costumeKindTypeList.empty() ? all : costumeKindTypeList;
}

} // namespace game
