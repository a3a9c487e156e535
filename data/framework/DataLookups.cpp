/*
 * Reads rows and values out of the registered tables. The getters of one row pass a table
 * accessor's result and the key to `find`, so a table that is not loaded and a key without a row
 * both give null. The getters that walk a whole table collect pointers to its rows, not copies.
 * GetMaxLevel is stricter: it takes its tables through LoadedTable, which throws when one is not
 * loaded.
 */
#include <algorithm>

#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/characters/looks/FacialAniTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/items/ItemTempObjectTable.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"

// The registry's lookups of single rows and values.
namespace game {

namespace {

template <class Table, class Key>
const typename Table::Row* find(const Table* table, const Key& key) {
    return table ? table->Get(key) : nullptr;
}

} // namespace

const ItemData* Data::GetItemData(ItemType type) {
    // KeyHandler does not count an ItemType as a missing key, so None is turned away here, before
    // the table is asked.
    return type == ItemType::None ? nullptr : find(ItemTable(), type);
}

const ItemTempObjectData* Data::GetItemTempObjectData(ItemType type) {
    return find(ItemTempObjectTable(), type);
}

const PetData* Data::GetPetData(std::string_view id) {
    return find(PetTable(), id);
}

const VehicleData* Data::GetVehicleData(std::string_view id) {
    return find(VehicleTable(), id);
}

const ChrData* Data::GetChrData(const RaceType& race) {
    return find(ChrTable(), race);
}

const ChrData* Data::GetRandomChrDataByTags(std::string_view tag, MersenneTwister& random) {
    std::vector<const ChrData*> tagged;
    // Within Data the plain name ChrTable is the accessor function, so the type needs `game::`.
    if (const game::ChrTable* const races = ChrTable()) {
        for (const ChrData* race : races->GetAll()) {
            if (std::ranges::find(race->tags, tag) != race->tags.end()) tagged.push_back(race);
        }
    }
    // The list is empty when no race has the tag or the table is not loaded.
    return ContainerExtention::Pick(tagged, random);
}

std::vector<const ItemData*> Data::GetItemDataAll() {
    std::vector<const ItemData*> items;
    if (const game::ItemTable* const table = ItemTable()) {
        std::ranges::copy(table->GetAll(), std::back_inserter(items));
    }
    return items;
}

const Dictionary<std::string, const FacialAni*>* Data::GetFacialAniList(std::string_view id) {
    const game::FacialAniTable* const table = FacialAniTable();
    return table ? table->FindGroup(id) : nullptr;
}

int32_t Data::GetMaxLevel(int32_t gameServerIdx) {
    const auto& parameters = LoadedTable<game::GameParameters>();
    const int32_t* const ofServer = parameters.maxLevelByServerIdx.find(gameServerIdx);
    const int32_t ofCurve = LoadedTable<game::LevelTable>().GetMaxLevel(parameters.monsterExpTableId);
    // A server without an entry, or with 0, has no limit of its own. With a curve that ends at 80,
    // a server value of 60 gives 60, while 100 or 0 gives 80.
    return ofServer && *ofServer != 0 ? std::min(*ofServer, ofCurve) : ofCurve;
}

} // namespace game
