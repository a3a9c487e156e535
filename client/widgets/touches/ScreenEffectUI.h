#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Canvas.h"

namespace game {

// A short effect at a place.
class ScreenEffectEle : public Component {
public:
    float liveTime = 1; // seconds

    bool isActivate() const { return checkLiveTime_ >= 0; }
    void showEffect(const Vector3& newPos); // as its parent sees it; nothing while it is shown elsewhere
    void hideEffect();

    void onFrame() override;
    COMPONENT

private:
    float checkLiveTime_ = -1; // that is left
};

// A layer over everything with such effects, which are used in turn.
class ScreenEffectUI : public Component {
public:
    int32_t startPrepareCount = 10;
    Ref<SceneObject> touchEffectParent; // its first child is what the others are copies of
    Ref<Canvas> screenCanvas;           // may be absent: then the screen's places are its own

    void prepareEffectUI();
    void showEffect(Vector2 newPos); // on the screen. Nothing while the next in turn is still shown
    void HideAllEffects();
    COMPONENT

private:
    Vector3 screenToUiPos(Vector2 point) const;

    std::vector<Ref<ScreenEffectEle>> touchEffects;
    std::size_t ringBufferPos = 0;
};

} // namespace game
