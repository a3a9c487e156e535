#pragma once

#include <string>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "core/settings/BuildStage.h"
#include "core/text/LanguageType.h"

namespace game {

class Authored;

// What goes with a shared picture, by edition and language: templates/Data/ScreenShotShareTextData.txt.
class ScreenShotShareTextData : public DataAssetBase<ScreenShotShareTextData> {
public:
    struct ShareTexts {
        BuildStage buildStage = BuildStage::WORKSHOP;
        LanguageType languageType = LanguageType::None;
        std::string subject, text;
        std::string url; // "\n" in it begins a new line
        void authored(Authored& fields);
    };
    std::vector<ShareTexts> shareTexts;

    const ShareTexts* FindSetting(BuildStage stage, LanguageType language) const; // the first one; or null

    void authored(Authored& fields);
};

} // namespace game
