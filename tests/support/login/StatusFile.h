#pragma once

#include <string_view>

#include "client/app/status/VersionCheckModule.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"

namespace game {

// What the servers tell all clients, for a VersionCheckModule that starts after this.
inline void writeStatus(std::string_view text) {
    VersionCheckModule::statusFile = Folders::data / "ServerStatus.json";
    FileUtil::writeText(VersionCheckModule::statusFile, text);
}

} // namespace game
