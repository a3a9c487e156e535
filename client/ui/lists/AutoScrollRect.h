#pragma once

#include "engine/ui/ScrollView.h"

namespace game {

// Beside a scroll view: it begins at the same place whenever it is shown, and can only be pulled past its
// ends while there is something to scroll.
class AutoScrollRect : public Component {
public:
    bool autoLock = true;
    bool autoPositionSet = true;
    Vector2 autoPositionSetValue{0, 1}; // the upper left end

    void ResetPosition();
    void onEnable() override { ResetPosition(); }
    void onFrame() override;
    COMPONENT

private:
    ScrollView* scrollRect();
    Ref<ScrollView> scrollRect_;
};

} // namespace game
