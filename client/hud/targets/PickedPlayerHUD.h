#pragma once

#include <vector>

#include "client/battle/control/PickingTarget.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

// One of several things that a tap has met.
class PickedPlayerTag : public Component {
public:
    Ref<Label> tmp_name;

    void Set(PickingTarget& target);
    PickingTarget* target() const { return target_; }

    void onCreate() override;
    COMPONENT

private:
    Ref<PickingTarget> target_;
};

// When a tap meets several things at once, the player chooses among them.
class PickedPlayerHUD : public Component {
public:
    Ref<GridLayout> grid; // with the tags, while the player may choose
    std::vector<Ref<PickedPlayerTag>> tags;
    int32_t viewCount = 3; // more are not offered
    float disableDistance = 20;
    float totalLiveTime = 10;

    // Selects the player at whom the pointer is. False when nobody was there.
    bool OnPicking();
    // Whether the nearest thing there was a fighter, and not gone since.
    bool hasPickedFighter() const;
    // The first one is what the player meant, unless he chooses another one.
    void Show(std::vector<PickingTarget*> targets);
    void close();
    bool isOpened() const { return grid->object()->activeSelf(); }
    void processSelectTarget(PickingTarget* target);

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void setData(const std::vector<PickingTarget*>& targets);
    std::vector<PickingTarget*> valid() const; // of those that are offered

    Ref<PickingTarget> picked_;
    float distanceCheckDelay_ = 0, curLiveTime_ = 0;
};

} // namespace game
