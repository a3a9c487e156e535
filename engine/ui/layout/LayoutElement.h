#pragma once

#include "engine/ui/Watched.h"

namespace game {

// What an element would like to measure along one axis. A negative number is no opinion.
struct LayoutSize {
    float minimum = -1;
    float preferred = -1;
    float flexible = -1; // its share of what is left over
};

// A component that says how large its object should be. Where several do, each number is that of the highest
// priority, and the largest among equals.
class ILayoutElement {
public:
    virtual LayoutSize layoutWidth() { return {}; }
    // Asked when the element has its width.
    virtual LayoutSize layoutHeight() { return {}; }
    virtual int32_t layoutPriority() const { return 0; }

protected:
    ~ILayoutElement() = default;
};

// Says it with fixed numbers.
class LayoutElement : public Component, public ILayoutElement {
public:
    Watched<float> minWidth{this, -1}, minHeight{this, -1};
    Watched<float> preferredWidth{this, -1}, preferredHeight{this, -1};
    Watched<float> flexibleWidth{this, -1}, flexibleHeight{this, -1};
    Watched<int32_t> priority{this, 1};
    Watched<bool> ignoreLayout{this}; // groups leave it where it is

    LayoutSize layoutWidth() override { return {minWidth, preferredWidth, flexibleWidth}; }
    LayoutSize layoutHeight() override { return {minHeight, preferredHeight, flexibleHeight}; }
    int32_t layoutPriority() const override { return priority; }
    COMPONENT
};

} // namespace game
