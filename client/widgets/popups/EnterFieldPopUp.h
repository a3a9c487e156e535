#pragma once

#include <string>

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// Where the hero is now.
class EnterFieldPopUp : public PopUpBase {
public:
    void Show(const std::string& /*fieldId*/) {}
    COMPONENT
};

} // namespace game
