#pragma once

#include "client/ui/lists/SmartGridEx.h"

namespace game {

// A list of cards, whose panel becomes as large as they are together.
class SmartGridExFreeSize : public SmartGridEx {
public:
    float tempGetSize() const { return getDataLength(); }
    COMPONENT
};

} // namespace game
