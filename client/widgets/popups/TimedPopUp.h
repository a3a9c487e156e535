#pragma once

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// Something that appears by itself and goes by itself. Each has a place of its own on the screen: see
// templates/Ui/PopUps/.
class TimedPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds: see Close

    COMPONENT

protected:
    void ShowForAWhile(); // from its beginning also when it is shown
};

} // namespace game
