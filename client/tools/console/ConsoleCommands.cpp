/*
 * Keeps the console's commands in one map and runs typed lines against it. executeCommand cuts the
 * line into a name and arguments, doExecuteCommand looks the name up and runs the command, and
 * both line and answer go to the log.
 */
#include "client/tools/console/ConsoleCommands.h"

#include <algorithm>
#include <map>

#include "client/tools/console/Console.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"

namespace game {

// The map is made on first use, because Add objects in other files fill it during static
// initialization, whose order between files is not fixed.
static std::map<std::string, std::unique_ptr<IConsoleCommand>>& commandDic() { // by their names in lower case
    static std::map<std::string, std::unique_ptr<IConsoleCommand>> all;
    return all;
}

void ConsoleCommands::add(std::unique_ptr<IConsoleCommand> command) {
    commandDic()[toLower(command->name)] = std::move(command);
}
bool ConsoleCommands::hasCommand(const std::string& command) {
    return commandDic().contains(toLower(command));
}
IConsoleCommand& ConsoleCommands::getCommand(const std::string& command) {
    const auto found = commandDic().find(toLower(command));
    if (found != commandDic().end()) return *found->second;
    std::string upper = command;
    for (char& each : upper) {
        if (each >= 'a' && each <= 'z') each -= 'a' - 'A';
    }
    throw NoSuchCommandException(upper);
}

std::string ConsoleCommands::doExecuteCommand(const std::string& command, const CommandArgs& args) {
    try {
        // Only an unknown name becomes an answer. Whatever else a command throws passes through to
        // the caller, and no answer is logged.
        return getCommand(command).Execute(args);
    } catch (const NoSuchCommandException& e) {
        return e.what();
    }
}

void ConsoleCommands::executeCommand(const std::string& text) {
    Logger::Info(text);
    Console::AddLog("> " + text);
    std::string line = text;
    std::ranges::replace(line, '\t', ' ');
    CommandArgs args;
    // "kill\tall" gives "kill" and "all"; the first piece is then taken off as the name.
    for (const std::string_view each : split(line, ' ')) args.emplace_back(each);
    const std::string name = args.front();
    args.erase(args.begin());
    Console::AddLog(doExecuteCommand(name, args));
}

} // namespace game
