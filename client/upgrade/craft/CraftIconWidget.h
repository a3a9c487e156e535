#pragma once

#include <functional>

#include "data/items/ItemType.h"
#include "engine/ui/Graphic.h"

namespace game {

// The thing that a recipe makes. A cover lies over it while the character cannot use the recipe.
class CraftIconWidget : public Component {
public:
    Ref<Image> icon;
    Ref<SceneObject> notFound;
    std::function<void(ItemType itemType)> onClickCallback; // for a recipe that can be used

    void Set(ItemType itemType, bool isAvailable, std::function<void(ItemType itemType)> onClick);
    ItemType itemType() const { return itemType_; }

    void onCreate() override;
    COMPONENT

private:
    void onClickItem();

    ItemType itemType_ = ItemType::None;
    bool available_ = false;
};

} // namespace game
