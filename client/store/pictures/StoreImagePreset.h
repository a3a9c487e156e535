#pragma once

#include <string>
#include <vector>

#include "client/widgets/IconManager.h"
#include "engine/assets/DataAsset.h"

namespace game {

// The picture of an entry that is made of several: what is in them, in the order of a template that says
// where they are. Its name is that of its file in the folder "Shop/Preset".
class StoreImagePreset : public DataAsset {
public:
    struct StoreImagePresetElem {
        TexturePath texturePath; // where there is no icon
        IconManager::IconType iconType = IconManager::IconType::NONE;
        std::string iconId; // an item, pet or vehicle; empty for none
        void authored(Authored& fields);
    };

    std::vector<StoreImagePresetElem> storeImagePresetElems;
    std::string templateId; // a template in Ui/Shop

    void authored(Authored& fields) override;
};

} // namespace game
