#pragma once

#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "client/inventory/filter/ItemFilter.h"
#include "data/items/CostumeKindType.h"
#include "data/items/ItemKindType.h"
#include "data/items/MaterialType.h"

namespace game {

class Authored;

// What filters offer, in its order: templates/Data/ItemFilterDatas.txt. For a list that the file lacks there
// is that of the whole game.
class ItemFilterDatas : public DataAssetBase<ItemFilterDatas> {
public:
    std::vector<ItemKindType> consumptionKindTypeList;
    std::vector<MaterialType> materialTypeList;
    std::vector<ItemFilter::PetVehicleType> petVehicleTypeList;
    std::vector<CostumeKindType> costumeKindTypeList;

    std::vector<ItemKindType> ConsumptionKindTypeList() const; // without those that are disabled
    const std::vector<MaterialType>& MaterialTypeList() const;
    const std::vector<ItemFilter::PetVehicleType>& PetVehicleTypeList() const;
    const std::vector<CostumeKindType>& CostumeKindTypeList() const;

    static bool isDisabled(ItemKindType kind);

    void authored(Authored& fields);
};

} // namespace game
