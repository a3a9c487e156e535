#pragma once

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Label.h"

namespace game {

// A line of ItemIdentifyConfirmWindow.
class ItemIdentifyProbElem : public Component {
public:
    Ref<Label> tmp_tier, tmp_prob;
    COMPONENT
};

// How likely each tier is for an item that is identified, in either way.
class ItemIdentifyConfirmWindow : public WidgetBase {
public:
    Ref<SmartGrid> probGridNormal, probGridHighclass;

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
