#pragma once

#include "client/widgets/popups/PopUpBase.h"
#include "data/tutorials/TutorialInfoType.h"

namespace game {

class RewardInfo;

// Offers a beginner to show him something.
class BeginnerTutorialPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds

    void Show(TutorialInfoType, const RewardInfo& /*reward*/) {
        DoShow();
        Close(closeDelay);
    }
    COMPONENT
};

} // namespace game
