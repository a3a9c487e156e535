#pragma once

namespace game {

// How well a character fishes, by its job level and fatigue.
class FishingJobData {
public:
    // Their product with a fish's level makes it rarer.
    float fishSelect = 0;
    float constVal = 0;
};

} // namespace game
