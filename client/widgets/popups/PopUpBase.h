#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Something that pops up over the battle and goes by itself. Its object is active while it is shown.
class PopUpBase : public Component {
public:
    std::function<void(PopUpBase& popUp)> OnClose; // it has gone
    bool showTweenEnabled = true;
    bool isClosingDelayPlay = true; // while it is false the time to its end stands still

    bool isActive() const { return object()->activeSelf(); }
    bool isComing() const { return isComing_; } // in the next frame
    void DoShow();
    void DoShowSoon(); // in the next frame, unless it is closed before
    // After so many seconds, or at once for 0. Below 0 it stays.
    void Close(float delay);
    virtual void DoClose();

    void onFrame() override;
    COMPONENT

protected:
    float closingAfter() const { return closingAfter_; } // seconds, 0 or less for never

private:
    float closingAfter_ = 0;
    bool isComing_ = false;
};

} // namespace game
