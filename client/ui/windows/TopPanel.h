#pragma once

#include <functional>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// On a panel that lies over windows. While it is shown, keys mean nothing to what is below (Attention), and
// the back key closes it before any window. Windows with the close button, or on its list, need none.
class TopPanel : public Component {
public:
    std::function<void()> onBack; // what the key does; none closes the window that it is on

    static TopPanel* shown(); // the last one that no window covers, or none
    void goBack();

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    inline static std::vector<TopPanel*> shown_;
};

} // namespace game
