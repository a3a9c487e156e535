#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace game {

// The whole text of a file, without a byte-order mark. Throws for a file that cannot be read.
std::string readTextFile(const std::filesystem::path& path);

// Replaces the file, or makes it. A failure throws and leaves the old one as it was.
void writeTextFile(const std::filesystem::path& path, std::string_view text);

} // namespace game
