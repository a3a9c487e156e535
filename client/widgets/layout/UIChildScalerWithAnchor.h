#pragma once

#include "engine/ui/Rect.h"

namespace game {

// Scales its object and moves it as its parent grows. It looks at the parent when it appears.
class UIChildScalerWithAnchor : public Component {
public:
    void updateScale();

    void onCreate() override;
    void onEnable() override { updateScale(); }
    COMPONENT

private:
    const Rect* parentRect() const; // or none

    Vector2 initSize_, initAnchoredPos_, updatedSize_;
};

} // namespace game
