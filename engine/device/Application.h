#pragma once

#include <functional>
#include <string>

#include "core/generic/Event.h"

namespace game {

// The running program.
class Application {
public:
    // Set once, when the program starts.
    static std::string name;
    static std::string identifier; // by which systems and stores know it
    static std::string version;
    inline static bool isDebugBuild = false;
    inline static bool isDevelopment = false; // run by a developer: keys and tools for testing work
    static std::string startLink;             // the address that started it; empty for none

    static Event<bool> paused; // true: the player has left the program; false: is back
    static Event<> lowMemory;
    static Event<const std::string&> linkOpened; // an address that the system hands over while it runs
    // Nothing can stop the end any more.
    static Event<> quitting;

    // Asked when anybody wants to end the program. It may refuse; without it nobody does.
    static std::function<bool()> mayQuit;
    // The program ends, unless refused. It runs one more frame, which begins with `quitting`.
    static void quit();
    static bool isQuitting() { return quitting_; }
    // Takes it back: a test goes on after it has seen the end.
    static void goOn() { quitting_ = false; }

private:
    inline static bool quitting_ = false;
};

} // namespace game
