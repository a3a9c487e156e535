#pragma once

#include "core/math/Vector3.h"
#include "engine/objects/Component.h"

namespace game {

// Lets the BattleCamera on the same object look at another place beside a victor while the screen is higher
// than wide: he would stand outside of so narrow a picture.
class UprightVictory : public Component {
public:
    Vector3 uprightAddPos; // in place of its victoryAddPos

    void onEnable() override { place(); }
    void onFrame() override { place(); }
    COMPONENT

private:
    void place();

    bool isUpright_ = false;
};

} // namespace game
