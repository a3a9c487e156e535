#pragma once

#include <string>

#include "engine/ui/Pointer.h"

namespace game {

// Lets a template call operations by name when the pointer does something with an element, as Button does for
// a click. The object and those above it get the message; an empty one is not sent.
class PointerMessages : public Component, public IPointerDown, public IPointerEnter, public IPointerExit {
public:
    std::string downMessage, enterMessage, exitMessage;

    void onPointerDown(PointerEvent&) override { send(downMessage); }
    void onPointerEnter(PointerEvent&) override { send(enterMessage); }
    void onPointerExit(PointerEvent&) override { send(exitMessage); }
    COMPONENT

private:
    void send(const std::string& message) {
        if (!message.empty()) object()->sendUp(message);
    }
};

} // namespace game
