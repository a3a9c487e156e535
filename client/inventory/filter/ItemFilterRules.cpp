/*
 * Decides for one purpose whether a filter takes an item, a material, a pet or a vehicle. Things
 * that do not fit the purpose are refused before the filter is asked. Answers that depend on the
 * type alone are kept in known_ by its data, which works because purpose and filter are fixed for
 * the life of the object; what differs from piece to piece is tested each time.
 */
#include "client/inventory/filter/ItemFilterRules.h"

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/MaterialTypeTable.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

ItemFilterRules::ItemFilterRules(WidgetType purpose, const ItemFilter& filter)
    : purpose_(purpose), filter_(filter), choices_(filter) {}

// --- Equipment and costumes ---

bool ItemFilterRules::takes(const ItemSchema& item) {
    const ItemData* const data = item.data();
    if (!data) return false;
    if (purpose_ == WidgetType::CostumeSell) {
        const auto [known, isNew] = known_.try_emplace(data);
        // toText gives the same names that the option widget stores as values of this category.
        if (isNew)
            known->second = filter_.has(CategoryType::CostumeKindType, toText(GetCostumeKindType(*data)));
        return known->second;
    }
    return purpose_ != WidgetType::PetSell && purpose_ != WidgetType::VehicleSell && CheckItem(item);
}

bool ItemFilterRules::CheckItem(const ItemSchema& item) {
    const EquipChoice& choice = choices_.of(*item.data());
    // Grade, options and strengthening belong to the single piece, so they stay outside known_.
    // Only the class check below is a matter of the type. The data is not null here, as takes has
    // tested it.
    if (!choice.GradeCheck(item) || !choice.OptionCheck(item) || !choice.StrengthenCheck(item)) return false;
    const auto [known, isNew] = known_.try_emplace(item.data());
    if (isNew) known->second = choice.ClassCheck(*item.data());
    return known->second;
}

// Each costume slot has two kinds, a normal and a premium one. Costumes with an effect are premium.
CostumeKindType ItemFilterRules::GetCostumeKindType(const ItemData& data) {
    using enum ItemSlotType;
    const auto kindFrom = [&](ItemSlotType first) {
        // The first slot without buffs gives 1 + 0 + 0 = 1, the second with buffs 1 + 2 + 1 = 4.
        // This relies on slots and kinds being in the same order. Both ranges count from their own
        // first slot, so a sub slot gets the kind of its counterpart.
        const int32_t place = static_cast<int32_t>(data.slot) - static_cast<int32_t>(first);
        return CostumeKindType{1 + 2 * place + (data.buffs.empty() ? 0 : 1)};
    };
    if (data.slot >= Costume_Set && data.slot <= Costume_HeadUp) return kindFrom(Costume_Set);
    if (data.slot >= Costume_Set_Sub && data.slot <= Costume_HeadUp_Sub) return kindFrom(Costume_Set_Sub);
    return CostumeKindType::None;
}

// --- What stacks ---

bool ItemFilterRules::takes(const MaterialSchema& material) {
    // Feeding goes by the number of the material alone and needs no data.
    if (isFeeding()) return CheckMaterial(material.type());
    const ItemData* const data = material.data();
    if (!data || purpose_ != WidgetType::InventorySell) return false;
    const auto [known, isNew] = known_.try_emplace(data);
    if (isNew) known->second = isSold(*data);
    return known->second;
}

bool ItemFilterRules::CheckMaterial(int32_t type) const {
    constexpr int32_t firstFood = 4809; // four items that give pets experience
    // Type 4811 gives 2. Other numbers make a meaningless value here, but the range is tested
    // before its text is looked up.
    const auto food = ItemFilter::PetVehicleConsumableType{type - firstFood};
    return type >= firstFood && type < firstFood + 4 && filter_.has(CategoryType::Consumable, toText(food));
}

bool ItemFilterRules::isSold(const ItemData& data) const {
    auto category = ItemFilter::categoryOf(data.kindType);
    // The kind Material is too coarse for the filter, so the table supplies the finer category. A
    // material without a row there is not sold.
    if (category == CategoryType::Material) {
        const MaterialTypeData* const row = Data::MaterialTypeTable()->Get(data.id);
        category = row ? ItemFilter::categoryOf(row->materialType) : std::nullopt;
    }
    return category && filter_.has(*category, toText(data.id));
}

// --- Companions ---

bool ItemFilterRules::takes(const PetSchema& pet) const {
    // Pets are chosen by grade, not one by one. Vehicles below work the same way.
    const PetData* const data = pet.data();
    return purpose_ == WidgetType::PetSell && data && filter_.has(CategoryType::Pet, toText(data->grade));
}
bool ItemFilterRules::takes(const VehicleSchema& vehicle) const {
    const VehicleData* const data = vehicle.data();
    return purpose_ == WidgetType::VehicleSell && data &&
           filter_.has(CategoryType::Vehicle, toText(data->grade));
}

} // namespace game
