#pragma once

#include "data/characters/looks/ChrModelData.h"
#include "data/framework/DataTable.h"

namespace game {

class ChrModelTable : public DataTable<ChrModelData, RaceType> {
public:
    // The models of characters, which have a kind of armour and of body.
    std::vector<const ChrModelData*> GetHeroModelDatas() const;
};

} // namespace game
