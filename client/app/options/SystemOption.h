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

    Event<int32_t /*value*/> changed; // it is put into effect, as each is at the start

    // Joins the list. The first action puts a value into effect; without one, readers ask for it or listen.
    // The second hears only what the player sets.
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
