/*
 * Reads market categories with their filters and tells which filter an item falls under. A
 * category's first line gives its name and the lines after it the filters, whose values are then
 * compared with an item's slot or kind.
 */
#include "data/store/ExchangeCategoryTable.h"

#include <algorithm>

#include "data/csv/CSVCells.h"
#include "data/items/ItemData.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The names of enumeration members up to the end of the line.
template <class T>
void namesOf(CSVCells& c, std::vector<int32_t>& values) {
    // The values are kept as plain numbers so that one list serves both enumerations. Each passes
    // through T, which lets the cell be read as a member's name.
    c.rest(values, [&](int32_t& value) {
        T member{value};
        c(member);
        value = static_cast<int32_t>(member);
        return member != T::None;
    });
}

} // namespace

bool ExchangeCategoryFilter::Filter(const ItemData& itemData) const {
    // Slot and kind are cast to the number form in which values holds them.
    const auto has = [&](auto value) {
        return std::ranges::find(values, static_cast<int32_t>(value)) != values.end();
    };
    switch (type) {
        case ExchangeCategoryFilterType::SlotType:
            return has(itemData.slot);
        case ExchangeCategoryFilterType::KindType:
            return has(itemData.kindType);
        case ExchangeCategoryFilterType::All:
            return true;
        case ExchangeCategoryFilterType::None:
            break;
    }
    return false;
}

bool ExchangeCategoryFilter::cells(CSVCells& c) {
    c(filterId);
    c(name);
    c(type);
    // The type has to be read first, since it decides which enumeration the remaining names belong
    // to. For All and None no names are read.
    if (type == ExchangeCategoryFilterType::KindType) namesOf<ItemKindType>(c, values);
    if (type == ExchangeCategoryFilterType::SlotType) namesOf<ItemSlotType>(c, values);
    return type != ExchangeCategoryFilterType::None;
}

void ExchangeCategoryFilter::sync(ISynchronizer& s) {
    s.sync("filterId", filterId);
    s.sync("name", name);
    s.syncenum("type", type);
    s.sync("values", values);
}

bool ExchangeCategoryData::cells(CSVCells& c) {
    c(name);
    c.nextLines(filters);
    return !name.empty();
}

void ExchangeCategoryData::sync(ISynchronizer& s) {
    s.sync("name", name);
    s.sync("filters", filters);
}

int32_t ExchangeCategoryTable::GetFilterId(const ItemData& itemData) const {
    for (const ExchangeCategoryData* category : GetAll()) {
        for (const ExchangeCategoryFilter& filter : category->filters) {
            // The first match in table order wins. If a filter of type All has id 0 and a later
            // one that fits has id 3, the result is 3.
            if (filter.filterId != 0 && filter.Filter(itemData)) return filter.filterId;
        }
    }
    return 0;
}

} // namespace game
