#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "client/inventory/filter/EquipChoice.h"
#include "data/items/CostumeKindType.h"

namespace game {

class MaterialSchema;
class PetSchema;
class VehicleSchema;

// What a filter takes of the things that a character has. It remembers what it has found out about their
// types, so make one for a whole list:
//
//     const auto toSell = ItemFilterRules(ItemFilter::WidgetType::InventorySell, filter).of(bag.items);
//
// What is locked or cannot be sold is the caller's business.
class ItemFilterRules {
public:
    using WidgetType = ItemFilter::WidgetType;
    using CategoryType = ItemFilter::CategoryType;

    ItemFilterRules(WidgetType purpose, const ItemFilter& filter); // the filter stays meanwhile

    bool takes(const ItemSchema& item);
    bool takes(const MaterialSchema& material);
    bool takes(const PetSchema& pet) const;
    bool takes(const VehicleSchema& vehicle) const;

    // The things that the filter takes, in the order of the list, of which some may be null.
    template <class Thing>
    std::vector<std::shared_ptr<Thing>> of(const std::vector<std::shared_ptr<Thing>>& things) {
        std::vector<std::shared_ptr<Thing>> taken;
        for (const auto& each : things) {
            if (each && takes(*each)) taken.push_back(each);
        }
        return taken;
    }

    // None for what is no costume.
    static CostumeKindType GetCostumeKindType(const ItemData& data);

private:
    bool isFeeding() const {
        return purpose_ == WidgetType::PetLevelUp || purpose_ == WidgetType::VehicleLevelUp;
    }
    bool CheckItem(const ItemSchema& item);
    bool CheckMaterial(int32_t type) const;
    bool isSold(const ItemData& data) const;

    const WidgetType purpose_;
    const ItemFilter& filter_;
    const EquipChoices choices_;
    std::unordered_map<const ItemData*, bool> known_; // what a type says by itself
};

} // namespace game
