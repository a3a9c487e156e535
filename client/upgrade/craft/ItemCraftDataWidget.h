#pragma once

#include <functional>

#include "client/inventory/details/ItemAvailableClassesWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "engine/ui/Button.h"

namespace game {

class CraftData;
class CraftNotifierWidget;

// A recipe in the list of the craft window.
class ItemCraftDataWidget : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name, tmp_job, tmp_reqLevel;
    Ref<Button> noExp; // there while the character learns nothing from it any more
    Color enoughColor{1, 1, 1, 1}, notenoughColor{1, 0, 0, 1}; // of the level that it takes
    Ref<ItemAvailableClassesWidget> availableClass;            // may be absent
    Ref<SceneObject> selected;
    Ref<CraftNotifierWidget> notifier; // it is new; may be absent
    std::function<void(const CraftData*)> callback;

    // The same recipe again needs `force`. None empties the row.
    void Set(const CraftData* recipe, bool isSelected, bool force);
    const CraftData* data() const { return data_; }

    // Whether the character learns nothing from a recipe that others gain experience by.
    static bool givesNoExp(const CraftData& recipe);
    static void tellNoExp(const CraftData& recipe);

    void onCreate() override;
    COMPONENT

private:
    void OnClick();
    void OnNoExp();

    const CraftData* data_ = nullptr;
};

} // namespace game
