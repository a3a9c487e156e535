#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

namespace game {

// What tells one version of a bundle or pack from another, in texts as 32 hex digits.
class Hash128 {
public:
    std::array<uint8_t, 16> bytes{};

    // All zero for anything but 32 hex digits.
    static Hash128 Parse(std::string_view text);
    static Hash128 OfFile(const std::filesystem::path& file);
    std::string ToString() const;

    // Becomes the hash of everything that was appended so far, in this order.
    void Append(const Hash128& other);

    friend bool operator==(const Hash128&, const Hash128&) = default;
};

} // namespace game
