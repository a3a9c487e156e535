#include "server/subjects/ServerFile.h"

#include <vector>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/Utf8.h"
#include "core/tools/FileSystemDataProvider.h"

namespace game {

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
    std::string text = FileSystemDataProvider::loadCSV(folder, name);
    if (!isUtf8(text)) tell(name, " it is not in UTF-8");
    return text;
}

void ServerFiles::tell(std::string_view name, std::string_view faults) {
    if (!faults.empty()) Logger::Error(format("{0} is wrong:{1}", name, faults));
}

} // namespace game
