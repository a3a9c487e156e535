#pragma once

// Lists the members of a record that its JSON form has, under their names and in this order:
//
//     class VersionFile {
//     public:
//         int32_t version = 0;
//         List<std::shared_ptr<Entry>> entries;
//         JSON_MEMBERS(version, entries)
//     };
//
// A trailing underscore is no part of the name, for members whose JSON name is a word of C++. The record's
// header needs nothing else of core/json/: the list costs something only where a record is read or written
// (JsonSerialize.h). JsonConverter.h says which types a member may have.
#define JSON_MEMBERS(...)                         \
    template <class Members>                      \
    void jsonMembers(Members& members) const {    \
        members.add(#__VA_ARGS__, {__VA_ARGS__}); \
    }

// The same for a record that adds members to those of its base.
#define JSON_MEMBERS_AFTER(Base, ...)             \
    template <class Members>                      \
    void jsonMembers(Members& members) const {    \
        Base::jsonMembers(members);               \
        members.add(#__VA_ARGS__, {__VA_ARGS__}); \
    }
