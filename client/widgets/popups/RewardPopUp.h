#pragma once

#include "client/widgets/popups/PopUpBase.h"

namespace game {

class RewardInfo;

// What the character was given.
class RewardPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds

    void Show(const RewardInfo& /*reward*/) {
        DoShow();
        Close(closeDelay);
    }
    COMPONENT
};

} // namespace game
