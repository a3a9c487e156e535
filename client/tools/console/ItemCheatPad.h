#pragma once

#include "engine/objects/Component.h"

namespace game {

class Button;
class ItemData;
class Label;
class OptionSlider;
class TabMenu;

// Gives the game master an item with the qualities that he chooses. It is a part of the console.
class ItemCheatPad : public Component {
public:
    // Flags of the item.
    Ref<TabMenu> Damaged, Belong, InitialCostume, NoSell, NoTrade, NoImprint, Gotcha, NoWrapping, NoStorage,
        Unidentified;
    Ref<OptionSlider> strengthen, tier, optionSlotNum, count;
    Ref<Button> Btn_Confirm;
    Ref<Label> title; // the item's name

    // What was chosen for the last item stays, also what this one has no control for.
    void Show(const ItemData& item);
    void OnConfirm();

    void onCreate() override;
    COMPONENT

private:
    const ItemData* item_ = nullptr;
};

} // namespace game
