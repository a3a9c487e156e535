#pragma once

#include <cstdint>
#include <functional>
#include <unordered_map>

#include "core/generic/Event.h"

namespace game {

// Tells its listeners the frame rate once in each interval: the mean of the frames' own rates in real time.
class FPSAnalyzer {
public:
    // The interval is in seconds of game time.
    explicit FPSAnalyzer(float updateInterval) : interval_(updateInterval), timeLeft_(updateInterval) {}

    // Counts a frame: call it once in each. One that takes no game time does not count.
    void OnTick();

    // One listener for each owner: a new one takes the old one's place.
    void Add(const void* owner, std::function<void(int32_t fps)> onProcess);
    void Remove(const void* owner);
    void Clear();
    // Tells them a rate at once.
    void Invoke(int32_t fps) { measured_(fps); }

private:
    float interval_;
    float timeLeft_;
    float rates_ = 0; // of the interval's frames so far, added up
    int32_t frames_ = 0;
    Event<int32_t> measured_;
    std::unordered_map<const void*, int> listeners_;
};

} // namespace game
