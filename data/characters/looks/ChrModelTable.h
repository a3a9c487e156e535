/*
 * Keeps, beside the table of models by race, a list of just those for which isHero() holds,
 * refilled after each load.
 */
#pragma once

#include "data/characters/looks/ChrModelData.h"
#include "data/framework/DataTable.h"

namespace game {

class ChrModelTable : public DataTable<ChrModelData, RaceType> {
public:
    void OnPostLoadData(bool loadFromTable) override;

    // The models of characters.
    const std::vector<const ChrModelData*>& GetHeroModelDatas() const { return heroModelDatas_; }

private:
    std::vector<const ChrModelData*> heroModelDatas_;
};

} // namespace game
