#pragma once

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

// What an option stone can add to an item, in short: one ability, and how little or much of it.
class GetAbilityWidget : public Component {
public:
    Ref<SmartGrid> grid;

    void SetItem(ItemType type, const RaceType& raceType); // one without options changes nothing
    COMPONENT
};

// A line of ItemOptionStoneRateWindow.
class ItemOptionStoneRateElem : public Component {
public:
    Ref<Label> tmp_type, tmp_val, tmp_prob;
    COMPONENT
};

// All that an option stone can add, and how likely each is.
class ItemOptionStoneRateWindow : public WidgetBase {
public:
    Ref<SmartGrid> probGridNormal;
    ItemType stone{}; // set before it is shown

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
