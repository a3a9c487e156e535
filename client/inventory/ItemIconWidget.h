#pragma once

#include <functional>

#include "engine/ui/Graphic.h"

namespace game {

class ItemData;
class RaceType;

// An item as a picture on a ground that tells its grade. A tap may do something.
class ItemIconWidget : public Component {
public:
    Ref<Image> icon;
    Ref<SceneObject> selected; // shown while it is chosen
    std::function<void(const ItemData& item)> callback;

    void Set(const ItemData& newItem, const RaceType& race); // as that race wears it
    const ItemData* item() const { return item_; }

    void onCreate() override;
    COMPONENT

private:
    const ItemData* item_ = nullptr;
};

} // namespace game
