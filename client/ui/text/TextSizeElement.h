#pragma once

#include "engine/ui/Label.h"

namespace game {

// Makes its object as high as a label needs in the width that it has.
class TextSizeElement : public Component, public ILayoutElement {
public:
    Ref<Label> sizedText;
    float baseHeight = 23; // the least

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int32_t layoutPriority() const override { return 1; }
    COMPONENT
};

} // namespace game
