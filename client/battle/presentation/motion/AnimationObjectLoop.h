#pragma once

#include "engine/animation/Animation.h"

namespace game {

// Lets something stand about: it plays "Idle", and now and then "Idle02" or "Idle03".
class AnimationObjectLoop : public Component {
public:
    Ref<SceneObject> objA;                                // with the clips
    float RunRate_2 = 30, RunRate_3 = 20;                 // how often the others come, in percent
    float RandomInterval_Min = 3, RandomInterval_Max = 6; // seconds until it chooses again

    void playAnimation(int32_t p); // 1 to 3

    void onStart() override { playAnimation(1); }
    void onFrame() override;
    COMPONENT

private:
    void makeRandom();

    float timeCheck_ = 0;
};

} // namespace game
