#pragma once

#include <exception>
#include <iostream>
#include <string>
#include <vector>

namespace game {

// The whole main function of a tool: gives its exit code, and tells why it has failed. One that reads the
// sample game's tables has a SampleData (tests/support/SampleData.h) as long as it does:
//
//     int run(const std::vector<std::string>& arguments) {
//         EngineConsoleOutput::showLog = false; // it would stand between what the tool prints
//         const SampleData data;
//         for (const PetData* pet : Data::PetTable()->GetAll()) std::cout << pet->id << '\n';
//         return 0;
//     }
inline int runTool(int count, char** arguments, int (*run)(const std::vector<std::string>& arguments)) {
    try {
        return run({arguments + 1, arguments + count});
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}

} // namespace game
