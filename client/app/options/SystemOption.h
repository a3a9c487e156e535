#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/generic/Event.h"

namespace game {

// A whole number that the player sets on this device.
class SystemOption {
public:
    using Action = void (*)(int32_t value);

    const std::string key; // under which the preferences have it
    const int32_t defval;

    Event<int32_t /*value*/> changed; // raised when a value is put into effect, also at the start

    // Adds the option to `all`. `apply` puts a value into effect; without it, others read the value or listen
    // to `changed`. `choose` is only called when the player sets a value.
    SystemOption(std::vector<SystemOption*>& all, std::string key, int32_t defval, Action apply = nullptr,
                 Action choose = nullptr)
        : key(std::move(key)), defval(defval), apply_(apply), choose_(choose) {
        all.push_back(this);
    }
    SystemOption(const SystemOption&) = delete;
    SystemOption& operator=(const SystemOption&) = delete;

    int32_t get() const;
    // Saved at once, then put into effect.
    void set(int32_t val);
    void Apply();

private:
    const Action apply_;
    const Action choose_;
};

} // namespace game
