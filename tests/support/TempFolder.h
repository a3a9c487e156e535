#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace game {

// An empty folder that goes with its owner.
class TempFolder {
public:
    TempFolder();
    ~TempFolder();

    const std::filesystem::path path;

    // Writes a file, with the folders above it.
    void write(const std::string& name, std::string_view text) const;
    std::string read(const std::string& name) const;
};

} // namespace game
