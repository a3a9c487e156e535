#pragma once

#include <cstdint>
#include <string>

namespace game {

// Small settings that stay on this device: whole numbers and texts by key. A crash loses none but those of
// its own frame.
class Preferences {
public:
    // What is not there, or of the other kind, gives the second argument.
    static int64_t number(const std::string& key, int64_t otherwise = 0);
    static std::string text(const std::string& key, const std::string& otherwise = {});
    static bool has(const std::string& key);

    static void set(const std::string& key, int64_t value);
    static void set(const std::string& key, const std::string& value);
    static void remove(const std::string& key);
    // The text that is there; without one this one, at once. All programs of this player that ask at the same
    // time get the same.
    static std::string keepFirst(const std::string& key, const std::string& value);

    // Writes changes at once. Without it that happens at the start of the next frame.
    static void save();
    static bool isSaved(const std::string& key); // false where the disk does not take it
};

} // namespace game
