#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

namespace game {

struct EnumMember {
    std::string name;
    int32_t value;
};

// The names and values of one enumeration. Never changes once made, so all threads may read it.
// EnumUtil<T> is the typed way in.
class EnumTable {
public:
    // From the text of a member list, as GAME_ENUM keeps it. A text that it cannot read throws.
    explicit EnumTable(const char* memberList, const std::type_info& type = typeid(void));
    // From names that are data. Such an enumeration is always looked up by its name table (see large()).
    explicit EnumTable(std::vector<EnumMember> members, const std::type_info& type = typeid(void));
    ~EnumTable();
    EnumTable(const EnumTable&) = delete;
    EnumTable& operator=(const EnumTable&) = delete;

    // The enumeration's own name, for messages.
    std::string type() const;

    // In ascending order of the values as unsigned numbers, one entry for each name.
    const std::vector<EnumMember>& members() const { return members_; }

    // Above 100 names a text is looked up by one hash, in any case, and is nothing but a name. Up to 100,
    // it may also be a number, or several names separated by commas.
    bool large() const { return large_; }

    bool isValid(int32_t value) const { return names_.contains(value); }

    // The member's name, or the number when no member has it.
    std::string name(int32_t value) const;

    // A large table gives 0 for an unknown name, a small one throws ArgumentException.
    int32_t parse(std::string_view text, bool ignoreCase) const;

    // Gives 0 and false for a text that names no member.
    bool tryParse(std::string_view text, bool ignoreCase, int32_t& value) const;

private:
    struct TextHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    void index();
    bool parseList(std::string_view text, bool ignoreCase, int32_t& value) const;
    bool parseOne(std::string_view text, bool ignoreCase, int32_t& value) const;

    const std::type_info* type_;
    std::vector<EnumMember> members_;
    std::unordered_map<std::string, int32_t, TextHash, std::equal_to<>> values_; // by lower-cased name
    std::unordered_map<int32_t, const EnumMember*> names_;
    bool large_ = false;
};

} // namespace game
