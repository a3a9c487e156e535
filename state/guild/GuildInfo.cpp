/*
 * Changes and searches one guild's rows in memory. Lookups scan from the front through findBy and
 * hand out the shared row itself, so a change made through the result changes the guild too.
 * Amounts go through sum and difference, which stop at the limits instead of overflowing. Level is
 * worked out again when sync or AddExp has touched info.exp; code that sets info.exp directly must
 * call RefreshLevel. Old donations are cleared lazily, when one is next added or they are read.
 */
#include "state/guild/GuildInfo.h"

#include <algorithm>
#include <limits>

#include "core/time/TimeUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "records/base/SyncRows.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildDonateHistory.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildItemSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildNewsSchema.h"
#include "records/guild/GuildRaidParticipant.h"
#include "records/guild/GuildRaidSchema.h"
#include "records/guild/GuildSkillSchema.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

namespace {

// Below this number AddChat keeps lines back, so the last one or two may still be unsaved:
// GetChatsToSave gives them.
constexpr std::size_t chatsToSaveAtOnce = 3;

// Field may be a data member or a method without arguments, as std::invoke takes both. Rows are
// dereferenced, so the lists must not hold null. The first match wins.
template <class T, class Field, class Value>
std::shared_ptr<T> findBy(const std::vector<std::shared_ptr<T>>& rows, Field field, const Value& value) {
    const auto row =
        std::ranges::find_if(rows, [&](const auto& r) { return std::invoke(field, *r) == value; });
    return row == rows.end() ? nullptr : *row;
}

// Adds in 64 bits, where two amounts of 32 bits cannot overflow, and only then clamps: 2147483600
// + 100 gives 2147483647.
int32_t sum(int32_t a, int64_t b) {
    using Limits = std::numeric_limits<int32_t>;
    return static_cast<int32_t>(std::clamp<int64_t>(a + b, Limits::min(), Limits::max()));
}

// What is left, at least 0.
int32_t difference(int32_t a, int64_t b) {
    // Negated as 64 bits, so that even the lowest int32_t has a counterpart. 50 less 80 gives -30,
    // which becomes 0.
    return std::max(sum(a, -b), 0);
}

int32_t countMembers(const GuildInfo::Rows<GuildJoinStateSchema>& members, auto matches) {
    return static_cast<int32_t>(std::ranges::count_if(
        members, [&](const auto& member) { return matches(GuildMemberType{member->memberType}); }));
}

} // namespace

std::shared_ptr<GuildSimpleInfo> GuildInfo::GetSimpleInfo() const {
    auto simple = std::make_shared<GuildSimpleInfo>();
    simple->id = Id();
    simple->name = Name();
    simple->level = Level;
    simple->memberCount = getMemberCount();
    simple->mark = info.mark;
    return simple;
}

void GuildInfo::sync(ISynchronizer& s) {
    s.sync("info", info);
    syncRows(s, "materials", materials);
    syncRows(s, "members", members);
    syncRows(s, "raids", raids);
    syncRows(s, "expDungeons", expDungeons);
    syncRows(s, "skills", skills);
    syncRows(s, "news", news);
    syncRows(s, "donateHistories", donateHistories);
    // Level itself is not synchronized, so it is derived here, after info has brought the exp it
    // depends on.
    RefreshLevel();
}

// --- Growth and funds ---

void GuildInfo::RefreshLevel() {
    Level = Data::LoadedTable<LevelTable>().GetLevel("guild", info.exp, GradeType::None);
}

void GuildInfo::AddExp(int32_t exp) {
    info.exp = sum(info.exp, exp);
    RefreshLevel();
}

void GuildInfo::addSkylight(int32_t point) {
    info.skylight = sum(info.skylight, point);
}

void GuildInfo::removeSkylight(int32_t point) {
    info.skylight = difference(info.skylight, point);
}

