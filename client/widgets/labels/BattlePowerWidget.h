#pragma once

#include "engine/ui/Label.h"

namespace game {

// How strong somebody is, as one number.
class BattlePowerWidget : public Component {
public:
    Ref<Label> tmp_power;

    void Set(int64_t val);
    COMPONENT
};

} // namespace game
