#pragma once

#include "engine/ui/Label.h"

namespace game {

class ItemData;

// Whether the player's character belongs to those who can wear a thing.
class ItemAvailableClassesWidget : public Component {
public:
    Ref<Label> available;

    void Show(const ItemData& itemData); // hidden for what nobody wears
    COMPONENT
};

} // namespace game
