#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "records/guild/GuildSchema.h"
#include "state/chat/ChatHistoryList.h"
#include "sync/ISyncObject.h"

namespace game {

class GuildChatItem;
class GuildDonateHistory;
class GuildExpDungeonSchema;
class GuildItemSchema;
class GuildJoinStateSchema;
class GuildNewsSchema;
class GuildRaidParticipant;
class GuildRaidSchema;
class GuildSimpleInfo;
class GuildSkillSchema;

// The whole state of a guild, as the server that keeps it holds it. Only one thread at a time may use it.
//
// Rows are shared with whoever gave them and whoever asks for them. What finds a row gives null for none.
class GuildInfo : public ISyncObjectNullable {
public:
    template <class T>
    using Rows = std::vector<std::shared_ptr<T>>;

    GuildSchema info;
    int32_t Level = 0;                  // follows from info.exp: see RefreshLevel
    Rows<GuildItemSchema> materials;    // one of each type
    Rows<GuildSkillSchema> skills;      // that it has learned
    Rows<GuildJoinStateSchema> members; // and those who wait to be let in
    Rows<GuildRaidSchema> raids;
    Rows<GuildExpDungeonSchema> expDungeons;
    Rows<GuildNewsSchema> news;
    Rows<GuildDonateHistory> donateHistories; // of this game week, the latest last

    // These do not travel.
    std::map<uint64_t, Rows<GuildRaidParticipant>> participants; // by raid
    std::shared_ptr<GuildChatItem> chatNotice;
    ChatHistoryList<GuildChatItem> chatHistory;
    Rows<GuildChatItem> chatToSave; // whoever saves them empties it

    uint64_t Id() const { return info.Id; }
    const Text& Name() const { return info.guildName; }
    int32_t Exp() const { return info.exp; }
    std::shared_ptr<GuildSimpleInfo> GetSimpleInfo() const;

    void sync(ISynchronizer& s) override;

    // --- Growth and funds. Sums stop at the ends of their range. ---

    void RefreshLevel();
    void AddExp(int32_t exp);
    void addSkylight(int32_t point);
    void removeSkylight(int32_t point);                             // down to 0
    std::shared_ptr<GuildSkillSchema> findSkill(int32_t skillType); // learns it, at level 1, if need be

    // --- Materials ---

    std::shared_ptr<GuildItemSchema> addMaterial(int32_t type, int32_t num);
    bool hasMaterial(int32_t type, int32_t num) const; // false, also for 0, of what it never had
    int32_t getMaterial(int32_t type) const;           // how many
    // Takes as many as there are, and nothing for an amount below 0. Null for what it never had.
    std::shared_ptr<GuildItemSchema> removeMaterial(int32_t type, int32_t num);

    // --- Members ---

    std::shared_ptr<GuildJoinStateSchema> findMember(uint64_t teamId) const; // or who waits
    void RemoveMember(uint64_t teamId);
    int32_t getMemberCount() const;
    int32_t getWaitingCount() const;

    // --- Raids and dungeons ---

    std::shared_ptr<GuildRaidSchema> findRaid(uint64_t raidId) const;
    std::shared_ptr<GuildRaidSchema> findRaidByFieldId(std::string_view fieldId) const;
    void addRaid(std::shared_ptr<GuildRaidSchema> raid) { raids.push_back(std::move(raid)); }
    std::shared_ptr<GuildExpDungeonSchema> findExpDungeon(uint64_t dungeonId) const;
    Rows<GuildExpDungeonSchema> findExpDungeonByFieldId(std::string_view fieldId) const;
    void addExpDungeon(std::shared_ptr<GuildExpDungeonSchema> dungeon) {
        expDungeons.push_back(std::move(dungeon));
    }

    void AddParticipant(std::shared_ptr<GuildRaidParticipant> participant);
    void SetParticipants(const Rows<GuildRaidParticipant>& list); // besides those that are there
    void RemoveGuildRaidParticipants(uint64_t raidId) { participants.erase(raidId); }
    const Rows<GuildRaidParticipant>* GetGuildRaidParticipantsByRaid(uint64_t raidId) const;
    Rows<GuildRaidParticipant> GetGuildRaidParticipantsByTeam(uint64_t teamId) const; // one for each raid
    // Also gives its rank by damage, from 1. The same damage shares a rank; -1 for who took no part.
    std::shared_ptr<GuildRaidParticipant> GetGuildRaidParticipant(uint64_t raidId, uint64_t teamId,
                                                                  int32_t& rank) const;

    // --- Chat ---

    void InitChat(const Rows<GuildChatItem>& chats); // the latest first
    // Gives the lines to be saved, to be emptied then, once there are 3 of them. Null until then.
    Rows<GuildChatItem>* AddChat(const std::shared_ptr<GuildChatItem>& chat);
    Rows<GuildChatItem>& GetChatsToSave() { return chatToSave; }
    // The latest lines, and how many are held.
    Rows<GuildChatItem> GetOnHoldedChat(int32_t startIdx, int32_t& totalCount) const;

    // --- Donations of this game week ---

    void AddDonateHistory(std::shared_ptr<GuildDonateHistory> entry);
    void ClearExpiredHistory();
    // A member's latest ones, the latest first. All for a count of 0.
    Rows<GuildDonateHistory> GetDonateHistory(uint64_t teamId, int32_t count);

private:
    int32_t donateHistoryCheckedWeek_ = 0;
};

} // namespace game
