/*
 * Rebuilds the list of hero models from the loaded rows, clearing it first so that a second load
 * leaves no old pointers.
 */
#include "data/characters/looks/ChrModelTable.h"

namespace game {

void ChrModelTable::OnPostLoadData(bool loadFromTable) {
    DataTable::OnPostLoadData(loadFromTable);
    heroModelDatas_.clear();
    for (const ChrModelData* model : GetAll()) {
        if (model->isHero()) heroModelDatas_.push_back(model);
    }
}

} // namespace game
