/*
 * Finds the level from which a player's reports are sent. It gathers the texts that can stand for
 * the player, then goes through the settings in order until one lists any of them. Because the
 * first match decides, a setting with "*" hides all that follow it.
 */
#include "client/app/status/CrashReport.h"

#include <algorithm>

#include "core/text/Format.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "state/TeamInfo.h"

namespace game {

std::optional<LogMessageType> CrashReport::GetLogLevel(const TeamInfo& team,
                                                       const GuildJoinStateSchema* guild,
                                                       std::string_view deviceId) const {
    const bool inGuild = guild && !guild->guildName.empty();
    // The "*" here is what lets a reporter "*" match every player.
    const std::string player[] = {
        toText(team.team.Id),     toText(team.team.userNid),
        team.team.raceType.get(), inGuild ? guild->guildName.get() : "__NOGUILD__",
        std::string(deviceId),    "*",
    };
    const auto namesPlayer = [&](const std::string& reporter) {
        // An empty reporter must not match a player who has an empty field, such as the device id.
        return !reporter.empty() && std::ranges::find(player, reporter) != std::end(player);
    };
    for (const ReporterSetting& setting : ReporterSettings) {
        if (std::ranges::any_of(setting.Reporters, namesPlayer)) return setting.LogLevel;
    }
    return std::nullopt;
}

} // namespace game
