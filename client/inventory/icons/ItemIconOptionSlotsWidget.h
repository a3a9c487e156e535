#pragma once

#include <vector>

#include "data/items/options/OptionSlotNum.h"
#include "engine/ui/Graphic.h"

namespace game {

class ItemSchemaBase;

// The place of one option on an icon.
class ItemIconOptionSlot : public Component {
public:
    Ref<Image> fill; // shown when it holds an option

    void Set(bool active, bool hasOption);
    COMPONENT
};

// How many options an item can have, and which places are taken.
class ItemIconOptionSlotsWidget : public Component {
public:
    std::vector<Ref<ItemIconOptionSlot>> slots; // by the number of the option

    void Set(OptionSlotNum slotNum); // all empty
    void Set(const ItemSchemaBase& item);
    COMPONENT
};

} // namespace game
