/*
 * Checks how the server status is read from JSON and how its records answer questions about the
 * player, the platform and the application. The reading tests cover missing, null, oddly written
 * and wrong values. The others fill a record by hand and call its methods, mostly to pin down
 * which of several entries wins. Nothing here needs an engine or a server.
 */
#include "client/app/status/ServerStatus.h"

#include <gtest/gtest.h>

#include "client/platform/PlatformUtil.h"
#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/settings/AccountType.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

ServerStatus read(std::string_view json) {
    return *JsonSerialize::parseJson<ServerStatus>(json);
}

TEST(ServerStatus, ASmallFileLeavesEverySettingAtItsDefault) {
    // The unknown key is skipped, so a newer file can still be read. Settings that are not
    // mentioned keep the values below.
    const ServerStatus status = read(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}, "new": [1]})");
    EXPECT_EQ(status.ServerInfo.ServerState.State, "Normal");
    EXPECT_EQ(status.ServerInfo.MaxUserPerGameServer, 1000);
    EXPECT_EQ(status.OdrSetting.MaxDownloadTaskCount, 2);
    EXPECT_EQ(status.OdrSetting.MaxUnpackTaskCount, 4);
    EXPECT_EQ(status.DataLoadingSetting->MaxThreadNum, 4);
    EXPECT_EQ(status.ManageMemorySetting.GCAfterAllocMb, 8);
    EXPECT_EQ(status.mailSetting.countPerRequest, 10);
    EXPECT_EQ(status.WebViewUserAgent, "Chrome/108.0.0.0");
}

TEST(ServerStatus, KeysAndEnumerationsAreReadInAnyLetterCase) {
    // An enumeration may be given as a number or as a name, and 3 and showalways mean the same
    // option here.
    const ServerStatus status = read(R"({
        "SERVERINFO": {"serverstate": {"state": "normal"}},
        "odrsetting": {"patchWindowOptionAOS": 3, "patchWindowOptionIOS": "showalways"}})");
    EXPECT_EQ(status.ServerInfo.ServerState.State, "normal");
    EXPECT_EQ(status.OdrSetting.patchWindowOptionAOS, PatchWindowOption::ShowAlways);
    EXPECT_EQ(status.OdrSetting.patchWindowOptionIOS, PatchWindowOption::ShowAlways);
}

TEST(ServerStatus, NullGivesDefaultsAndAWrongValueNoRecord) {
    const ServerStatus status = read(R"({"ServerInfo": null, "OdrSetting": null, "mailSetting": null,
                                         "DataLoadingSetting": null, "ManageMemorySetting": null})");
    EXPECT_EQ(status.ServerInfo.ServerState.State, "");
    EXPECT_EQ(status.OdrSetting.MaxDownloadTaskCount, 2);
    EXPECT_EQ(status.mailSetting.countPerRequest, 10);
    EXPECT_EQ(status.ManageMemorySetting.SleepEnoughSec, 180);
    // The null is still visible as absent, but reading through the arrow gives the defaults, so
    // callers need no check of their own.
    EXPECT_TRUE(status.DataLoadingSetting.absent());
    EXPECT_EQ(status.DataLoadingSetting->MaxThreadNum, 4);

    // A word in place of a number, an unknown option name, a page of HTML and an empty text each
    // give no record at all, not one that is partly filled.
    for (const char* wrong : {R"({"mailSetting": {"countPerRequest": "many"}})",
                              R"({"OdrSetting": {"patchWindowOptionAOS": "Sometimes"}})", "<html>", ""}) {
        EXPECT_EQ(JsonSerialize::deserializeFromJson<ServerStatus>(wrong, false), nullptr) << wrong;
    }
}

