#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/net/Network.h"
#include "client/net/PacketHandler.h"
#include "client/net/stores/GuildRecord.h"
#include "core/containers/Dictionary.h"
#include "core/generic/Event.h"
#include "messages/castle/CastleStateNotify.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildPvPSeasonPhase.h"
#include "records/guild/GuildUnionSchema.h"

namespace game {

enum class BattleType : int32_t;

// What the game server tells about guilds, their unions and castles, and about other characters. Windows read
// it and hear the events; it asks for nothing by itself. By the time a request's callback runs, what the
// reply says stands here.
class DataStore final : public Object, public Network::IReceiveFilter {
public:
    using Guild = GuildRecord;
    using Members = List<std::shared_ptr<GuildMemberInfo>>;
    using Castle = NetMsg::CastleStateNotify::Info;

    static DataStore& instance();
    static DataStore& init(); // an empty one, which hears the server from now on
    // Another character plays, 0 for none.
    static void Clear(uint64_t teamId);

    // --- Guilds: null and empty for one that was not loaded ---

    static uint64_t myGuildId(); // 0 without a guild, also that of an open application
    std::shared_ptr<Guild> getGuild(uint64_t guildId) const;
    std::shared_ptr<Guild> getMyGuild() const { return getGuild(myGuildId()); }
    const Members& getGuildMembers(uint64_t guildId) const;
    GuildMemberType GetGuildMemberType(uint64_t memberId) const; // in the player's guild

    // A guild, a member, what the player is in it, or who owns a castle. True: the player was just banned.
    static Event<bool> GuildInfoChanged;
    static Event<> GuildMasterChanged; // the player is no longer the master
    // Who belongs to the player's guild; absent once that has ended.
    static Event<const Members&> onGuildMemberChangeEvent;
    // Units of guilds may look different: their names, and who is friend or enemy.
    static Event<> guildRelationsChanged;

    // --- Unions of guilds, and open requests for one ---

    std::shared_ptr<GuildUnionSchema> GetUnion(uint64_t unionUid) const; // or null
    // The union for which the first guild has asked the other, or null.
    std::shared_ptr<GuildUnionSchema> GetUnion(uint64_t myguildid, uint64_t targetGuildId) const;
    // Whether the player's guild is united with that one. It is with itself, as long as it has any union.
    bool IsUnion(uint64_t targetGuildId) const;
    bool areUnited(uint64_t guildId1, uint64_t guildId2) const;
    // Those of a guild, oldest first. For guild 0 there are none, and the list of requests is absent.
    std::vector<uint64_t> GetUnionGuildUnionIdList(uint64_t guildid) const;
    List<uint64_t> GetUnionRequestUnionIdList(uint64_t guildId) const;
    uint64_t GetUnionTargetGuildId(uint64_t unionUid) const; // the guild that is not the player's, or 0

    bool IsUnionChatMuted(uint64_t targetGuildId) const;
    void SetUnionChatMuted(uint64_t guildId, bool muted); // saved for the character

    // --- Castles ---

    CastleInfo::Phase castleBattlePhase{};
    uint32_t castleBattlePhaseEndSec = 0;          // USec
    List<int64_t> castleBattleCrystalToBeAcquired; // last week's taxes, absent until the server tells them

    std::shared_ptr<Castle> getCastle(const std::string& castleId) const; // or null
    bool isOwnerOfCastle(uint64_t guildId) const;
    // Whether the player's own guild bids for any castle. False for guild 0.
    bool isBidderOfCastle(uint64_t guildId) const;

    // The phase before, the phase now, and one of the castles: once for each.
    static Event<CastleInfo::Phase, CastleInfo::Phase, const Castle&> CastleStateChanged;

    // --- The player's way into a castle's battle: a place in the queue, then a count-down ---

    void enterCastleBattle(int32_t queueTicket);
    void countDownCastleBattle(int64_t startTime); // in ticks
    void cancelCastleBattle();
    void sceneChangeCastleBattle(BattleType battleType); // a field of that type loads
    bool isAbleEnterCastleBattle() const { return castleBattleSeq_ == CastleInfo::BattleSeq::Idle; }
    bool isAbleCancelCastleBattle() const { return !isAbleEnterCastleBattle(); }
    CastleInfo::BattleSeq getCastleBattleSeq() const { return castleBattleSeq_; }
    int64_t getCastleBattleStartTime() const { return castleBattleStartTime_; } // 0 while it is not known
    int32_t getCastleBattleQueueTicket() const { return castleBattleQueueTicketNumber_; } // 0 for none

    // --- Seasons ---

    GuildPvPSeasonPhase guildPvPPhase{};
    uint32_t guildPvPPhaseEndSec = 0; // USec
    int32_t guildPvPSeason = 0;
    static Event<GuildPvPSeasonPhase> GuildPvPStateChanged;

    int32_t fieldguidePhase = 0;
    uint32_t fieldguidePhaseEndSec = 0; // USec
    static Event<int32_t> FieldguideStateChanged;

    // --- Other characters whose details were asked for ---

    std::shared_ptr<DetailTeamInfo> getOtherChar(uint64_t teamId) const; // or null

    // --- What the server says ---

    void OnMsg(const NetMsgResult& message) override { messages_.OnMsg(message); }
    void onGuildInfo(const NetMsg::GuildGetBasicInfo::Result& result);
    void updateGuildInfoChanged(uint64_t guildId, uint64_t memberId, const GuildJoinStateSchema& joinState);
    void SetOnline(uint64_t teamId, bool online); // a member of any guild
    // Counts what a member has just done for the guild. It is kept here for the player alone.
    static void onGuildMemberContributionChanged(uint64_t memberId, int32_t point);
    std::shared_ptr<GuildUnionSchema> DeleteUnion(uint64_t unionUid); // gives it back, or null

    Dictionary<uint64_t, std::shared_ptr<Guild>> guilds;
    Dictionary<uint64_t, std::shared_ptr<GuildUnionSchema>> guildUnions;
    Dictionary<std::string, std::shared_ptr<Castle>> castles;
    Dictionary<uint64_t, std::shared_ptr<DetailTeamInfo>> otherCharInfo;

    DataStore();

private:
    PacketHandler messages_;
    std::vector<std::unique_ptr<Object>> listeners_; // each hears the messages of one subject
    std::vector<uint64_t> mutedUnionGuilds_;
    CastleInfo::BattleSeq castleBattleSeq_{};
    int64_t castleBattleStartTime_ = 0;
    int32_t castleBattleQueueTicketNumber_ = 0;
};

} // namespace game
