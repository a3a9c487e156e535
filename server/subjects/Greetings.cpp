#include "server/subjects/Greetings.h"

#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileSystemDataProvider.h"
#include "server/subjects/operators/UnknownKeys.h"

namespace game {

Greetings Greetings::read() {
    constexpr auto file = "Greetings.json";
    if (!FileSystemDataProvider::hasFile("cab_table", file)) return {};
    const std::string json = FileSystemDataProvider::loadCSV("cab_table", file);
    Greetings full;
    full.notices.emplace_back();
    try {
        const auto all = JsonSerialize::parseJson<Greetings>(json);
        const std::string unknown = all ? unknownKeys(json, full) : "";
        if (!unknown.empty()) Logger::Error(format("{0} is wrong:{1}", file, unknown));
        if (all) return *all;
    } catch (const JsonException& e) {
        Logger::Error(format("{0} is wrong: {1}", file, e.what()));
    }
    return {};
}

} // namespace game
