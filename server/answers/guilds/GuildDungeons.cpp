// The raids and dungeons that guilds open.
#include "server/subjects/guilds/GuildDungeons.h"

#include <algorithm>
#include <iterator>

#include "core/time/IsToday.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildRaids.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/events/Deeds.h"

namespace game {
namespace {

using namespace NetMsg;
using Tickets::fieldOf;

// Fills the reply, and tells the other members.
template <class Reply, class Record>
void announce(Player& player, Reply& reply, const std::shared_ptr<Record>& opened) {
    const Guild& guild = GuildLife::need(player);
    reply.guildId = guild.Id();
    reply.info = opened;
    GuildLife::tell(player.server, guild, reply, &player);
    GuildLife::tellFunds(player.server, guild, &player);
}

// Leads a member into the guild's open dungeon, where the others of his guild are. The tables may have lost
// its field since it was opened.
template <class Record>
void enter(Player& player, const std::shared_ptr<Record>& opening, BattleType type, int32_t places) {
    // An id that the guild doesn't know arrives here as null, so the pointer is tested before
    // anything reads from it.
    require(opening && opening->isActive(), "guilddungeon.over");
    require(player.inOpenField(), "travel.onlyfromfield");
    const FieldData& field = fieldOf(opening->fieldId, type);
    Tickets::need(player, field);
    // The Id of the opening is also the number of the instance. The place check and goTo have to
    // get the same one, else members would be counted in one instance and sent to another.
    Tickets::needPlace(player, field, opening->Id, places);
    player.goTo(field.id, {}, opening->Id);
    // Comes last, so that a player whom one of the checks above has refused keeps his ticket.
    Tickets::use(player, field);
}

// --- Raids ---

// The raids that go on, and those that cannot be opened again yet.
std::vector<std::shared_ptr<GuildRaidSchema>> openRaids(const Guild& guild) {
    std::vector<std::shared_ptr<GuildRaidSchema>> raids;
    // Copies only the pointers: the replies share the records with the guild. A raid that has
    // ended stays in this list until its cooltime is over.
    std::ranges::copy_if(guild.raids, std::back_inserter(raids), &GuildRaidSchema::isInCooltime);
    return raids;
}

void listRaids(Player& player, const GetGuildRaidList&, GetGuildRaidList::Result& reply) {
    const Guild& guild = GuildLife::need(player);
    reply.guildId = guild.Id();
    reply.list = openRaids(guild);
    reply.myParticipants = guild.GetGuildRaidParticipantsByTeam(player.team->Id());
}
void createRaid(Player& player, const CreateGuildRaid& request, CreateGuildRaid::Result& reply) {
    const FieldData& field = fieldOf(request.fieldId, BattleType::GuildRaid);
    // Has to come before openRaids below, so that the list sent to the guild already holds the new
    // raid. If the opening is refused, nobody is told anything.
    const auto raid = GuildDungeons::openRaid(player, field);
    const Guild& guild = GuildLife::need(player);
    GetGuildRaidList::Result now; // clients would go on showing the last raid in that field
    now.list = openRaids(guild);
    GuildLife::tell(player.server, guild, now);
    announce(player, reply, raid);
}
void enterRaid(Player& player, const EnterGuildRaidBattle& request, EnterGuildRaidBattle::Result&) {
    const Guild& guild = GuildLife::need(player);
    // The raid is looked up in the player's own guild only, so the id of another guild's raid ends
    // in the refusal at the top of enter.
    enter(player, guild.findRaid(request.raidId), BattleType::GuildRaid,
          GuildLife::rules().maxGuildRaidMemebers);
}
void tellDamage(Player& player, const GetGuildRaidDetail& request, GetGuildRaidDetail::Result& reply) {
    const Guild& guild = GuildLife::need(player);
    require(guild.findRaid(request.raidId) != nullptr, "guilddungeon.over");
    const auto* const all = guild.GetGuildRaidParticipantsByRaid(request.raidId);
    // The pointer is null when there are no entries for the raid; the reply then gets an empty
    // list.
    reply.participatns = all ? *all : std::vector<std::shared_ptr<GuildRaidParticipant>>();
}

// Gives the reward for the player's rank in a raid. All participants also get a mail.
void receiveReward(Player& player, const ReceiveGuildRaidReward& request,
                   ReceiveGuildRaidReward::Result& reply) {
    const Guild& guild = GuildLife::need(player);
    int32_t rank = 0;
    const auto raid = guild.findRaid(request.raidId);
    // Also fills in rank, which the search for the reward below depends on. Without an entry of
    // his own in this raid the player is refused, as he is when no reward is left to him.
    const auto own = guild.GetGuildRaidParticipant(request.raidId, player.team->Id(), rank);
    require(raid && own && own->rewardCount > 0, "guilddungeon.noreward");
    const RewardData* const row = Data::FieldRewardTable()->GetRewardByRank(*raid->fieldId, 0, rank);
    require(row != nullptr, "guilddungeon.noreward");
    // Stands after both checks: a rank for which the table has no row is refused before the reward
    // is counted, and the player's count stays as it was.
    GuildDungeons::countReward(player.server, *own);
    reply.reward = Course::createReward(player, row->id);
    player.reward(reply.reward.get());
    Deed{AchievementTaskType::GuildRaidReward}.tell(player);
}

// --- Dungeons ---

// Lists the dungeons that were opened today, including those that are over.
void listDungeons(Player& player, const GetGuildExpDungeonList&, GetGuildExpDungeonList::Result& reply) {
    const Guild& guild = GuildLife::need(player);
    reply.guildId = guild.Id();
    reply.list = std::vector<std::shared_ptr<GuildExpDungeonSchema>>();
    for (const auto& each : guild.expDungeons) {
        // The second condition keeps a dungeon that was opened before the day changed and still
        // goes on. One from yesterday that is over fails both and is left out.
        if (isToday(each->created) || each->isActive()) reply.list.edit().push_back(each);
    }
}
void createDungeon(Player& player, const CreateGuildExpDungeon& request,
                   CreateGuildExpDungeon::Result& reply) {
    const FieldData& field = fieldOf(request.fieldId, BattleType::GuildExpDungeon);
    // The dungeon is opened while the arguments are evaluated, so announce only runs with one that
    // was really opened.
    announce(player, reply, GuildDungeons::openExpDungeon(player, field));
}
void enterDungeon(Player& player, const EnterGuildExpDungeonBattle& request,
                  EnterGuildExpDungeonBattle::Result&) {
    const Guild& guild = GuildLife::need(player);
    enter(player, guild.findExpDungeon(request.dungeonId), BattleType::GuildExpDungeon,
          GuildLife::rules().maxGuildExpDungeonMemebers);
    // Reached only when enter has let the player in; refused attempts don't count as visits.
    GuildDungeons::countVisit(player.server, request.dungeonId);
}

// These three only read, and are registered without the content lock that the answers below carry.
const Answers views(listRaids, tellDamage, listDungeons);
const Answers guildDungeons(ContentLockType::Guild, createRaid, enterRaid, receiveReward, createDungeon,
                            enterDungeon);

} // namespace
} // namespace game
