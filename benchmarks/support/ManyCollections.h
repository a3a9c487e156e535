#pragma once

#include <memory>
#include <utility>

#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"

namespace game {

// Puts so many collections in place of the sample ones; fill(row) says what they are.
template <class Fill>
const CollectionTable& addCollections(int32_t count, Fill fill) {
    auto table = std::make_unique<CollectionTable>();
    for (int32_t id = 1; id <= count; ++id) {
        auto row = std::make_unique<CollectionData>();
        row->id = id;
        fill(*row);
        table->Add(std::move(row));
    }
    table->OnPostLoadData(false);
    Data::SetTable(typeid(CollectionTable), std::move(table));
    return *Data::CollectionTable();
}

} // namespace game
