/*
 * Looks up the authored terms whose list of build stages contains the given one.
 */
#include "client/app/options/EulaSettingData.h"

#include <algorithm>

namespace game {

AUTHORED_RECORD(EulaSetting, buildStages, urlPrivacy, urlEula, messageCategory, messageKey)
AUTHORED_RECORD(EulaSettingData, eulaSettings)

const EulaSetting* EulaSettingData::FindEulaSetting(BuildStage stage) const {
    const auto isFor = [stage](const EulaSetting& each) {
        return std::ranges::find(each.buildStages, stage) != each.buildStages.end();
    };
    const auto found = std::ranges::find_if(eulaSettings, isFor);
    // The pointer reaches into eulaSettings, so it holds only as long as that vector is unchanged.
    return found == eulaSettings.end() ? nullptr : &*found;
}

} // namespace game
