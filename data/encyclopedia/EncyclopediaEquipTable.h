#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/encyclopedia/EncyclopediaTableBase.h"
#include "data/framework/CachedData.h"
#include "data/items/GradeType.h"
#include "data/items/ItemSlotType.h"
#include "data/items/ItemType.h"

namespace game {

class ItemData;

// A piece of equipment with its other forms.
class EncyclopediaEquipData : public CSVTableDataMultiLine, public IData<ItemType>, public IEncyclopediaData {
public:
    ItemType id = ItemType::None;
    ItemType craftedId = ItemType::None;   // the same as it is crafted
    ItemType noLimitedId = ItemType::None; // and without limits
    GradeType grade = GradeType::None;
    ItemSlotType slot = ItemSlotType::None;
    uint32_t availableRaceTypeFlag = 0; // as ItemData::getAvailableRacesFlag

    // The rows of the three items; null for none.
    const ItemData* data() const;
    const ItemData* crafted() const;
    const ItemData* nolimited() const;

    ItemType GetId() const override { return id; }
    void SetId(ItemType value) override { id = value; }
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

private:
    CachedData<ItemType, ItemData> data_, crafted_, nolimited_;
};

// Equipment by the classes that wear it, and of these by slot.
class EncyclopediaEquipTable : public EncyclopediaTableBase<EncyclopediaEquipData, ItemType> {
public:
    std::vector<std::string> GetSubFilters(std::string_view subCategory) const override;

protected:
    std::vector<std::string> BuildSubCategories(bool isManager) const override;
    Entries BuildList(const std::string& subCategory, const std::string& subFilter) const override;
};

} // namespace game
