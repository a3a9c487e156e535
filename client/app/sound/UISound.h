#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "engine/objects/Component.h"

namespace game {

// The sound of an element of the interface.
class UISound : public Component {
public:
    GAME_NESTED_ENUM(UIEventType, Click, Enable)

    UIEventType EventType = UIEventType::Click; // when it is heard: at a click, or when the element appears
    std::string soundid;

    void OnClick(); // the control's handler calls it
    void onEnable() override;
    COMPONENT
};

} // namespace game
