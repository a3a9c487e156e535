#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// Keeps taps from all below it while something is played to the player, and tells of them.
class FullScreenBlockButton : public Component {
public:
    Ref<SceneObject> fullScreenBlockButton;

    void SetBlock(std::function<void()> onBlockClick); // which may be none
    void ClearBlock(); // a tap that was still meant for it presses nothing below

    void onCreate() override;
    COMPONENT

private:
    std::function<void()> onBlockClick_;
};

} // namespace game
