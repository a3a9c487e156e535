#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/app/status/ServerStatus.h"

namespace game {

class AssetUrl;
class DataStatus;

// Decides before all else whether this build may run, with which servers and with which data. Operators tell
// it in three files: that of the build's number names the servers, "LIVE;57" with the version of the data;
// those have their settings; and the data status lists what there is to download.
class VersionCheckModule : public ModuleBase<VersionCheckModule> {
public:
    GAME_NESTED_ENUM(LoadServerGroupNameResult, Success, InternetError, VersionExpired)

    // Settings on this device in place of all these files: then nothing is downloaded. Empty for none.
    inline static std::filesystem::path statusFile;
    // In place of the servers that the settings name; empty for those. The login server is "host:port".
    inline static std::string testLoginServer, testPlatformServer;
    inline static std::string ownLoginServer; // in this process, for when the settings name none

    // Fails for a build that has expired, without an answer, and with the operators' message while the
    // servers take no players.
    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}

    // Looks again which servers this build is for: a build may expire while it runs. A manager chooses where
    // there are several.
    Task<LoadServerGroupNameResult> LoadServerGroupName(TaskToken taskToken);
    // Their settings, which come into effect. Fails as the start does.
    Routine LoadServerStatus(TaskToken taskToken);
    // A tester chooses other servers from the list of all. They count from the next LoadServerStatus on.
    Routine ShowServerListAll(TaskToken taskToken);

    // --- What the settings say. Defaults, empty texts and no before they are loaded ---

    static const ServerStatus& serverstatus();
    static const std::string& loginServerAddr();
    static const std::string& platformServerAddr(); // up to the path
    static const std::string& metaMaskLoginUrl() { return authServer().MetamaskLoginURL; }
    static const std::string& crashReportUrl() { return serverstatus().ServerInfo.CrashReport.URL; }
    // Where error reports go; empty for nowhere.
    static const std::string& RedmineUrl() { return serverstatus().ServerInfo.RedmineUrl; }
    static const std::string& badWordInfoURL() { return serverstatus().ServerInfo.BadWordInfoURL; }
    // Takes players' photos: the game server does where the settings name nobody.
    static std::string PhotoUploadUrl();

    static bool IsOldApp(); // this application may no longer be used
    // The same when there is one that replaces it, and where that is.
    static bool IsAppBlocked(std::string& downloadLink);
    // Whether players who signed in so are shown their account key.
    static bool ShouldShowMappingKeyPopUp(AccountType loginType);
    static bool IsAdult(); // this build is the edition for adults

    // --- Which servers and data ---

    static std::string serverGroup();      // "LIVE", "QA" or others; empty for those of `statusFile`
    static std::string serverGroup_Test(); // that a tester has chosen; empty for none
    static void serverGroup_Test(const std::string& group);
    // Null before there is a data status.
    static DataStatus* datastatus();
    // The bundle that only lists the others of this platform; null for none. It is not downloaded like them.
    static AssetUrl* GetManifestUrl();
    // Tells servers and players which client this is.
    static std::string appVersion();

private:
    static const AuthServer& authServer() { return serverstatus().ServerInfo.AuthServer; }

    // Throws for a text that is none.
    Task<LoadServerGroupNameResult> readServerGroup(std::string text);
    Task<std::string> ShowServerList(std::vector<std::string> list);
    void applySettings() const;
    Routine LoadDataStatus();
    Routine GetEmergencyFile();

    inline static std::string serverGroup_Received; // "ERROR" after a refusal
    inline static int32_t dataVersion = -1;         // -1 for the latest

    std::unique_ptr<ServerStatus> status_;
    std::string receivedVersionText; // the last one that could be read, and what it meant
    LoadServerGroupNameResult lastResult_ = LoadServerGroupNameResult::Success;
};

} // namespace game
