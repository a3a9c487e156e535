/*
 * Finds the words that go with a shared picture, by build stage and language together.
 */
#include "client/social/screenshot/ScreenShotShareTextData.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

using ShareTexts = ScreenShotShareTextData::ShareTexts;

AUTHORED_RECORD(ShareTexts, buildStage, languageType, subject, text, url)
AUTHORED_RECORD(ScreenShotShareTextData, shareTexts)

const ShareTexts* ScreenShotShareTextData::FindSetting(BuildStage stage, LanguageType language) const {
    const auto found = std::ranges::find_if(shareTexts, [=](const ShareTexts& each) {
        return each.buildStage == stage && each.languageType == language;
    });
    // Both have to match, with no fallback to another language. The pointer leads into shareTexts
    // and holds until that vector changes.
    return found == shareTexts.end() ? nullptr : &*found;
}

} // namespace game
