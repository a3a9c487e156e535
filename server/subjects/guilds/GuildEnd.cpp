/*
 * Dissolves a guild: what it still holds is given out, then it leaves the shared list, and then
 * its members hear of it. The steps that read the guild come before the removal, and those after
 * it work from copies taken at the start.
 */
#include "messages/guild/GuildManagement.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Pictures.h"
#include "server/subjects/contests/MissedPrizes.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/GuildFunds.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"

namespace game {

void GuildLife::end(GameServer& server, Guild& guild, const Player* by) {
    NetMsg::GuildDestroy::Result news;
    news.guildId = guild.Id();
    // Members, master and name are copied, since the erase below may drop the last pointer to the
    // guild and leave the reference dangling.
    const auto members = guild.members;
    const uint64_t master = guild.info.masterId;
    const Text name = guild.Name();
    GuildDungeons::mailLeftRewards(server, guild);
    for (const RewardType type : GuildFunds::shared) {
        const int64_t left = guild.info.GetPoint(type);
        // The whole sum goes in one mail, which brings this fund to 0.
        if (left > 0) GuildFunds::send(server, guild, master, type, left, by);
    }
    Pictures(server).give(0, guild.Id());
    for (const auto& member : members) MissedPrizes::keepOfFlags(server, guild, member->teamId);
    FlagSeason::keepPlace(server, guild);
    std::erase_if(guilds.of(server).all, [&](const auto& each) { return each.get() == &guild; });
    tellAll(server, news, by);
    for (const auto& member : members) {
        if (Player* const other = server.findPlayer(member->teamId)) other->changed();
        // No rank is asked for, so applicants get the letter too.
        if (member->teamId != master && server.accounts.isThere(member->teamId))
            Mailbox::sendToAbsent(server, Mailbox::write(member->teamId, MailType::GuildJoinRejected, name));
    }
    Siege::tell(server); // its place there is free
}

} // namespace game
