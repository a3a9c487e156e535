#include "data/characters/looks/ChrModelTable.h"

namespace game {

std::vector<const ChrModelData*> ChrModelTable::GetHeroModelDatas() const {
    std::vector<const ChrModelData*> models;
    for (const ChrModelData* model : GetAll()) {
        if (model->armorType != ArmorType::None && model->heroType != HeroType::None) models.push_back(model);
    }
    return models;
}

} // namespace game
