#pragma once

#include <vector>

#include "client/battle/presentation/pools/UITemplatePool.h"
#include "engine/ui/Graphic.h"

namespace game {

class StoreImagePreset;

// Places for the pictures of a preset, lent by StoreImagePresetLoader.
class StoreImageTemplate : public UIPooledObject {
public:
    std::vector<Ref<Image>> storeImageTemplateElems;

    // Those for which the preset has nothing are hidden.
    void Set(const StoreImagePreset& preset);
    COMPONENT
};

} // namespace game
