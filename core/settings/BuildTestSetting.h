#pragma once

#include <functional>
#include <string>

#include "core/json/JsonMembers.h"
#include "core/settings/BuildStage.h"
#include "core/settings/Platform.h"

namespace game {

// What a test build is made for, kept in a file of the working directory. For the build tooling: one thread.
class BuildTestSetting {
public:
    BuildStage buildStage = BuildStage::WORKSHOP;
    int32_t buildCode = 0;
    Platform platform = Platform::None;
    Platform marketType = Platform::None;

    static std::string path;

    // The settings, read from the file at first. Null while there is no file or it cannot be read.
    static BuildTestSetting* instance();
    // Lets the action change the settings, new ones when there are none, and writes them to the file.
    static void Save(const std::function<void(BuildTestSetting&)>& action);
    // Forgets the settings and deletes the file.
    static void Clear();

    JSON_MEMBERS(buildStage, buildCode, platform, marketType)
};

} // namespace game
