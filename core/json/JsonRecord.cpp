/*
 * Reads and writes records through a table of their members, each with a name, an offset and the
 * operations of its type. The constructor has the record's own list call add() on a sample object,
 * which fills the table. After that read() and write() need just the address of an object of the
 * same type, and add the offsets to it.
 */
#include "core/json/JsonRecord.h"

#include <algorithm>

#include "core/json/JsonReader.h"
#include "core/json/JsonWriter.h"
#include "core/text/TextUtil.h"

namespace game {

JsonRecord::JsonRecord(const void* sample, void (*list)(JsonRecord& members, const void* sample))
    : sample_(static_cast<const char*>(sample)) {
    list(*this, sample);
}

// Names and fields must match in number and order, as they are walked in step. "version, entries_"
// gives "version" and "entries". The names are kept as views, so the string must outlive the
// record, as a literal does.
void JsonRecord::add(const char* names, std::initializer_list<Field> fields) {
    const Field* field = fields.begin();
    for (std::string_view name : split(names, ',')) {
        name = trim(name);
        if (name.ends_with('_')) name.remove_suffix(1);
        // A sample at 1000 with a member at 1008 gives the offset 8.
        members_.push_back({name, static_cast<const char*>(field->address) - sample_, field->operations});
        ++field;
    }
}

// Texts mostly name the members in their order. Letter case counts only between two that differ in nothing
// else.
const JsonRecord::Member* JsonRecord::find(std::string_view name, std::size_t expected) const {
    if (expected < members_.size() && members_[expected].name == name) return &members_[expected];
    auto found = std::find_if(members_.begin(), members_.end(),
                              [&](const Member& member) { return member.name == name; });
    if (found == members_.end()) {
        found = std::find_if(members_.begin(), members_.end(),
                             [&](const Member& member) { return equalsIgnoreCase(member.name, name); });
    }
    return found == members_.end() ? nullptr : &*found;
}

void JsonRecord::read(JsonReader& reader, void* object) const {
    std::size_t expected = 0;
    std::string_view name;
    for (reader.openObject(); reader.nextMember(name);) {
        const Member* member = find(name, expected);
        if (!member) {
            // An unknown member must still be passed over, or the reader would stand at its value
            // instead of the next name.
            reader.skipValue();
            continue;
        }
        member->operations->read(reader, static_cast<char*>(object) + member->offset);
        // With members a, b and c, a text that has a and c finds a at once, expects b, searches
        // for c and then expects index 3, past the end, which find() allows for.
        expected = member - members_.data() + 1;
    }
}

void JsonRecord::write(JsonWriter& writer, const void* object) const {
    writer.openObject();
    for (const Member& member : members_) {
        writer.member(member.name);
        member.operations->write(writer, static_cast<const char*>(object) + member.offset);
    }
    writer.closeObject();
}

} // namespace game
