/*
 * Turns an entry into the rows that it can give, by its type: a single row becomes a list of one,
 * a group the list that its table has for it. A missing row, group or table and a type of another
 * kind all end in an empty list, so callers need no separate test for them.
 */
#include "data/rewards/RewardItemGoods.h"

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/rewards/RewardItem.h"

namespace game {

namespace {

using Type = RewardItem::Type;

// Keeps null out of the list: a row that was not found gives no element at all.
template <class Row>
std::vector<const Row*> listOf(const Row* row) {
    if (!row) return {};
    return {row};
}

// Copies the table's list, since the table hands out a pointer to it, which is null for a group it
// does not have.
template <class Table>
std::vector<const typename Table::Row*> groupOf(const Table* table, std::string_view group) {
    const auto* const rows = table ? table->getListsByGroup(group) : nullptr;
    if (!rows) return {};
    return *rows;
}

} // namespace

std::vector<const ItemData*> RewardItemGoods::items(const RewardItem& entry) {
    switch (entry.type) {
        case Type::Item:
            // Goes through the entry, so a row set with setItemData() counts here too.
            return listOf(entry.itemData());
        case Type::ItemGroup:
        case Type::ItemGroupQuest:
        case Type::ItemGroupStore: {
            const ItemTable* const table = Data::ItemTable();
            if (!table) return {};
            return table->getItemsByGroup(entry.group);
        }
        default:
            return {};
    }
}

std::vector<const PetData*> RewardItemGoods::pets(const RewardItem& entry) {
    if (entry.type == Type::Pet) return listOf(Data::GetPetData(entry.petId));
    if (entry.type == Type::PetGroup) return groupOf(Data::PetTable(), entry.group);
    return {};
}

std::vector<const VehicleData*> RewardItemGoods::vehicles(const RewardItem& entry) {
    if (entry.type == Type::Vehicle) return listOf(Data::GetVehicleData(entry.vehicleId));
    if (entry.type == Type::VehicleGroup) return groupOf(Data::VehicleTable(), entry.group);
    return {};
}

} // namespace game
