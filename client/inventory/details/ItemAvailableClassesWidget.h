#pragma once

#include "engine/ui/Label.h"

namespace game {

class ItemData;

// Whether the player's character belongs to those who can wear a thing. A tap tells who they are.
class ItemAvailableClassesWidget : public Component {
public:
    static constexpr Color color_available{0.8f, 1, 1, 1}, color_notavailable{1, 0.2f, 0.4f, 1};

    Ref<Label> available;

    void Show(const ItemData& itemData); // hidden for what nobody wears
    void OnClick();

    void onCreate() override;
    COMPONENT

private:
    const ItemData* itemData_ = nullptr; // none while it is hidden
};

} // namespace game
