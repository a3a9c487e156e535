/*
 * Turns a list of member names into two lookup maps, lower-cased name to number and number to
 * member, and answers queries from them. MemberListReader parses the text once, during
 * construction; index() then sorts the result and fills both maps, and the queries only read them.
 * Texts are looked up in one of two ways: a large table makes a single map lookup, a small one
 * tries a number first and then comma-separated names against the members.
 */
#include "core/generic/EnumTable.h"

#include <algorithm>
#include <optional>

#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

constexpr std::size_t mostNamesOfSmallTable = 100;

// Reads the text of a member list: names with optional values.
class MemberListReader {
public:
    explicit MemberListReader(std::string_view list) : rest_(list) {}

    // Numbers members as the language does: one without a value gets its predecessor's plus one,
    // so "A = 4, B" makes B 5. A trailing comma is accepted. Call it once, since the result is
    // moved out.
    std::vector<EnumMember> read() {
        int32_t next = 0;
        while (!(rest_ = trim(rest_)).empty()) {
            const std::string name(takeWord());
            if (name.empty()) fail();
            const int32_t value = takeIf("=") ? takeValue() : next;
            // Stored at once so that later members can refer to this one, as in "Both = A | B".
            known_.emplace(name, value);
            members_.push_back({name, value});
            next = value + 1;
            if (!takeIf(",") && !rest_.empty()) fail();
        }
        return std::move(members_);
    }

private:
    // Applies the operators from left to right: with A = 1, "A << 2 | 1" goes 1, 4, 5.
    int32_t takeValue() {
        int32_t value = takeOperand();
        for (;;) {
            if (takeIf("|")) {
                value |= takeOperand();
            } else if (takeIf("<<")) {
                value <<= takeOperand();
            } else {
                return value;
            }
        }
    }

    int32_t takeOperand() {
        const bool negative = takeIf("-");
        const std::string word(takeWord());
        const auto member = known_.find(word);
        if (member != known_.end()) return negative ? -member->second : member->second;
        char* end = nullptr;
        // Base 0 lets strtoll read 0x10 as 16 and 010 as 8; anything left behind the digits, such
        // as a suffix, fails.
        const long long number = std::strtoll(word.c_str(), &end, 0);
        if (word.empty() || *end != '\0') fail();
        return static_cast<int32_t>(negative ? -number : number);
    }

    std::string_view takeWord() {
        rest_ = trim(rest_);
        const auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
        const std::size_t length = std::find_if_not(rest_.begin(), rest_.end(), isWord) - rest_.begin();
        const std::string_view word = rest_.substr(0, length);
        rest_.remove_prefix(length);
        return word;
    }

    bool takeIf(std::string_view sign) {
        rest_ = trim(rest_);
        if (!rest_.starts_with(sign)) return false;
        rest_.remove_prefix(sign.size());
        return true;
    }

    [[noreturn]] void fail() const {
        throw FormatException("Unreadable enumeration member at \"" + std::string(rest_.substr(0, 40)) +
                              "\"");
    }

    // Views the caller's text, which must outlive the reader.
    std::string_view rest_;
    std::vector<EnumMember> members_;
    std::unordered_map<std::string, int32_t> known_;
};

} // namespace

EnumTable::EnumTable(const char* memberList, const std::type_info& type)
    : type_(&type), members_(MemberListReader(memberList).read()) {
    index();
    large_ = values_.size() > mostNamesOfSmallTable;
}

// Large whatever its size, so an unknown name parses to 0 here instead of throwing.
EnumTable::EnumTable(std::vector<EnumMember> members, const std::type_info& type)
    : type_(&type), members_(std::move(members)), large_(true) {
    index();
}

EnumTable::~EnumTable() = default;

void EnumTable::index() {
    // Compared as unsigned, -1 becomes 4294967295 and goes last. The sort is stable, so names that
    // share a number keep their declared order.
    std::stable_sort(members_.begin(), members_.end(), [](const EnumMember& a, const EnumMember& b) {
        return static_cast<uint32_t>(a.value) < static_cast<uint32_t>(b.value);
    });
    for (const EnumMember& member : members_) {
        const std::string key = toLower(member.name);
        const auto [stored, added] = values_.emplace(key, member.value);
        if (added) {
            // Points into members_, which must not be reordered or resized from here on. A number
            // that is already there keeps its first name.
            names_.emplace(member.value, &member);
        } else if (stored->second != member.value) {
            Logger::Error(format("EnsureStringTbl error {0} {1} {2}", key, member.value, stored->second));
        }
    }
}

std::string EnumTable::type() const {
    return Type::named(*type_).name;
}

std::string EnumTable::name(int32_t value) const {
    const auto member = names_.find(value);
    return member == names_.end() ? std::to_string(value) : member->second->name;
}

int32_t EnumTable::parse(std::string_view text, bool ignoreCase) const {
    // The map's keys are lower-cased, so ignoreCase has no effect here.
    if (large_) {
        const auto member = values_.find(toLower(text));
        return member == values_.end() ? 0 : member->second;
    }
    int32_t value = 0;
    if (!parseList(text, ignoreCase, value)) {
        throw ArgumentException(format("Requested value '{0}' was not found in {1}.", text, type()));
    }
    return value;
}

bool EnumTable::tryParse(std::string_view text, bool ignoreCase, int32_t& value) const {
    value = 0;
    if (!large_) return parseList(text, ignoreCase, value);
    const auto member = values_.find(toLower(text));
    if (member == values_.end()) {
        Logger::Error("TryParse failed " + std::string(text));
        return false;
    }
    value = member->second;
    return true;
}

bool EnumTable::parseList(std::string_view text, bool ignoreCase, int32_t& value) const {
    if (game::tryParse(text, value)) return true;
    // "A, C" with A = 1 and C = 4 gives 1 | 4 = 5. The parts collect in a local, so an unknown one
    // leaves no partial sum in value.
    int32_t joined = 0;
    for (std::string_view part : split(text, ',')) {
        int32_t one = 0;
        if (!parseOne(trim(part), ignoreCase, one)) return false;
        joined |= one;
    }
    value = joined;
    return true;
}

bool EnumTable::parseOne(std::string_view text, bool ignoreCase, int32_t& value) const {
    for (const EnumMember& member : members_) {
        if (ignoreCase ? equalsIgnoreCase(member.name, text) : member.name == text) {
            value = member.value;
            return true;
        }
    }
    return false;
}

} // namespace game
