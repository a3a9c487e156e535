#pragma once

#include <atomic>
#include <utility>

#include "core/time/TimeUtil.h"

namespace game {

// This device's clock in UTC, and the test tick on top.
class DefaultTickProvider : public TimeUtil::ITickProvider {
public:
    int64_t GetNow() override { return DateTimeOffset::deviceNow().ticks + testTick_; }
    void ClearTestTick() override { testTick_ = 0; }
    void AddTestTick(int64_t testTick) override { testTick_ += testTick; }
    void SetTestTick(int64_t testTick) override { testTick_ = testTick; }
    int64_t GetTestTick() override { return testTick_; }

    void AddTestDays(int32_t days) {
        AddTestTick(TimeUtil::SecondsToTicks(static_cast<float>(days) * TimeUtil::Const_SecPerDay));
    }

private:
    std::atomic<int64_t> testTick_ = 0;
};

// The clock while TimeUtil::StartTest is in force.
class TestTickProvider : public DefaultTickProvider {
public:
    TestTickProvider(std::shared_ptr<TimeUtil::ITickProvider> backUpTickProvider,
                     DateTimeKind backUpDateTimeKind)
        : backUpTickProvider_(std::move(backUpTickProvider)), backUpDateTimeKind_(backUpDateTimeKind) {}

    // Puts the clock from before in force again.
    void Dispose() {
        TimeUtil::Init(backUpTickProvider_, backUpDateTimeKind_, DateTimeOffset::deviceNow().toLocal());
    }

private:
    const std::shared_ptr<TimeUtil::ITickProvider> backUpTickProvider_;
    const DateTimeKind backUpDateTimeKind_;
};

} // namespace game
