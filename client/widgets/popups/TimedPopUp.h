#pragma once

#include <functional>

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// Something that appears by itself and goes by itself. They take turns: see NewsLane.
class TimedPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds: see Close

    COMPONENT

protected:
    // When its turn comes. By then it has its texts and pictures, but for those that `fill` gives it.
    void ShowForAWhile(std::function<void()> fill = {});
    void ShowAtOnce(); // the same for what cannot wait, beside all others
};

} // namespace game
