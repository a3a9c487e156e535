#pragma once

#include "client/ui/buttons/ButtonHandler.h"

namespace game {

// A control that can be held, too. A short press is a click. A longer one is a hold, which ends with the
// press. Neither comes after the pointer has left the control, and a drag is no click.
class LongPressButton : public ButtonHandler, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    static constexpr float HoldLimitTime = 0.7f; // seconds: a hold lasts longer

    std::function<void()> onHold, onRelease;

    void onEnable() override { pressed_ = holding_ = false; }
    void onFrame() override;
    void onPointerDown(PointerEvent& event) override;
    void onPointerUp(PointerEvent& event) override;
    void onPointerExit(PointerEvent& event) override;
    COMPONENT

private:
    bool pressed_ = false; // and may still become a click
    bool holding_ = false;
    float pressing_ = 0; // seconds so far
};

} // namespace game
