#pragma once

#include <optional>

#include "client/widgets/popups/PopUpBase.h"
#include "core/math/Vector2.h"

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

    std::optional<Vector2> home_; // where it stands alone
};

// News of the battle: they go when another window covers it.
class BattleNewsPopUp : public TimedPopUp {
public:
    void onFrame() override;
    COMPONENT
};

} // namespace game
