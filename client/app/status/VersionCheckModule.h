#pragma once

#include <filesystem>
#include <string>

#include "client/app/modules/ModuleBase.h"
#include "client/app/status/ServerStatus.h"

namespace game {

class AssetUrl;

// Loads the operators' settings before all else. Those that act on the client itself come into effect, for
// the others it is asked.
class VersionCheckModule : public ModuleBase<VersionCheckModule> {
public:
    inline static std::filesystem::path statusFile; // on this device
    inline static std::string serverGroup;          // the servers that the file is about
    // "host:port" in place of the login server that the file names; empty for that.
    inline static std::string testLoginServer;
    inline static std::string ownLoginServer; // in this process, for when the file names none

    // Fails when the file cannot be read, and with the operators' message while the servers take no players.
    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}

    // With its defaults until it is loaded.
    static const ServerStatus& serverstatus();
    static const std::string& loginServerAddr(); // empty for none
    // The bundle that only lists the others of this platform; null for none. It is not downloaded like them.
    static AssetUrl* GetManifestUrl();
    static bool IsAdult(); // this build is the edition for adults
    // Where error reports go; empty for nowhere.
    static const std::string& RedmineUrl() { return serverstatus().ServerInfo.RedmineUrl; }
    // Tells servers and players which client this is.
    static std::string appVersion();

private:
    ServerStatus status_;
};

} // namespace game
