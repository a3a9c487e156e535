#pragma once

#include "client/inventory/icons/ItemIconWidget.h"
#include "data/craft/CraftMaterial.h"

namespace game {

class ItemCraftWindow;

// A material that a recipe takes, with how much of it there is.
class ItemCraftMaterial : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_count, tmp_itemname;
    Color enoughColor{1, 1, 1, 1}, notenoughColor{1, 0, 0, 1};
    Ref<SceneObject> empty; // shown in a place without one

    // None leaves the place empty.
    void Set(const CraftMaterial* material, ItemCraftWindow* window);

    void onCreate() override;
    COMPONENT

private:
    void OnClick();

    CraftMaterial mainmat_;
    Ref<ItemCraftWindow> wnd_;
};

} // namespace game
