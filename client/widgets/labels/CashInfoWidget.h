#pragma once

#include "engine/ui/Label.h"

namespace game {

// A note on money that no edition shows.
class CashInfoWidget : public Component {
public:
    Ref<Label> tmp_info;

    void onEnable() override { object()->setActive(false); }
    COMPONENT
};

} // namespace game
