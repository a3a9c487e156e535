#pragma once

#include <atomic>
#include <utility>

#include "core/time/TimeUtil.h"

namespace game {

// This device's clock in UTC, and the test tick on top.
class DefaultTickProvider : public TimeUtil::ITickProvider {
public:
    int64_t GetNow() override { return DateTimeOffset::deviceNow().ticks + _testTick; }
    void ClearTestTick() override { _testTick = 0; }
    void AddTestTick(int64_t testTick) override { _testTick += testTick; }
    void SetTestTick(int64_t testTick) override { _testTick = testTick; }
    int64_t GetTestTick() override { return _testTick; }

    void AddTestDays(int32_t days) {
        AddTestTick(TimeUtil::SecondsToTicks(static_cast<float>(days) * TimeUtil::Const_SecPerDay));
    }

private:
    std::atomic<int64_t> _testTick = 0;
};

// The clock while TimeUtil::StartTest is in force.
class TestTickProvider : public DefaultTickProvider {
public:
    TestTickProvider(std::shared_ptr<TimeUtil::ITickProvider> backUpTickProvider,
                     DateTimeKind backUpDateTimeKind)
        : _backUpTickProvider(std::move(backUpTickProvider)), _backUpDateTimeKind(backUpDateTimeKind) {}

    // Puts the clock from before in force again.
    void Dispose() {
        TimeUtil::Init(_backUpTickProvider, _backUpDateTimeKind, DateTimeOffset::deviceNow().toLocal());
    }

private:
    const std::shared_ptr<TimeUtil::ITickProvider> _backUpTickProvider;
    const DateTimeKind _backUpDateTimeKind;
};

} // namespace game
