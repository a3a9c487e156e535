#pragma once

#include <vector>

#include "engine/ui/Button.h"

namespace game {

// The enter key answers a question: it clicks the first of these buttons that is shown, unless something lies
// over it.
//
//     object()->add<EnterKey>()->buttons = {Btn_Ok, Btn_Yes};
class EnterKey : public Component {
public:
    std::vector<Ref<Button>> buttons;

    void onFrame() override;
    COMPONENT
};

} // namespace game
