#include "core/json/UnknownKeys.h"

#include <regex>
#include <set>

#include "core/text/TextUtil.h"

namespace game {

static std::set<std::string> keysOf(const std::string& json) {
    static const std::regex key(R"re("(\w+)"\s*:)re");
    std::set<std::string> keys;
    for (std::sregex_iterator at(json.begin(), json.end(), key), end; at != end; ++at)
        keys.insert(at->str(1));
    return keys;
}

std::string unknownKeys(const std::string& json, const std::string& full) {
    std::set<std::string> known; // in lower case, as any case is read
    for (const std::string& key : keysOf(full)) known.insert(toLower(key));
    std::string unknown;
    for (const std::string& key : keysOf(json)) {
        if (!known.contains(toLower(key))) unknown += " \"" + key + "\"";
    }
    return unknown;
}

} // namespace game
