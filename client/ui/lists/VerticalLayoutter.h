#pragma once

#include <vector>

#include "engine/ui/Rect.h"

namespace game {

// Beside a vertical group with a fixed set of parts: makes it as high as these want to be together and
// scrolls to its top. Templates call it by the message CalcLayout.
class VerticalLayoutter : public Component {
public:
    std::vector<Ref<Rect>> childs;

    void CalcLayout();
    void onMessage(std::string_view name, const std::any&) override {
        if (name == "CalcLayout") CalcLayout();
    }
    COMPONENT

private:
    float width_ = -1; // that it had at first
};

} // namespace game
