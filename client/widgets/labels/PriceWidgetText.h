#pragma once

#include <cstdint>

#include "core/generic/Enum.h"
#include "engine/ui/Label.h"

namespace game {

// A price in one line of text: what is paid, as a sprite of the font, and how much of it. Both stand side by
// side in the room of this object.
class PriceWidgetText : public Component {
public:
    GAME_NESTED_ENUM(Align, Left, Center, Right)

    Ref<Label> icontext, tmp_num;
    int32_t space = 5; // between both
    Align align = Align::Center;

    void Layout(); // after the number has changed

    void onEnable() override { Layout(); }
    COMPONENT
};

} // namespace game
