#pragma once

#include <exception>
#include <iostream>
#include <string>
#include <vector>

namespace game {

// The whole main function of a tool: gives its exit code, and tells why it has failed.
inline int runTool(int count, char** arguments, int (*run)(const std::vector<std::string>& arguments)) {
    try {
        return run({arguments + 1, arguments + count});
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}

} // namespace game
