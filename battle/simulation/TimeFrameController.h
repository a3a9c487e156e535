#pragma once

#include <cstdint>

namespace game {

// The clock of a battle. It follows the game clock frame by frame, faster or slower by its scale. Ticks are
// 100 ns.
class TimeFrameController {
public:
    // The battle starts at a tick of the game clock.
    TimeFrameController(int64_t startTick, float timeScale) : startTick_(startTick), timeScale_(timeScale) {}

    // Call it once before the first update, whose frame then begins at the battle's start.
    void start();
    // One frame. It has no length while the battle is paused or when the game clock went back.
    void update(float timeScaleAdd, bool paused);

    bool isStarted() const;                           // the game clock has reached the start
    float getDeltatime() const { return deltaTime_; } // of the last frame, in seconds
    int64_t getDeltaTick() const { return deltaTick_; }
    int64_t getElapsedTicks() const { return elapsed_; }
    void resetElapsedTicks() { elapsed_ = 0; }
    int64_t calcElapsedTick(int64_t ticks) const { return ticks + elapsed_; }
    int64_t getStartTick() const { return startTick_; }
    float getTimeScale() const { return timeScale_; }
    void setTimeScale(float val) { timeScale_ = val; }

private:
    int64_t startTick_;
    int64_t elapsed_ = 0;
    int64_t lastTick_ = 0;
    float timeScale_;
    float deltaTime_ = 0;
    int64_t deltaTick_ = 0;
};

} // namespace game
