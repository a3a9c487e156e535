#pragma once

#include <vector>

#include "engine/ui/ScrollView.h"

namespace game {

// Beside a scroll view that is moved sideways: when it is let go it runs to the nearest page.
class SmartGrid_Magnetic : public Component, public IPointerDrag {
public:
    float mageticPower = 0.1f;       // how hard it pulls: with 0.1 each frame covers a tenth of the way
    float moveTime = 1;              // what a frame counts for, up to 1
    std::vector<float> targetValues; // where the pages are, from 0 at the left end to 1

    int32_t getCurPage() const { return targetNum_; }
    // Templates call them by these names.
    void prevPageMove();
    void nextPageMove();

    void onFrame() override;
    void onDragBegin(PointerEvent&) override { moving_ = false; }
    void onDrag(PointerEvent&) override {}
    void onDragEnd(PointerEvent&) override;
    void onMessage(std::string_view name, const std::any&) override;
    COMPONENT

private:
    ScrollView* scroll() const { return object()->get<ScrollView>(); }
    void moveTo(int32_t page);

    int32_t targetNum_ = 0;
    bool moving_ = false;
};

} // namespace game
