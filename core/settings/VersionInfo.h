#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "core/json/JsonMembers.h"

namespace game {

// The version of a client build, as the build tooling keeps it in a file: a JSON object, or just the build
// code.
class VersionInfo {
public:
    std::string version = "1.0.0";
    std::string buildCode = "1";
    std::string baseBuildCode = "1"; // of the build that this one is based on

    static const VersionInfo None;

    // Null for an object that cannot be read, which is logged with the place and the name of its source.
    static std::unique_ptr<VersionInfo> Parse(std::string_view str, std::string_view source = {});
    // Null also when there is no such file.
    static std::unique_ptr<VersionInfo> ReadFile(const std::filesystem::path& initVersionInfoPath);

    std::string ToString() const { return version + " (" + buildCode + ")"; }
    bool IsNone() const { return buildCode == "0"; }

    JSON_MEMBERS(version, buildCode, baseBuildCode)
};

} // namespace game
