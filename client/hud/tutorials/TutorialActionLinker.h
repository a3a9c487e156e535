#pragma once

#include <functional>

#include "engine/objects/SceneObject.h"

namespace game {

// What a tutorial points with: a tap on it, or holding it, does what the player learns.
class TutorialActionLinker : public Component {
public:
    std::function<void()> linkAction;
    bool longPress = false;

    // Whether it takes taps, or lets them through to what lies below.
    void setReacting(bool reacts);

    void onCreate() override;
    COMPONENT

private:
    void OnClickAction();
};

} // namespace game
