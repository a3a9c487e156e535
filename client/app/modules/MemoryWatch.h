#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "client/app/status/MemoryManageConfig.h"
#include "engine/device/Device.h"
#include "engine/objects/Component.h"

namespace game {

// Tidies up whenever the program has taken a certain amount of memory more, and thoroughly when the player
// has touched nothing for long.
class MemoryWatch : public Component {
public:
    std::optional<MemoryManageConfig> config; // nothing happens without it

    // Bytes in use.
    inline static std::function<uint64_t()> usedMemory = Device::usedMemory;

    void onStart() override { startForLife(ManageMemory()); }
    void onFrame() override;

private:
    static constexpr float interval = 10; // seconds

    Routine ManageMemory();
    void check();
    void collect();

    float idle_ = 0; // seconds since the last touch
    int64_t lastMemory_ = 0;
    int64_t nextCollectAt_ = 0;
};

} // namespace game
