#pragma once

#include <cstdint>

#include "client/ui/display/Progress.h"

namespace game {

class ItemSchemaBase;

// How worn out an item is.
class ItemDurabilityWidget : public Component {
public:
    Ref<Progress> gauge;
    Ref<Slider> changed; // the other end of a change

    // Also what a change would make of it: a repair lies before the bar, a loss behind it.
    void Set(const ItemSchemaBase& item, int32_t delta = 0);
    COMPONENT
};

} // namespace game
