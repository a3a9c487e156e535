#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace game {

// The game's texts in the player's language, by category and key.
class LocalStringMgr {
public:
    using Source = std::function<std::string(std::string_view category, std::string_view key)>;
    // Where they come from. Without it a key shows as itself.
    inline static Source source;

    static std::string getString(std::string_view category, std::string_view key) {
        return source ? source(category, key) : std::string(key);
    }
};

} // namespace game