TEST(CrashReport, TheFirstSettingThatNamesThePlayerGivesTheLevel) {
    TeamInfo team;
    team.team.Id = 71;
    team.team.userNid = 5;
    team.team.raceType = "knight";
    GuildJoinStateSchema guild;
    guild.guildName = "Owls";
    const auto level = [&](std::string_view first, const GuildJoinStateSchema* guild) {
        CrashReport report;
        // The name under test stands in the first setting, and the guild Owls in the second. A
        // match in the first gives Log, otherwise the guild leads to Warning, and with neither
        // there is no level.
        report.ReporterSettings = {{LogMessageType::Log, {"nobody", "", std::string(first)}},
                                   {LogMessageType::Warning, {"Owls"}}};
        return report.GetLogLevel(team, guild, "phone-1");
    };
    for (const char* name : {"71", "5", "knight", "Owls", "phone-1", "*"}) {
        EXPECT_EQ(level(name, &guild), LogMessageType::Log) << name;
    }
    // Names must match as a whole and in letter case: 7 is only part of 71, and Knight is not
    // knight. The mark for players without a guild does not fit one who has a guild. Renaming the
    // guild takes away the second match as well.
    for (const char* name : {"7", "Knight", "__NOGUILD__"}) {
        EXPECT_EQ(level(name, &guild), LogMessageType::Warning) << name;
        guild.guildName = "Foxes";
        EXPECT_EQ(level(name, &guild), std::nullopt) << name;
        guild.guildName = "Owls";
    }
    EXPECT_EQ(level("__NOGUILD__", nullptr), LogMessageType::Log);
    guild.guildName = {};
    // A guild record without a name counts as no guild, just like a null pointer.
    EXPECT_EQ(level("__NOGUILD__", &guild), LogMessageType::Log);
}

TEST(OdrSetting, EachPlatformHasAPatchWindowOfItsOwn) {
    OdrSetting setting;
    setting.patchWindowOptionAOS = PatchWindowOption::ShowEveryDataVersion;
    setting.patchWindowOptionIOS = PatchWindowOption::ShowAlways;
    EXPECT_EQ(setting.GetPatchWindowOption(Platform::Android), PatchWindowOption::ShowEveryDataVersion);
    EXPECT_EQ(setting.GetPatchWindowOption(Platform::iOS), PatchWindowOption::ShowAlways);
    EXPECT_EQ(setting.GetPatchWindowOption(Platform::Standalone), PatchWindowOption::NeverShow);
    EXPECT_EQ(PlatformUtil::platform, Platform::Standalone) << "players at a desktop";
    // A platform without a window option of its own is refused with an exception and gets no
    // default, so callers must not pass one.
    EXPECT_THROW(setting.GetPatchWindowOption(Platform::OneStore), ArgumentException);
}

TEST(ServerInfo, TheTopicOfPushMessagesEndsInALetter) {
    ServerInfo info;
    EXPECT_EQ(info.getFCMTopic(), "");
    info.FCMTopic = "all";
    // The letter is appended only to a topic that is set. An empty one stays empty and can still
    // be recognised as missing.
    EXPECT_EQ(info.getFCMTopic(), "allA");
}

TEST(AppBlockInfo, AnOldApplicationMayHaveASuccessor) {
    AppBlockInfo info;
    // Platform and bundle must both match, the platform in letter case too, so a.new is not old on
    // Android. For a.old the entry without a link and the one for iOS are passed over, and first
    // wins over next. An application can be old and have no link, as a.end shows.
    info.BlockedBundle = {{"Android", "a.old", ""},      {"iOS", "a.old", "ios"},
                          {"Android", "a.old", "first"}, {"Android", "a.old", "next"},
                          {"Android", "a.end", ""},      {"android", "a.new", "x"}};
    info.MappingKeyPopUpLogins = {"Guest"};
    const auto app = [&](const char* bundleId) {
        return std::pair(info.IsOldApp(Platform::Android, bundleId),
                         info.GetDownloadLink(Platform::Android, bundleId));
    };
    EXPECT_EQ(app("a.old"), std::pair(true, std::string("first")));
    EXPECT_EQ(app("a.end"), std::pair(true, std::string()));
    EXPECT_EQ(app("a.new"), std::pair(false, std::string()));
    EXPECT_TRUE(info.ShouldShowMappingKeyPopUp(AccountType::Guest));
    EXPECT_FALSE(info.ShouldShowMappingKeyPopUp(AccountType::Google));
}

TEST(AppMetaInfo, TheFirstEntryTellsWhetherAnApplicationIsForAdults) {
    // The text is a list divided by semicolons, and adult must be one whole item, so adults does
    // not count. For b the first entry decides, and the second, which would fit, is not looked at.
    const AppMetaInfo info{
        {{"Android", "a", "new;adult"}, {"Android", "b", "adults"}, {"Android", "b", "adult"}}};
    EXPECT_TRUE(info.IsAdult(Platform::Android, "a"));
    EXPECT_FALSE(info.IsAdult(Platform::Android, "b"));
    EXPECT_FALSE(info.IsAdult(Platform::iOS, "a"));
}

} // namespace
} // namespace game
