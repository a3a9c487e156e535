/*
 * Lists the build platforms as constant records and finds them by target or by exact name, handing
 * out the table's own records.
 */
#include "core/settings/BuildPlatform.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"

namespace game {

// The order counts: two records share StandaloneWindows64, and the lookup by target returns the
// first, whose buildTargetName is Standalone. The second is reached by its name only.
constinit const std::array<BuildPlatform, 4> BuildPlatform::AllPlatforms = {{
    {"Android", "Android", BrekBuildTarget::Android, BrekBuildTargetGroup::Android},
    {"iOS", "iOS", BrekBuildTarget::iOS, BrekBuildTargetGroup::iOS},
    {"Standalone", "Standalone", BrekBuildTarget::StandaloneWindows64, BrekBuildTargetGroup::Standalone},
    {"Standalone", "StandaloneWindows64", BrekBuildTarget::StandaloneWindows64,
     BrekBuildTargetGroup::Standalone},
}};

const BuildPlatform& BuildPlatform::GetPlatform(BrekBuildTarget buildTarget) {
    for (const BuildPlatform& platform : AllPlatforms) {
        if (platform.buildTarget == buildTarget) return platform;
    }
    // StandaloneWindows ends here, as no record has it.
    throw Exception(format("invalid buildTarget {0}", buildTarget));
}

const BuildPlatform* BuildPlatform::GetPlatform(std::string_view name) {
    const auto platform = std::find_if(AllPlatforms.begin(), AllPlatforms.end(),
                                       [&](const BuildPlatform& one) { return one.buildTargetName == name; });
    return platform == AllPlatforms.end() ? nullptr : &*platform;
}

} // namespace game
