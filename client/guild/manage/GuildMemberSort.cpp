/*
 * Selects a guild's members or applicants by rank and puts such lists in order. The selection
 * leaves out null entries, which the sorting relies on, and can add an entry for a master who is
 * missing. Each sort method is a key, compared from its first part to its last, with later parts
 * deciding ties.
 */
#include "client/guild/manage/GuildMemberSort.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "client/net/stores/GuildRecord.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using Member = std::shared_ptr<GuildMemberInfo>;

// --- Who is in a list ---

static GuildMemberSort::Members membersOf(const GuildRecord& guild, const auto& belongs) {
    GuildMemberSort::Members found;
    std::ranges::copy_if(guild.members, std::back_inserter(found), [&](const Member& each) {
        return each && belongs(GuildMemberType{each->memberType});
    });
    return found;
}

static Member missingMaster(const GuildRecord& guild) {
    // Needs guild.info, which is dereferenced here.
    GuildJoinStateSchema state(*guild.info, 0, GuildMemberType::Master);
    state.joined = 0;
    return std::make_shared<GuildMemberInfo>(&state, AvatarGuildSchema::CreateDeleted(0));
}

GuildMemberSort::Members GuildMemberSort::membersOf(const GuildRecord& guild, bool withMaster) {
    // Relies on the enum's order: whatever stands above Waiting has been let in.
    Members found = membersOf(guild, [](GuildMemberType rank) { return rank > GuildMemberType::Waiting; });
    const auto isMaster = [](const Member& each) {
        return GuildMemberType{each->memberType} == GuildMemberType::Master;
    };
    // {Elder, Member} becomes {Master, Elder, Member}; a list that already has a Master stays as
    // it is.
    if (withMaster && std::ranges::none_of(found, isMaster))
        found.insert(found.begin(), missingMaster(guild));
    return found;
}
GuildMemberSort::Members GuildMemberSort::applicantsOf(const GuildRecord& guild) {
    return membersOf(guild, [](GuildMemberType rank) { return rank == GuildMemberType::Waiting; });
}

// --- Their order ---

void GuildMemberSort::fillDropdown(Dropdown& dropdown) {
    std::vector<Dropdown::Option> options;
    // sort turns the drop-down's position back into a Type, so the options must follow the order
    // of the enum.
    for (const Type type : EnumUtil<Type>::GetValues())
        options.push_back({textOf("guildmembersortmethods", type), nullptr});
    dropdown.setOptions(std::move(options));
}

void GuildMemberSort::sort(Members& list, int32_t type) {
    const auto by = [&](const auto& key) {
        // Stable, so entries with equal keys keep the order they had before.
        std::ranges::stable_sort(list, {}, [&](const Member& each) { return key(*each); });
    };
    // What is higher or later comes first.
    constexpr auto down = [](int64_t number) { return -number; };
    // Read once, so that all members are compared by the same week.
    const int32_t week = TimeUtil::getGameWeek();
    switch (Type{type}) {
        case Type::MemberType:
            // Ranks 3, 3 and 4 with dates 200, 100 and 300 give the keys (-3, 200), (-3, 100) and
            // (-4, 300). Rank 4 comes first, then the 3 of date 100, then the 3 of date 200.
            return by([&](const GuildMemberInfo& m) { return std::tuple(down(m.memberType), m.joinDate); });
        case Type::LastLoginTime:
            return by([&](const GuildMemberInfo& m) {
                // false sorts before true, so those who are online lead the list.
                return std::tuple(!m.GetOnline(), down(m.GetLastLoginTime()));
            });
        case Type::Contiribution:
            return by([&](const GuildMemberInfo& m) {
                return std::tuple(down(m.GetContribution(week)), m.joinDate);
            });
        case Type::JoinDate:
            return by([](const GuildMemberInfo& m) { return m.joinDate; });
        case Type::Name:
            return by([](const GuildMemberInfo& m) {
                const Text name = m.GetName();
                // Groups follow the order in which LanguageType is declared; within a group, upper
                // and lower case count the same.
                return std::tuple(GetTextType(name.get()), toLower(name.get()));
            });
    }
    by([](const GuildMemberInfo& m) { return m.teamId; });
}

// Judges a name by its first UTF-16 unit alone: "Zoe" begins with Z, which lies between A and Z,
// so it is English. A character that needs two units begins with a surrogate, which no range
// holds, and so counts as Other.
GuildMemberSort::LanguageType GuildMemberSort::GetTextType(std::string_view text) {
    using enum LanguageType;
    struct Range {
        char16_t first, last;
        LanguageType type;
    };
    static constexpr std::array ranges{
        Range{u'0', u'9', Number},      Range{u'A', u'Z', English},     Range{u'a', u'z', English},
        Range{0x0E00, 0x0E7F, Thai},    Range{0x1100, 0x11FF, Korean},  Range{0x3130, 0x318F, Korean},
        Range{0xA960, 0xA97F, Korean},  Range{0xAC00, 0xD7AF, Korean},  Range{0xD7B0, 0xD7FF, Korean},
        Range{0xFF00, 0xFFEF, Korean},  Range{0x2E80, 0x2FDF, Chinese}, Range{0x31C0, 0x31EF, Chinese},
        Range{0x3400, 0x4DBF, Chinese}, Range{0x4E00, 0x9FFC, Chinese}, Range{0xF900, 0xFAFF, Chinese}};
    // A UTF-8 character has at most four bytes. Shorter ones may bring their neighbours along, but
    // only the first unit is read.
    const std::u16string units = toUtf16(text.substr(0, 4)); // the longest character
    // An entry without a name thus falls into the last group.
    if (units.empty()) return Other;
    const auto found = std::ranges::find_if(
        ranges, [&](const Range& range) { return units[0] >= range.first && units[0] <= range.last; });
    return found == ranges.end() ? Other : found->type;
}

} // namespace game
