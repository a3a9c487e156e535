/*
 * Builds one log line from the member's name, the deed, the guild and the doer, and files it under
 * the doer's session.
 */
#include "server/subjects/guilds/GuildLog.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "records/guild/AvatarGuildSchema.h"
#include "server/Player.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

void logGuildDeed(GameServer& server, const Guild& guild, uint64_t teamId, std::string_view deed,
                  const Player* by) {
    const auto card = GuildLife::cardOf(server, teamId);
    // Without a card the id stands in, as in "character 42".
    const std::string name = card ? *card->teamName : format("character {0}", teamId);
    const std::string doer = by ? format(", by {0}", by->team->Name()) : "";
    // Session 0 marks a deed that nobody did.
    Logger::Info(format("{0} {1} the guild {2}{3}", name, deed, guild.Name(), doer),
                 by ? by->connection.sessionIdx() : 0);
}

} // namespace game
