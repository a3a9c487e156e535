/*
 * Reads a version from either of its two forms. Text with an opening brace anywhere goes to the
 * JSON reader; anything else is taken whole as the build code.
 */
#include "core/settings/VersionInfo.h"

#include "core/json/JsonSerialize.h"
#include "core/tools/FileUtil.h"

namespace game {

const VersionInfo VersionInfo::None{"0.0.0", "0", "1"};

std::unique_ptr<VersionInfo> VersionInfo::Parse(std::string_view str, std::string_view source) {
    if (str.find('{') != std::string_view::npos) {
        return JsonSerialize::deserializeFromJson<VersionInfo>(str, true, source);
    }
    // The other fields keep their defaults: "57" gives version "1.0.0", build code "57" and base
    // build code "1".
    return std::make_unique<VersionInfo>(VersionInfo{.buildCode = std::string(str)});
}

std::unique_ptr<VersionInfo> VersionInfo::ReadFile(const std::filesystem::path& initVersionInfoPath) {
    if (!std::filesystem::exists(initVersionInfoPath)) return nullptr;
    return Parse(FileUtil::readText(initVersionInfoPath), initVersionInfoPath.string());
}

} // namespace game
