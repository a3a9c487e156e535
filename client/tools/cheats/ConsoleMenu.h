#pragma once

#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"

namespace game {

// The commands that game masters choose from lists, beside the console's log.
class ConsoleMenu : public Component {
public:
    Ref<SmartGrid> commandGrid; // rows with a label
    Ref<Button> Btn_back;
    Ref<Label> menuName;
    Ref<TextInput> filter;

    void Init() {} // each time the console is shown

    COMPONENT
};

} // namespace game
