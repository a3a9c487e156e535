/*
 * Picks the patch window option of the platform on which the client runs, and throws for others
 * instead of falling back to a default.
 */
#include "client/app/status/OdrSetting.h"

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"

namespace game {

PatchWindowOption OdrSetting::GetPatchWindowOption(Platform platform) const {
    switch (platform) {
        case Platform::Android:
            return patchWindowOptionAOS;
        case Platform::iOS:
            return patchWindowOptionIOS;
        case Platform::Standalone:
            return patchWindowOptionStandalone;
        default:
            throw ArgumentException("No client runs on " + EnumUtil<Platform>::ToString(platform));
    }
}

} // namespace game
