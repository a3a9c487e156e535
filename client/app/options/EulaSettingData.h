#pragma once

#include <string>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "core/settings/BuildStage.h"

namespace game {

// The terms to which players of some editions agree.
struct EulaSetting {
    std::vector<BuildStage> buildStages;
    std::string urlPrivacy, urlEula; // web pages, empty for none
    // The text that asks for it.
    std::string messageCategory = "EulaWindow", messageKey = "wnd.message";

    void authored(Authored& fields);
};

class EulaSettingData : public DataAssetBase<EulaSettingData> {
public:
    std::vector<EulaSetting> eulaSettings;

    const EulaSetting* FindEulaSetting(BuildStage stage) const; // the first one for it, or null

    void authored(Authored& fields);
};

} // namespace game
