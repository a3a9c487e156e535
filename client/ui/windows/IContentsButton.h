#pragma once

#include "client/ui/windows/WidgetBase.h"

namespace game {

// A button that leads to a part of the game which may still be locked. A window has it look at every show.
class IContentsButton : public WidgetBase {
public:
    virtual void check() = 0;
    COMPONENT
};

} // namespace game
