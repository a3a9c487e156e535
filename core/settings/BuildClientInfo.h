#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/generic/Enum.h"

namespace game {

// The steps of the release pipeline.
struct ReleaseStep {
    static constexpr std::string_view BUILD = "BUILD";
    static constexpr std::string_view DEV = "DEV";
    static constexpr std::string_view QA = "QA";
    static constexpr std::string_view REVIEW = "REVIEW";
    static constexpr std::string_view LIVE = "LIVE";
    static constexpr std::array steps = {BUILD, DEV, QA, REVIEW, LIVE};
};

// What a build makes: no client, an installable package, an app bundle for the store, or an exported project.
GAME_ENUM(BuildClientOption, DontBuild, APK, AAB, Export)

// One client that the release pipeline builds for an edition.
struct BuildClientInfo {
    std::string_view buildStep;       // the release step at which it is built
    std::string_view baseBuildedStep; // the release step whose build it is made from
    BuildClientOption buildOption = BuildClientOption::DontBuild;
};

} // namespace game
