#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/generic/EnumTable.h"
#include "sync/ISyncObject.h"

namespace game {

// The wire form of the messages as the files in messages/wire/ give it, to hold the classes against.
class WireForm {
public:
    struct Entry {
        std::string kind;                // request, reply, notify, record or system
        int32_t id = -1;                 // -1 for what travels only inside others
        std::vector<std::string> fields; // "level int32"; without what all messages of the kind begin with
        std::string file;
    };
    struct Field {                        // as a class writes it
        std::string text;                 // "level int32"
        const EnumTable* names = nullptr; // of its enumeration
    };

    WireForm(); // reads the files

    // "Ping::Result" for "game::NetMsg::Ping::Result".
    static std::string nameOf(const std::string& fullName);

    // All that the wire form names, by that name.
    const std::map<std::string, Entry>& entries() const { return entries_; }

    // The version that belongs to this form: of all that travels, or of that record with all that it holds.
    std::string version(const std::string& record = "") const;

    // What the object writes differently, in words; nothing when it keeps to its entry. Records that it holds
    // and the members of enumerations are compared too, each once.
    std::vector<std::string> differences(const std::string& name, ISyncObject& object);

private:
    std::vector<std::string> partsOf(const std::string& record) const; // it and all records that it holds
    void compare(const std::string& name, const std::vector<Field>& written,
                 std::vector<std::string>& differences);
    void compareMembers(const std::string& name, const EnumTable& names,
                        std::vector<std::string>& differences);

    std::map<std::string, Entry> entries_;
    std::map<std::string, std::vector<std::string>> headers_;
    std::map<std::string, std::vector<std::string>> enums_; // "0 None, 1 C"
    std::map<std::string, bool> seenRecords_;
    std::set<std::string> seenEnums_;
};

} // namespace game
