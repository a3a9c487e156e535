#include "core/json/UnknownKeys.h"

#include <set>
#include <vector>

#include "core/json/JsonValue.h"
#include "core/text/TextUtil.h"

namespace game {

using Known = std::vector<const JsonValue*>; // all that may stand at a place

static Known membersOf(const Known& known, const std::string& key) { // in any case, as they are read
    Known members;
    for (const JsonValue* const each : known) {
        for (const auto& [name, value] : each->members()) {
            if (equalsIgnoreCase(name, key)) members.push_back(&value);
        }
    }
    return members;
}

static void addUnknown(std::set<std::string>& keys, const JsonValue& written, const Known& known) {
    for (const auto& [key, value] : written.members()) {
        const Known members = membersOf(known, key);
        members.empty() ? void(keys.insert(key)) : addUnknown(keys, value, members);
    }
    Known elements;
    for (const JsonValue* const each : known) {
        for (const JsonValue& element : each->elements()) elements.push_back(&element);
    }
    for (const JsonValue& element : written.elements()) addUnknown(keys, element, elements);
}

std::string unknownKeys(const std::string& json, const std::string& full) {
    const auto written = JsonSerialize::parseJson<JsonValue>(json),
               known = JsonSerialize::parseJson<JsonValue>(full);
    std::set<std::string> keys;
    if (written && known) addUnknown(keys, *written, {known.get()});
    std::string unknown;
    for (const std::string& key : keys) unknown += " \"" + key + "\"";
    return unknown;
}

} // namespace game
