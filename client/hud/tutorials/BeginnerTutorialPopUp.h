#pragma once

#include "client/widgets/popups/PopUpBase.h"
#include "data/tutorials/TutorialInfoType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/Layout.h"

namespace game {

class RewardInfo;

// What a beginner is given, and the offer to show him where it is of use.
class BeginnerTutorialPopUp : public PopUpBase {
public:
    Ref<Label> txt_title, txt_information;
    Ref<Layout> grid; // of the reward
    Ref<Button> btnNoTutorial, btnOpenTutorial;

    void Show(TutorialInfoType type, const RewardInfo* reward); // or none

    void onCreate() override;
    COMPONENT

private:
    void OnOpenBeginnerTutorial();

    TutorialInfoType tutorialInfoType_ = TutorialInfoType::None;
};

} // namespace game