// Never null, but a lookup of an unknown type adds a row to the guild, so do not use it just to
// test for a skill.
std::shared_ptr<GuildSkillSchema> GuildInfo::findSkill(int32_t skillType) {
    if (const auto skill = findBy(skills, &GuildSkillSchema::skillType, skillType)) return skill;
    const auto learned = std::make_shared<GuildSkillSchema>();
    learned->skillType = skillType;
    learned->level = 1;
    return skills.emplace_back(learned);
}

// --- Materials ---

std::shared_ptr<GuildItemSchema> GuildInfo::addMaterial(int32_t type, int32_t num) {
    auto material = findBy(materials, &GuildItemSchema::type, type);
    if (!material) materials.push_back(material = std::make_shared<GuildItemSchema>(Id(), type));
    material->num = sum(material->num, num);
    return material;
}

// A row used up by removeMaterial stays with 0, so asking for 0 of it gives true.
bool GuildInfo::hasMaterial(int32_t type, int32_t num) const {
    const auto material = findBy(materials, &GuildItemSchema::type, type);
    return material && material->num >= num;
}

int32_t GuildInfo::getMaterial(int32_t type) const {
    const auto material = findBy(materials, &GuildItemSchema::type, type);
    return material ? material->num : 0;
}

std::shared_ptr<GuildItemSchema> GuildInfo::removeMaterial(int32_t type, int32_t num) {
    const auto material = findBy(materials, &GuildItemSchema::type, type);
    // Without the check, a negative amount would be added: 5 less -3 is 8. Taking 8 of 5 leaves 0.
    if (material && num > 0) material->num = difference(material->num, num);
    return material;
}

// --- Members ---

std::shared_ptr<GuildJoinStateSchema> GuildInfo::findMember(uint64_t teamId) const {
    return findBy(members, &GuildJoinStateSchema::teamId, teamId);
}

void GuildInfo::RemoveMember(uint64_t teamId) {
    std::erase_if(members, [&](const auto& member) { return member->teamId == teamId; });
}

int32_t GuildInfo::getMemberCount() const {
    // Relies on the order of GuildMemberType: whatever is above Waiting is a member.
    return countMembers(members, [](GuildMemberType type) { return type > GuildMemberType::Waiting; });
}

int32_t GuildInfo::getWaitingCount() const {
    return countMembers(members, [](GuildMemberType type) { return type == GuildMemberType::Waiting; });
}

// --- Raids and dungeons ---

std::shared_ptr<GuildRaidSchema> GuildInfo::findRaid(uint64_t raidId) const {
    return findBy(raids, &GuildRaidSchema::Id, raidId);
}

std::shared_ptr<GuildRaidSchema> GuildInfo::findRaidByFieldId(std::string_view fieldId) const {
    return findBy(raids, &GuildRaidSchema::fieldId, fieldId);
}

std::shared_ptr<GuildExpDungeonSchema> GuildInfo::findExpDungeon(uint64_t dungeonId) const {
    return findBy(expDungeons, &GuildExpDungeonSchema::Id, dungeonId);
}

GuildInfo::Rows<GuildExpDungeonSchema> GuildInfo::findExpDungeonByFieldId(std::string_view fieldId) const {
    Rows<GuildExpDungeonSchema> found;
    std::ranges::copy_if(expDungeons, std::back_inserter(found),
                         [&](const auto& dungeon) { return dungeon->fieldId == fieldId; });
    return found;
}

// Does not look for an earlier entry, so adding the same one twice lists it twice. The first of a
// raid creates its list.
void GuildInfo::AddParticipant(std::shared_ptr<GuildRaidParticipant> participant) {
    const uint64_t raidId = participant->raidId;
    participants[raidId].push_back(std::move(participant));
}

void GuildInfo::SetParticipants(const Rows<GuildRaidParticipant>& list) {
    for (const auto& participant : list) AddParticipant(participant);
}

