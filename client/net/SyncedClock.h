#pragma once

#include <atomic>
#include <memory>

#include "core/time/TimeUtil.h"

namespace game {

// The server's clock, as far as this client knows it: its tick at the last exchange and the running time
// since. It moves once a frame, so all readings within one are equal.
class SyncedClock final : public TimeUtil::ITickProvider {
public:
    static const std::shared_ptr<SyncedClock>& instance();

    // The present, from here on, with a shift for tests.
    void Init(int64_t serverTick, int64_t testTick);
    void setRealTime(double seconds); // since the program started

    int64_t GetNow() override { return now_ + testTick_; }
    void ClearTestTick() override { testTick_ = 0; }
    void AddTestTick(int64_t testTick) override { testTick_ += testTick; }
    void SetTestTick(int64_t testTick) override { testTick_ = testTick; }
    int64_t GetTestTick() override { return testTick_; }

private:
    int64_t serverTime_ = 0;     // at the last exchange
    double checkedRealTime_ = 0; // then
    double realTime_ = 0;
    std::atomic<int64_t> now_ = 0;
    std::atomic<int64_t> testTick_ = 0;
};

} // namespace game
