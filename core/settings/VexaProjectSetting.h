/*
 * Holds a cloud storage setting for builds and a table of region settings by build stage, and
 * hands both out by reference, so the object must outlive whatever its callers keep.
 */
#pragma once

#include "core/settings/CloudRegions.h"
#include "core/settings/EditionServices.h"
#include "core/settings/IProjectSetting.h"

namespace game {

// The editions of this game.
class VexaProjectSetting : public IProjectSetting {
public:
    explicit VexaProjectSetting(const EditionServices::ByEdition& services);

    const ICloudStorageSetting& BuildAwsSetting() const override { return buildSettingRegion_; }
    const Dictionary<BuildStage, RegionSetting>& GetRegions() const override { return regionSettings_; }

private:
    AwsRegion buildSettingRegion_;
    Dictionary<BuildStage, RegionSetting> regionSettings_;
};

} // namespace game
