#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/text/Format.h"

namespace game {

// Named trace logs for developers. A name that is not switched on costs one look-up for each line. Switch
// and write from one thread.
class StepLog {
public:
    // Switches a name on or off. True when it is on afterwards.
    static bool toggle(std::string_view name);

    // Lines are kept from here on, up to the end.
    static void start(std::string_view name);

    // Adds a line, written as by format().
    template <class... Args>
    static void log(std::string_view name, std::string_view fmt, const Args&... args) {
        std::vector<std::string>* lines = logTable.find(name);
        if (lines && !lines->empty()) lines->push_back(format(fmt, args...));
    }

    // Drops the lines, after writing them to the logger if wanted. The name stays on.
    static void end(std::string_view name, bool logToLogger);

    static std::string makeTableString(std::string_view name, const std::vector<std::string>& list);

private:
    static Dictionary<std::string, std::vector<std::string>> logTable; // the names that are on
};

} // namespace game
