#pragma once

#include "client/ui/lists/SmartGridEx.h"

namespace game {

// A list of cards, whose panel becomes as large as they are together. The first one is the uppermost.
class SmartGridExFreeSize : public SmartGridEx {
public:
    SmartGridExFreeSize() { fromBottom = true; }
    float tempGetSize() const { return getDataLength(); }
    COMPONENT
};

} // namespace game
