/*
 * Collects each word in quotes that a colon follows, at whatever depth, from two JSON texts as
 * sets. It returns those that the full one lacks, in sorted order: {"notise": 1} against
 * {"notices": 1} gives "notise" after a space.
 */
#include "server/subjects/operators/UnknownKeys.h"

#include <regex>
#include <set>

namespace game {

static std::set<std::string> keysOf(const std::string& json) {
    static const std::regex key(R"re("(\w+)"\s*:)re");
    std::set<std::string> keys;
    for (std::sregex_iterator at(json.begin(), json.end(), key), end; at != end; ++at)
        keys.insert(at->str(1));
    return keys;
}

std::string unknownKeys(const std::string& json, const std::string& full) {
    const std::set<std::string> known = keysOf(full);
    std::string unknown;
    for (const std::string& key : keysOf(json)) {
        if (!known.contains(key)) unknown += " \"" + key + "\"";
    }
    return unknown;
}

} // namespace game
