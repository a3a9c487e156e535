/*
 * Syncs the shared tutorial images and finds the type of one by its file name, searching the
 * loaded table row by row.
 */
#include "data/tutorials/TutorialTextureTable.h"

#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

void TutorialTextureData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("texture", texture);
}

TutorialTextureType TutorialTextureTable::GetId(std::string_view imageName) {
    // The slash and the dot make the whole name count: "arrow" fits "ui/arrow.png" but not
    // "ui/big_arrow.png" or "ui/arrow2.png".
    const std::string file = "/" + std::string(imageName) + ".";
    for (const TutorialTextureData* row : Data::TutorialTextureTable()->GetAll()) {
        if (row->texture.assetname().find(file) != std::string::npos) return row->id;
    }
    return TutorialTextureType::Custom;
}

} // namespace game
