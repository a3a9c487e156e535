#pragma once

#include <memory>

#include "core/containers/Dictionary.h"
#include "core/settings/RegionSetting.h"

namespace game {

// The editions of one project.
class IProjectSetting {
public:
    virtual ~IProjectSetting() = default;

    // Where the build settings files lie.
    virtual const ICloudStorageSetting& BuildAwsSetting() const = 0;
    // In the order in which lookups go through them.
    virtual const Dictionary<BuildStage, RegionSetting>& GetRegions() const = 0;
};

} // namespace game
