#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/generic/Exception.h"

namespace game {

// What stood after a command's name, cut at each blank. Two blanks have an empty argument between them.
class CommandArgs : public std::vector<std::string> {
public:
    using std::vector<std::string>::vector;
    // Throws when the command was given fewer.
    const std::string& at(std::size_t idx) const {
        if (idx < size()) return (*this)[idx];
        throw ArgumentException("The command needs more arguments");
    }
    std::string orEmpty(std::size_t idx) const { return idx < size() ? (*this)[idx] : std::string(); }
};

// A command of the console. Its file names it once:
//
//     class KillMonsterCommand : public IConsoleCommand {
//     public:
//         KillMonsterCommand() : IConsoleCommand("kill", "kill monsters", "kill all") {}
//         std::string Execute(const CommandArgs& args) override;
//     };
//     const ConsoleCommands::Add<KillMonsterCommand, SpawnMonsterCommand> world;
class IConsoleCommand {
public:
    const std::string name, description;

    IConsoleCommand(std::string name, std::string description, std::string usage)
        : name(std::move(name)), description(std::move(description)), usage_(std::move(usage)) {}
    virtual ~IConsoleCommand() = default;
    virtual std::string usage() const { return usage_; }
    // What the console shows as its answer, which may be empty. What it throws goes to whoever gave the line.
    virtual std::string Execute(const CommandArgs& args) = 0;

private:
    const std::string usage_;
};

class NoSuchCommandException : public Exception {
public:
    const std::string command; // in upper case
    explicit NoSuchCommandException(const std::string& command)
        : Exception("Command " + command + " not found."), command(command) {}
};

// All commands, by their names in any letter case. Of two with the same name the last one counts.
class ConsoleCommands {
public:
    // Runs a line and writes it and the answer into the console's log.
    static void executeCommand(const std::string& text);
    // The answer, also to a name that is unknown.
    static std::string doExecuteCommand(const std::string& command, const CommandArgs& args);
    static IConsoleCommand& getCommand(const std::string& command); // throws NoSuchCommandException
    static bool hasCommand(const std::string& command);

    template <class Command>
    static void addCommand() {
        add(std::make_unique<Command>());
    }
    template <class... Command>
    struct Add {
        Add() { (addCommand<Command>(), ...); }
    };

private:
    static void add(std::unique_ptr<IConsoleCommand> command);
};

} // namespace game
