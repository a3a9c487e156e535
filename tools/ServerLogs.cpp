// Tells what an export of server logs says about the players.

#include <iostream>
#include <map>

#include "core/text/NumberText.h"
#include "data/logs/CSLogAnalyzer.h"
#include "tools/RunTool.h"

namespace game {
namespace {

// Reads an export of server logs and prints either how often each kind of event occurs or the
// events of one account. The number of arguments decides between count and list, and both let
// CSLogAnalyzer::read call them back with the entries.
constexpr auto usage = R"(ServerLogs FILE
    Counts the events of each kind in an export of server logs.

ServerLogs FILE ACCOUNT
    Lists those of the account with that number, in their order.
)";

void count(const std::string& file) {
    // Sorted by its keys, so the kinds are printed in alphabetical order, not by their number.
    std::map<std::string, int64_t> kinds;
    CSLogAnalyzer::read(file,
                        [&](const CSLogData& each) { ++kinds[each.type.get() + " " + each.subtype.get()]; });
    for (const auto& [kind, times] : kinds) std::cout << times << '\t' << kind << '\n';
}

void list(const std::string& file, uint64_t account) {
    CSLogAnalyzer::read(file, [=](const CSLogData& each) {
        if (each.usernid != account) return;
        std::cout << each.logtime.get() << '\t' << each.charsid.get() << '\t' << each.type.get() << ' '
                  << each.subtype.get() << '\t' << each.subsid.get() << '\t' << each.values.get() << '\n';
    });
}

int run(const std::vector<std::string>& arguments) {
    if (arguments.empty() || arguments.size() > 2 || arguments[0] == "--help") {
        std::cout << usage;
        // The truth value becomes the exit code: 0 when help was asked for, 1 for missing or
        // surplus arguments.
        return arguments.empty() || arguments[0] != "--help";
    }
    arguments.size() == 1 ? count(arguments[0]) : list(arguments[0], parse<uint64_t>(arguments[1]));
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
