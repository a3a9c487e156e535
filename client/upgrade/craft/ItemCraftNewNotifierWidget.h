#pragma once

#include "client/inventory/icons/ItemIconWidget.h"
#include "data/characters/JobType.h"

namespace game {

class CraftData;

// Tells that the character has learned a recipe. A tap puts it away.
class ItemCraftNewNotifierWidget : public Component {
public:
    Ref<ItemIconWidget> itemIcon;
    Ref<Label> tmp_name;
    UI::EnumTable table{EnumUtil<JobType>::table()}; // its looks by job

    void Show(const CraftData& recipe);

    void onCreate() override;
    COMPONENT
};

} // namespace game
