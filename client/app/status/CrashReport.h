#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/app/status/LogMessageType.h"
#include "core/json/JsonMembers.h"

namespace game {

class GuildJoinStateSchema;
class TeamInfo;

// The players whose reports begin at a level: by team id, account number, race, guild ("__NOGUILD__" for
// none) or device id, or "*" for all.
struct ReporterSetting {
    LogMessageType LogLevel = LogMessageType::Error;
    std::vector<std::string> Reporters;
    JSON_MEMBERS(LogLevel, Reporters)
};

// Where crash reports go, and who sends more than errors.
class CrashReport {
public:
    std::string URL;
    std::vector<ReporterSetting> ReporterSettings;
    JSON_MEMBERS(URL, ReporterSettings)

    // The level of the first setting that names the player, none when no setting does. The guild may be null.
    std::optional<LogMessageType> GetLogLevel(const TeamInfo& team, const GuildJoinStateSchema* guild,
                                              std::string_view deviceId) const;
};

} // namespace game
