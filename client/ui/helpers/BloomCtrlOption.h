#pragma once

#include "engine/objects/Component.h"

namespace game {

// While it is enabled the interface glows, if the player has chosen the best graphics.
class BloomCtrlOption : public Component {
public:
    void onEnable() override;
    void onDisable() override;
    COMPONENT
};

} // namespace game
