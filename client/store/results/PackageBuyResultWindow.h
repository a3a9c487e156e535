#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

// All that was in a package. It is opened with the RewardInfo.
class PackageBuyResultWindow : public ModalWindow {
public:
    Ref<SmartGrid> itemGrid;
    Ref<Layout> pointGrid;
    Ref<Button> Btn_Confirm;

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
