#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// The words of a command line, some of them keys followed by their value.
class RunArgs {
public:
    explicit RunArgs(std::vector<std::string> args) : args(std::move(args)) {}

    std::vector<std::string> args;

    // Calls back with the word after each one that equals the key. A value may be the key once more.
    void read(std::string_view key, const std::function<void(const std::string&)>& callback) const;

    // The word after the first one that equals the key.
    std::string getArg(std::string_view key, std::string_view defval) const;

    // The word at a position, from 0.
    std::string getArg(int32_t n, std::string_view defval) const;
};

} // namespace game
