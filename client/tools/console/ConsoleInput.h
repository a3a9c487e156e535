#pragma once

#include "engine/ui/TextInput.h"

namespace game {

// The line of the console. It leaves to that the keys that close it.
class ConsoleInput : public TextInput {
public:
    void onKeys() override;
    COMPONENT
};

} // namespace game
