#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string_view>
#include <vector>

#include "data/guild/GuildMemberType.h"
#include "messages/guild/GuildMsgResult.h"
#include "messages/guild/Guilds.h"
#include "records/guild/GuildNewsType.h"
#include "server/State.h"
#include "state/guild/GuildInfo.h"

namespace game {

class AvatarGuildSchema;
class GuildMemberInfo;
class GuildParameters;
class TeamInfo;

// A guild with all that it has. What a subject keeps besides goes into a state of its own, by the guild's id.
struct Guild : GuildInfo {
    Text castleOwned; // empty for none

    void sync(ISynchronizer& s) override;
};

// All guilds. Each character belongs to one at most, or waits to be let in by one. Other subjects ask so:
//
//     Guild& guild = GuildLife::need(player);                     // refuses him without one
//     Guild& guild = GuildLife::need(player, GuildRights::lead);  // or without that right
//     const auto guild = guilds.of(server).of(teamId);            // null for none, also as long as he waits
//     const auto state = guilds.of(server).membershipOf(teamId);  // with his rank; null for none
//
// What concerns all members goes out with GuildLife::tell.
struct Guilds {
    using Membership = std::shared_ptr<GuildJoinStateSchema>;

    std::vector<std::shared_ptr<Guild>> all; // the best first, once rank() was called

    Guilds(); // with those of the sample game

    // --- Null for none. Whoever gets one here may change it: it is compared with what is saved ---
    std::shared_ptr<Guild> find(uint64_t guildId) const;
    std::shared_ptr<Guild> find(std::string_view name) const;
    std::shared_ptr<Guild> of(uint64_t teamId) const; // whose member he is
    Membership membershipOf(uint64_t teamId) const;   // or his application
    // For who has a guild from `all`, or has kept it since another frame: without this no change is saved.
    void willChange(const Guild& guild) const { found_.insert(guild.Id()); }

    void rank(); // by experience

    void sync(ISynchronizer& s);
    std::map<uint64_t, ISyncObject*> parts(); // each guild has a row of its own
    std::map<uint64_t, ISyncObject*> changedParts();
    void readPart(ISynchronizer& s);

private:
    std::shared_ptr<Guild> firstOf(const std::function<bool(const Guild&)>& test) const;
    mutable std::set<uint64_t> found_; // since the others were saved
};
inline const SharedState<Guilds> guilds("eachguild");

// The ranks from which on members may do something.
namespace GuildRights {

constexpr auto takeIn = GuildMemberType::Elder;   // applicants, or refuse them
constexpr auto lead = GuildMemberType::SubMaster; // mark, notices, lower ranks, funds, unions, battles
constexpr auto own = GuildMemberType::Master;     // end it, or hand it over

} // namespace GuildRights

namespace GuildLife {

const GuildParameters& rules();

Guild& need(const Player& player, GuildMemberType atLeast = GuildMemberType::Member);

void tellMembers(GameServer& server, const Guild& guild, const NetMsgResult& message, const Player* except);
// Sends it to all members who play, but not to applicants, and sets its guild id. The reply to a member's
// request can go to the others like this.
template <class Message>
void tell(GameServer& server, const Guild& guild, Message message, const Player* except = nullptr) {
    message.guildId = guild.Id();
    message.reqPacketIdx = -1;
    message.points = {}; // he alone has paid
    tellMembers(server, guild, message, except);
}
// Adds a line to the guild's news, which all members get.
void report(GameServer& server, Guild& guild, GuildNewsType type, uint64_t about = 0, std::string name = {},
            int32_t number = 0, int32_t secondNumber = 0);
// Gives the guild experience. Its members are told with the next news.
void gainExp(GameServer& server, Guild& guild, int32_t exp);
void tellFunds(GameServer& server, const Guild& guild, const Player* except = nullptr);

// --- Who comes and goes. The caller has seen to it that he may ---

// Adds a member or an applicant, as the rank says, and tells the others.
Guilds::Membership enter(GameServer& server, Guild& guild, const TeamInfo& team, GuildMemberType rank);
// Makes an applicant a member.
void takeIn(GameServer& server, Guild& guild, GuildJoinStateSchema& applicant);
// Whether somebody has done that a moment ago: what the player asks now may be from before.
bool wasJustTakenIn(const Player& player);
// Call it when a player has chosen a character: it may have become a member while it was away.
void begin(Player& player);
// Removes a member or an applicant, whoever wanted it. Nobody is told.
void remove(GameServer& server, Guild& guild, uint64_t teamId);
// Ends a guild that has no member but its master, who gets what it owns. Applicants hear of it, by a letter
// when they are away.
void end(GameServer& server, Guild& guild, const Player* by = nullptr);
// Makes a character wait: `toJoin` seconds before it may join another guild, and `toTakePart` seconds before
// it may take part in battles of guilds. Neither counts when the guild that has sent it away, 0 for none,
// takes it back: otherwise one leader could send all others away just before a siege.
void holdBack(GameServer& server, uint64_t teamId, int32_t toJoin, int32_t toTakePart,
              uint64_t sentAwayBy = 0);
// Refuses a player whom holdBack still keeps from joining that guild.
void needTimeToJoin(const Player& player, uint64_t guildId);
// Whether it still keeps him from taking part in what his guild does.
bool mustWaitToTakePart(const Player& player);
void endWaits(const Player& player); // ends both at once
// Call it when a character's place in a guild has changed: its client is told, and its unit in a battle shows
// it.
void tellMembership(GameServer& server, uint64_t teamId);

// The two guilds that meet in a battle: those of the players or, when all are of one, another that is there.
std::vector<std::shared_ptr<Guild>> opponents(const std::vector<Player*>& players);

// --- How others see a character. Null when there is none of that id ---

std::shared_ptr<AvatarGuildSchema> cardOf(GameServer& server, uint64_t teamId);
std::shared_ptr<GuildMemberInfo> lineOf(GameServer& server, const GuildJoinStateSchema& member);

// --- How players see a guild ---

std::shared_ptr<GuildSchema> rowOf(const Guild& guild); // its record, with its activity as it is today
// Fills in all that a player may know of the guild. Its notice for the chat is for members alone.
void describe(const Player& player, const Guild& guild, NetMsg::GuildGetBasicInfo::Result& info);

} // namespace GuildLife
} // namespace game
