// The past raids of a guild.
#include <algorithm>

#include "messages/guild/Guilds.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {
namespace {

// The latest first.
void history(Player& player, const NetMsg::GetGuildHistory&, NetMsg::GetGuildHistory::Result& reply) {
    const Guild& guild = GuildLife::need(player);
    for (const auto& raid : guild.raids) {
        // A raid that is over but still in its cooltime appears here and in the list of open
        // raids.
        if (raid->isActive()) continue;
        auto& entry = *reply.histories.edit().emplace_back(std::make_shared<GuildHistoryInfo>());
        entry.raidInfo = raid;
        // The call also writes the player's rank into the entry. The participant is null if he
        // took no part.
        entry.myParticipant = guild.GetGuildRaidParticipant(raid->Id, player.team->Id(), entry.rank);
    }
    const auto byTime = [](const auto& each) { return each->raidInfo->created; };
    // Times of 100, 300 and 200 become 300, 200, 100. Raids created at the same time keep the
    // guild's order.
    std::ranges::stable_sort(reply.histories.edit(), std::greater(), byTime);
}

const Answers guildHistory(history);

} // namespace
} // namespace game
