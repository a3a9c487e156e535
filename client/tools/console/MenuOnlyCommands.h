#pragma once

#include "client/tools/console/ConsoleCommands.h"

namespace game {

// Commands that menus and windows give to game masters. The console's own line does not know them.

// A group of the tower's monsters, a race of it, its level, and how many.
class InfTowerSpawnMonsterCommand : public IConsoleCommand {
public:
    InfTowerSpawnMonsterCommand()
        : IConsoleCommand("inftowerspawn", "inftowerspawn monsters", "inftowerspawn all") {}
    std::string Execute(const CommandArgs& args) override;
};

// Has the server do as if the character had done all that the achievement's next step takes.
class AchievementCommand : public IConsoleCommand {
public:
    AchievementCommand()
        : IConsoleCommand("achievement", "achievement [ahievementId]", "achievement [ahievementId]") {}
    std::string Execute(const CommandArgs& args) override;
};

} // namespace game
