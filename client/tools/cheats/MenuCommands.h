#pragma once

#include <cstdint>

#include "client/tools/cheats/Menu.h"
#include "data/locks/ContentLockType.h"
#include "data/rewards/RewardType.h"

namespace game {

enum class Platform : int32_t;

// Runs a line of the console.
class MenuCommandConsole : public MenuCommand {
public:
    MenuCommandConsole(std::string name, std::string line);
};

// Asks for a number first.
class MenuCommandPoints : public MenuCommand {
public:
    MenuCommandPoints(std::string name, std::function<void(int64_t)> action);
};

// Puts it into the line, in the place of {0}. The action, which may be none, comes after that.
class MenuCommandConsoleNum : public MenuCommandPoints {
public:
    MenuCommandConsoleNum(std::string name, std::string line, std::function<void(int64_t)> action = {});
};

// Gives the character so many points, or that level.
class MenuCommandCheatPoints : public MenuCommandPoints {
public:
    MenuCommandCheatPoints(std::string name, RewardType type, Platform platform);
};

// The milliseconds of a frame that windows may take to bring themselves up to date.
class MenuCommandCollectionWindows : public MenuCommandPoints {
public:
    explicit MenuCommandCollectionWindows(std::string name);
};

// Closes and opens a content, or one thing of it, for all who play. The sub-type is empty for the whole.
class MenuCommandContentsLock : public MenuCommand {
public:
    MenuCommandContentsLock(std::string name, ContentLockType type, std::string subType);
};

} // namespace game
