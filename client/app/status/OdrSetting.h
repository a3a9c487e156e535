#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetGroupDefinition.h"
#include "core/json/JsonMembers.h"
#include "core/settings/Platform.h"

namespace game {

// When the player is asked before a patch is downloaded.
GAME_ENUM(PatchWindowOption, NeverShow, ShowEveryDataVersion, OnlyShowWhenDownloadNeeded, ShowAlways)

// How assets are downloaded, and what the player sees of it.
class OdrSetting {
public:
    bool UseOdrProvider = true;  // group packs come from the store, unless the edition says otherwise
    bool ReadFileLength = false; // of a bundle's file, when it is opened
    int32_t DelayPerGroupCached = 0;
    int32_t DelayPerRecompress = 0;
    bool UseTableAsyncLoading = true; // the data tables load over several frames
    int32_t MaxDownloadTaskCount = 2; // at once
    int32_t MaxUnpackTaskCount = 4;
    int32_t SpeedDisplay = 0; // 0 shows the bytes that are done, 1 those of each second
    int32_t ParallelDownloadMax = 1;
    int32_t PartSize = 10'000'000;
    bool ShowDownloadStatus = false;  // of what goes on after the patch
    bool ShowDownloadConfirm = false; // asks before a field that must be downloaded
    PatchWindowOption patchWindowOptionAOS = PatchWindowOption::OnlyShowWhenDownloadNeeded;
    PatchWindowOption patchWindowOptionIOS = PatchWindowOption::OnlyShowWhenDownloadNeeded;
    PatchWindowOption patchWindowOptionStandalone = PatchWindowOption::NeverShow;
    // For players who have chosen nothing: it becomes their choice.
    AssetDownloadOption DefaultDownloadOption = AssetDownloadOption::Essencial;
    // Offered first whatever the player chose, unless None.
    AssetDownloadOption OverrideDownloadOption = AssetDownloadOption::None;
    bool ShowOtherDownloadOptions = false;
    bool IncludePatchSizeFromPAD = false;
    std::string LoadingEffectPath = "Effect/LoadingEffect"; // stands in for a character that still loads
    JSON_MEMBERS(UseOdrProvider, ReadFileLength, DelayPerGroupCached, DelayPerRecompress,
                 UseTableAsyncLoading, MaxDownloadTaskCount, MaxUnpackTaskCount, SpeedDisplay,
                 ParallelDownloadMax, PartSize, ShowDownloadStatus, ShowDownloadConfirm, patchWindowOptionAOS,
                 patchWindowOptionIOS, patchWindowOptionStandalone, DefaultDownloadOption,
                 OverrideDownloadOption, ShowOtherDownloadOptions, IncludePatchSizeFromPAD, LoadingEffectPath)

    // Throws for what is no platform of a running client: those are Android, iOS and Standalone.
    PatchWindowOption GetPatchWindowOption(Platform platform) const;
};

} // namespace game
