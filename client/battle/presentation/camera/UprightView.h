#pragma once

#include "client/battle/presentation/camera/ViewConfig.h"
#include "client/widgets/layout/UprightChange.h"
#include "core/math/Vector3.h"

namespace game {

// What the BattleCamera on the same object does otherwise while the screen is higher than wide. So narrow a
// picture would show nobody who fights from the side, and a victor would stand outside of it.
class UprightView : public UprightChange {
public:
    ViewConfig uprightConfig; // in place of its defaultViewConfig
    Vector3 uprightAddPos;    // in place of its victoryAddPos
    COMPONENT

protected:
    void change(bool isUpright) override;
};

} // namespace game
