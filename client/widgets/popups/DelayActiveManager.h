#pragma once

#include "client/widgets/popups/PopUpBase.h"

namespace game {

// Shows popups in the next frame, when all of them has been filled. Those below it ask for that by name:
//
//     object()->sendUp("SetTarget", static_cast<PopUpBase*>(this));
class DelayActiveManager : public Component {
public:
    void SetTarget(PopUpBase& popUp) { popUp.DoShowSoon(); }
    void onMessage(std::string_view name, const std::any& argument) override;
    COMPONENT
};

} // namespace game
