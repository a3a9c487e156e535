#pragma once

#include <chrono>
#include <cstdint>
#include <functional>

#include "core/time/DefaultTickProvider.h"

namespace game {

// The clock of a server that runs for weeks. Battles, periods and all clients go by it, so it neither leaps
// nor goes back when somebody sets the device's clock. That counts from the next start on.
class SteadyClock final : public DefaultTickProvider {
public:
    using Device = std::function<DateTimeOffset()>;
    explicit SteadyClock(Device device = DateTimeOffset::deviceNow);

    int64_t GetNow() override;
    // Tells the operators when the device's clock has been set. Once in a while.
    void watch();

private:
    const Device device_;
    const int64_t start_; // by the device's clock
    const std::chrono::steady_clock::time_point since_ = std::chrono::steady_clock::now();
    int64_t known_ = 0; // ticks that the device is ahead
};

} // namespace game
