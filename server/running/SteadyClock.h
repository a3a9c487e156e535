#pragma once

#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <filesystem>
#include <functional>

#include "core/time/DefaultTickProvider.h"

namespace game {

// The clock of a server that runs for weeks. Battles, periods and all clients go by it, so it neither leaps
// nor goes back when somebody sets the device's clock. That counts from the next start on, unless a day would
// begin for the second time: players have what each day brings once.
class SteadyClock final : public DefaultTickProvider {
public:
    using Device = std::function<DateTimeOffset()>;
    // Whether the last server that kept its time there has ended a day before now, in ticks, or earlier.
    static bool hasRested(const std::filesystem::path& file, int64_t now);

    // The file keeps the time until the next start. Throws when that is more than a day later than now.
    explicit SteadyClock(std::filesystem::path file, Device device = DateTimeOffset::deviceNow);

    int64_t GetNow() override;
    // So much has passed while the machine slept: steady clocks leave that out.
    void skip(double seconds) { start_ += std::llround(seconds * DateTimeOffset::ticksPerSecond); }
    // Tells the operators when the device's clock has been set, and keeps the time. Once in a while.
    void watch();

private:
    int64_t firstTick() const;

    const std::filesystem::path file_;
    const Device device_;
    std::atomic<int64_t> start_;
    const std::chrono::steady_clock::time_point since_ = std::chrono::steady_clock::now();
    int64_t known_ = 0; // ticks that the device is ahead
    int64_t kept_ = 0;
};

} // namespace game
