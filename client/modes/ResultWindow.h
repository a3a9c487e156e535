#pragma once

#include <functional>

#include "client/ui/windows/WidgetWindow.h"

namespace game {

// Tells how a battle has ended. Only its own button closes it: back in the field the player goes on.
class ResultWindow : public WidgetWindow {
public:
    std::function<void()> onReturnToField; // when he is there, or none

    ResultWindow() {
        destroyOnClear = true;
        showCloseBtn = false;
    }
    bool Close() override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void OnPostShow() override;
    COMPONENT

protected:
    // For its button. A battle inside the field just goes on. The patient ask again after ten seconds.
    void OnReturn(bool isPatient = true);
};

} // namespace game
