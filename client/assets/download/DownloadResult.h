#pragma once

#include <string>

namespace game {

// How a download ended: empty for well.
class DownloadResult {
public:
    std::string error; // what players read

    bool HasError() const { return !error.empty(); }
    const std::string& ToString() const { return error; }
    static DownloadResult Error(std::string message) { return {std::move(message)}; }
};

} // namespace game
