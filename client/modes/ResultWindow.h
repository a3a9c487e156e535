#pragma once

#include <functional>

#include "client/ui/windows/WidgetWindow.h"

namespace game {

// Tells how a battle has ended. Only its own button closes it: back in the field the player goes on.
class ResultWindow : public WidgetWindow {
public:
    std::function<void()> onReturnToField; // called when the player is back in his field; may be none

    ResultWindow() {
        destroyOnClear = true;
        showCloseBtn = false;
    }
    bool Close() override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void OnPostShow() override;
    COMPONENT

protected:
    // Call it from the window's button: the player goes back to his field. If the battle was in an open
    // field, it only closes the window. With isPatient it asks the server again after ten seconds.
    void OnReturn(bool isPatient = true);
};

} // namespace game