// The pointer leads into the map. It stays valid while other raids are added, but not once
// RemoveGuildRaidParticipants drops this one.
const GuildInfo::Rows<GuildRaidParticipant>* GuildInfo::GetGuildRaidParticipantsByRaid(
    uint64_t raidId) const {
    const auto raid = participants.find(raidId);
    return raid == participants.end() ? nullptr : &raid->second;
}

GuildInfo::Rows<GuildRaidParticipant> GuildInfo::GetGuildRaidParticipantsByTeam(uint64_t teamId) const {
    Rows<GuildRaidParticipant> found;
    for (const auto& [raidId, list] : participants) {
        if (const auto entry = findBy(list, &GuildRaidParticipant::teamId, teamId)) found.push_back(entry);
    }
    return found;
}

std::shared_ptr<GuildRaidParticipant> GuildInfo::GetGuildRaidParticipant(uint64_t raidId, uint64_t teamId,
                                                                         int32_t& rank) const {
    rank = -1;
    const auto* const list = GetGuildRaidParticipantsByRaid(raidId);
    const auto found = list ? findBy(*list, &GuildRaidParticipant::teamId, teamId) : nullptr;
    if (!found) return nullptr;
    // Only strictly higher damage counts, which makes equals share a rank: with 900, 700, 700 and
    // 500 the ranks are 1, 2, 2 and 4.
    const auto better = std::ranges::count_if(*list, [&](const auto& p) { return p->dmg > found->dmg; });
    rank = 1 + static_cast<int32_t>(better);
    return found;
}

// --- Chat ---

void GuildInfo::InitChat(const Rows<GuildChatItem>& chats) {
    // Walks backwards, since the list comes with the latest first and AddChat adds the latest
    // last. These lines do not enter chatToSave.
    std::for_each(chats.rbegin(), chats.rend(), [&](const auto& chat) { chatHistory.Add(chat); });
}

GuildInfo::Rows<GuildChatItem>* GuildInfo::AddChat(const std::shared_ptr<GuildChatItem>& chat) {
    chatHistory.Add(chat);
    chatToSave.push_back(chat);
    // This is the member itself, not a copy. Until the caller empties it, each further line
    // returns it again.
    return chatToSave.size() >= chatsToSaveAtOnce ? &chatToSave : nullptr;
}

GuildInfo::Rows<GuildChatItem> GuildInfo::GetOnHoldedChat(int32_t /*startIdx*/, int32_t& totalCount) const {
    totalCount = chatHistory.Count();
    return chatHistory.GetLatestChats();
}

// --- Donations ---

void GuildInfo::AddDonateHistory(std::shared_ptr<GuildDonateHistory> entry) {
    ClearExpiredHistory();
    donateHistories.push_back(std::move(entry));
}

void GuildInfo::ClearExpiredHistory() {
    if (donateHistories.empty()) return;
    const int32_t thisWeek = TimeUtil::getGameWeek();
    // After a scan, the rest of that week returns here. An empty list returns earlier and leaves
    // the week unmarked, so the next call with entries still scans.
    if (donateHistoryCheckedWeek_ == thisWeek) return;
    // To the second. By calcGameWeek, gifts of a week's last seconds would be gone at once.
    const auto weekOf = [](uint32_t usec) { return TimeUtil::getGameDay(TimeUtil::FromUSec(usec)) / 7; };
    std::erase_if(donateHistories, [&](const auto& entry) { return weekOf(entry->time) != thisWeek; });
    donateHistoryCheckedWeek_ = thisWeek;
}

GuildInfo::Rows<GuildDonateHistory> GuildInfo::GetDonateHistory(uint64_t teamId, int32_t count) {
    ClearExpiredHistory();
    Rows<GuildDonateHistory> found;
    for (auto entry = donateHistories.rbegin(); entry != donateHistories.rend(); ++entry) {
        if ((*entry)->teamId != teamId) continue;
        found.push_back(*entry);
        // Checked after adding, so the size is at least 1 here and a count of 0 never matches: all
        // entries are returned.
        if (std::ssize(found) == count) break;
    }
    return found;
}

} // namespace game
