/*
 * Keeps a vector of markup tags with one place per language number, which LocalData reads to pick
 * a language's part out of a composed text while no LanguageTable is loaded.
 */
#include "client/assets/text/LanguageSettings.h"

#include "core/log/Logger.h"

namespace game {

AUTHORED_RECORD(LanguageSettings, languageTags)

void LanguageSettings::AddTag(LanguageType languageType, const std::string& data) {
    const auto place = static_cast<std::size_t>(languageType);
    // The first tag sizes the vector for all languages at once, so tags may be added in any order.
    if (languageTags.empty()) languageTags.resize(static_cast<std::size_t>(LanguageType::LANGUAGETYPE_MAX));
    if (place < languageTags.size()) {
        languageTags[place] = data;
    } else {
        Logger::Error("languageTags.Length <= (int)languageType");
    }
}

Text LanguageSettings::GetTag(LanguageType languageType) const {
    const auto place = static_cast<std::size_t>(languageType);
    return place < languageTags.size() ? Text(languageTags[place]) : Text();
}

} // namespace game
