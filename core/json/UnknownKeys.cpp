/*
 * Compares a JSON text with a full one and lists the keys that have no counterpart there, then
 * those that an object repeats. The full text is first folded into a tree of known names, in which
 * the elements of a list are merged, and the written text is walked against that tree. Repeats are
 * found in a second pass, which reads the raw text token by token.
 */
#include "core/json/UnknownKeys.h"

#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/json/JsonValue.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

// All that may stand at a place, in whichever elements of a list.
struct Known {
    std::map<std::string, Known> members; // in lower case, as any case is read
    std::vector<Known> element;           // one for all of a list, none if it has none

    // Merges into what is known already, so a list [{"a":1},{"b":2}] ends as one element that
    // knows both a and b.
    void add(const JsonValue& value) {
        for (const auto& [key, member] : value.members()) members[toLower(key)].add(member);
        if (!value.elements().empty()) element.resize(1);
        for (const JsonValue& each : value.elements()) element[0].add(each);
    }
};

void addUnknown(std::set<std::string>& keys, const JsonValue& written, const Known& known) {
    for (const auto& [key, value] : written.members()) {
        const auto member = known.members.find(toLower(key));
        // An unknown key is reported alone: its value is not searched, as nothing below it could
        // be known.
        member == known.members.end() ? void(keys.insert(key)) : addUnknown(keys, value, member->second);
    }
    static const Known nothing;
    // Where the full text has no list, or an empty one, every key inside the written elements
    // counts as unknown.
    const Known& element = known.element.empty() ? nothing : known.element[0];
    for (const JsonValue& each : written.elements()) addUnknown(keys, each, element);
}

// Adds the keys that an object has twice, in whatever case.
void addRepeated(std::set<std::string>& keys, JsonReader& reader) {
    // One set for each object, so the same key at two depths is no repeat. Of "Dais" and then
    // "dais", the later spelling is reported.
    std::set<std::string> before;
    std::string_view name;
    switch (reader.token()) {
        case JsonToken::StartObject:
            for (reader.openObject(); reader.nextMember(name);) {
                if (!before.insert(toLower(name)).second) keys.emplace(name);
                addRepeated(keys, reader);
            }
            break;
        case JsonToken::StartArray:
            for (reader.openArray(); reader.nextElement();) addRepeated(keys, reader);
            break;
        default:
            reader.skipValue();
    }
}

} // namespace

std::string unknownKeys(const std::string& json, const std::string& full) {
    const auto written = JsonSerialize::parseJson<JsonValue>(json),
               known = JsonSerialize::parseJson<JsonValue>(full);
    std::set<std::string> keys;
    if (written && known) {
        Known all;
        all.add(*known);
        addUnknown(keys, *written, all);
    }
    std::set<std::string> repeated;
    JsonReader reader(json);
    addRepeated(repeated, reader);
    std::string unknown;
    for (const std::string& key : keys) unknown += " \"" + key + "\"";
    for (const std::string& key : repeated) unknown += " \"" + key + "\" twice";
    return unknown;
}

} // namespace game
