#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/json/JsonMembers.h"

namespace game {

enum class AccountType : int32_t;
enum class Platform : int32_t;

// An application that may no longer be used.
struct BlockedBundle {
    std::string platform; // the name of a Platform
    std::string bundleId;
    std::string downloadLink; // of the application that replaces it
    JSON_MEMBERS(platform, bundleId, downloadLink)
};

// What applies to some applications and sign-ins only.
class AppBlockInfo {
public:
    std::vector<std::string> MappingKeyPopUpLogins; // names of an AccountType
    std::vector<game::BlockedBundle> BlockedBundle;
    JSON_MEMBERS(MappingKeyPopUpLogins, BlockedBundle)

    bool IsOldApp(Platform platform, std::string_view bundleId) const;
    // Empty when the application is not blocked, or nothing replaces it.
    std::string GetDownloadLink(Platform platform, std::string_view bundleId) const;
    // Whether players who signed in so are shown their account key.
    bool ShouldShowMappingKeyPopUp(AccountType accountType) const;
};

struct AppMeta {
    std::string platform; // the name of a Platform
    std::string bundleId;
    std::string metainfos; // tags, with ";" between them
    JSON_MEMBERS(platform, bundleId, metainfos)
};

// What the operators note about applications.
class AppMetaInfo {
public:
    std::vector<AppMeta> AppMetas;
    JSON_MEMBERS(AppMetas)

    // Whether its first entry has the tag "adult".
    bool IsAdult(Platform platform, std::string_view bundleId) const;
};

} // namespace game
