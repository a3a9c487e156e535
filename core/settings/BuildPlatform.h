#pragma once

#include <array>
#include <string_view>

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(BrekBuildTarget, StandaloneWindows = 5, iOS = 9, Android = 13, StandaloneWindows64 = 19)
GAME_ENUM(BrekBuildTargetGroup, Standalone = 1, iOS = 4, Android = 7)

// A platform that clients are built for.
class BuildPlatform {
public:
    std::string_view name;            // in file names
    std::string_view buildTargetName; // by which it is looked up
    BrekBuildTarget buildTarget;
    BrekBuildTargetGroup buildTargetGroup;

    static const std::array<BuildPlatform, 4> AllPlatforms;

    // Throws for a target that no platform has.
    static const BuildPlatform& GetPlatform(BrekBuildTarget buildTarget);
    // Null when no target has exactly that name. A device finds its own by the name of its Platform.
    static const BuildPlatform* GetPlatform(std::string_view name);

    std::string_view ToString() const { return name; }
};

} // namespace game
