#pragma once

#include <functional>

#include "client/inventory/icons/ItemIconWidget.h"
#include "data/craft/CraftMaterial.h"

namespace game {

class SpecialCraftData;

// What the lists of the special craft window consist of: a recipe,
class SpecialCraftDataWidget : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name, tmp_reqLevel; // the second one tells what it is made of
    Ref<SceneObject> selected;
    std::function<void(const SpecialCraftData*)> callback;

    void Set(const SpecialCraftData* recipe, bool isSelected, bool force); // the same one again needs force

    void onCreate() override;
    COMPONENT

private:
    const SpecialCraftData* data_ = nullptr;
};

// an item to choose,
class SpecialSelectItemWidget : public Component {
public:
    Ref<ItemIconWidget> icon;
    std::function<void(uint64_t itemId)> onClickCurItem;

    void Set(uint64_t itemId, bool isSelected);

    void onCreate() override;
    COMPONENT
};

// and a material.
class SpecialCraftResWidget : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name;
    Color enoughColor{1, 1, 1, 1}, notenoughColor{1, 0, 0, 1};

    void Set(const CraftMaterial& material);
    COMPONENT
};

} // namespace game
