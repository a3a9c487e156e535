#pragma once

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// News that go by themselves. Each comes below those that are there already.
class TimedPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds: see Close

    COMPONENT

protected:
    void ShowForAWhile(); // once it has its texts and pictures

private:
    void takePlace();

    float lowered_ = 0; // how much others have made it come down
};

// News of the battle: they go when another window covers it.
class BattleNewsPopUp : public TimedPopUp {
public:
    void onFrame() override;
    COMPONENT
};

} // namespace game
