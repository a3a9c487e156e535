/*
 * Answers questions about an application or a kind of sign-in by searching lists that come from
 * JSON. The lists hold enum values as text, so the value asked for is turned into its name before
 * comparing. An entry is about an application only when both platform name and bundle id are
 * equal.
 */
#include "client/app/status/AppBlockInfo.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/settings/AccountType.h"
#include "core/settings/Platform.h"
#include "core/text/TextUtil.h"

namespace game {
namespace {

// Tells whether an entry is about the application.
auto isAbout(Platform platform, std::string_view bundleId) {
    // The name is made once and owned by the closure, but bundleId stays a view: the caller's text
    // must outlive the predicate.
    return [name = EnumUtil<Platform>::ToString(platform), bundleId](const auto& entry) {
        return entry.bundleId == bundleId && entry.platform == name;
    };
}

} // namespace

bool AppBlockInfo::IsOldApp(Platform platform, std::string_view bundleId) const {
    return std::ranges::any_of(BlockedBundle, isAbout(platform, bundleId));
}

std::string AppBlockInfo::GetDownloadLink(Platform platform, std::string_view bundleId) const {
    const auto isApp = isAbout(platform, bundleId);
    for (const game::BlockedBundle& blocked : BlockedBundle) {
        // An entry without a link is passed over, so a later one for the same application can
        // still supply it.
        if (isApp(blocked) && !blocked.downloadLink.empty()) return blocked.downloadLink;
    }
    return {};
}

bool AppBlockInfo::ShouldShowMappingKeyPopUp(AccountType accountType) const {
    return std::ranges::count(MappingKeyPopUpLogins, EnumUtil<AccountType>::ToString(accountType)) > 0;
}

bool AppMetaInfo::IsAdult(Platform platform, std::string_view bundleId) const {
    const auto app = std::ranges::find_if(AppMetas, isAbout(platform, bundleId));
    // Tags are compared whole: "beta;adult" has the tag, "beta;adults" does not.
    return app != AppMetas.end() && std::ranges::count(split(app->metainfos, ';'), "adult") > 0;
}

} // namespace game
