/*
 * Collects one check for each announced server file and runs them when asked, and does the reading
 * and logging that those checks share.
 */
#include "server/subjects/ServerFile.h"

#include <vector>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileSystemDataProvider.h"

namespace game {

// A local static, since ServerFile objects at namespace scope announce themselves during static
// initialization, which has no fixed order across source files.
static std::vector<void (*)()>& checks() { // made for the first file that is announced
    static std::vector<void (*)()> all;
    return all;
}

void ServerFiles::announce(Check check) {
    checks().push_back(check);
}

void ServerFiles::nameFaults() {
    for (const Check check : checks()) check();
}

std::string ServerFiles::textOf(std::string_view name) {
    constexpr auto folder = "cab_table";
    if (!FileSystemDataProvider::hasFile(folder, name)) return "";
    return FileSystemDataProvider::loadCSV(folder, name);
}

void ServerFiles::tell(std::string_view name, std::string_view faults) {
    // Faults bring their own leading blank, so none follows the colon.
    if (!faults.empty()) Logger::Error(format("{0} is wrong:{1}", name, faults));
}

} // namespace game
