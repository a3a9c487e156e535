/*
 * Moves a sum from a guild's funds into a mail for one character, lowers the guild's balance by
 * the same sum and logs the deed.
 */
#include "server/subjects/guilds/GuildFunds.h"

#include "core/text/Format.h"
#include "server/subjects/guilds/GuildLog.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"

namespace game {

static RewardInfo shareOf(RewardType type, int64_t amount) {
    RewardInfo share;
    if (type == RewardType::Crystal) {
        share.SetCrystalReward(Platform::Character, amount, "guildtax");
    } else {
        share.points.edit().Add(type, amount);
    }
    return share;
}

std::shared_ptr<MailSchema> GuildFunds::send(GameServer& server, Guild& guild, uint64_t teamId,
                                             RewardType type, int64_t amount, const Player* by) {
    auto letter = Mailbox::write(teamId, MailType::CastleTaxDistributed);
    Mailbox::send(server, letter, shareOf(type, amount));
    // With 500 in the fund and 200 sent, 300 stays. The balance is not compared with the amount
    // here, so callers look first.
    guild.info.SetPoint(type, guild.info.GetPoint(type) - amount);
    logGuildDeed(server, guild, teamId, format("is given {0} {1} of", amount, type), by);
    return letter;
}

} // namespace game
