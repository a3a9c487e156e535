#pragma once

#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Parts.h"

namespace game {

// The towns, to which the character can go from anywhere for warp points.
class ReturnToTownWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;

    bool closeOthers() const override { return false; }
    void DoInvalidate() override;
    COMPONENT
};

// A town in the list of ReturnToTownWindow.
class ReturnToTownItem : public Component {
public:
    Ref<Label> fieldName;
    Ref<PriceLabel> price;
    Ref<Button> Btn_Go;

    void Set(const std::string& fieldId);
    COMPONENT
};

} // namespace game
