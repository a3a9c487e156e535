#pragma once

#include <filesystem>
#include <string>

namespace game {

// Where the program finds and keeps its files. The program names them once at its start; each test has its
// own.
class Folders {
public:
    // Downloads, preferences, saved data: the player's alone. Its parent is the program's own, too.
    static std::filesystem::path data;
    // What came with the program. Read only.
    static std::filesystem::path program;
    // Where it was started: logs, and files that testers put there.
    static std::filesystem::path working;
    // The player's pictures, of all programs.
    static std::filesystem::path pictures;

    // Those that the system has for a program of this name.
    static void useSystem(const std::string& name);
    // All of them in one folder.
    static void useBelow(const std::filesystem::path& root);
};

} // namespace game
