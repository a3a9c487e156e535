#pragma once

#include "client/ui/windows/WidgetWindow.h"
#include "engine/ui/Button.h"

namespace game {

// A guest's way to an account of his own.
class OptionAccountWindow : public WidgetWindow {
public:
    Ref<Button> Btn_Google, Btn_Facebook; // enabled for guests only

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
