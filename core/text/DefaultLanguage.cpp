/*
 * Keeps a language with the device cultures it stands for and matches culture names against them.
 */
#include "core/text/DefaultLanguage.h"

#include "core/containers/ContainerAggregates.h"
#include "core/containers/ContainerExtention.h"
#include "core/text/TextUtil.h"

namespace game {

DefaultLanguage::DefaultLanguage(LanguageType language, const std::vector<std::string>& defaultCultureNames)
    : language(language), defaultCultures(ContainerExtention::ConvertAll(defaultCultureNames, toLower)) {}

bool DefaultLanguage::ContainsCulture(std::string_view cultureName) const {
    // The stored culture is searched for in the given name, not the other way round: "pt-br" is
    // not found in "pt".
    return std::any_of(defaultCultures.begin(), defaultCultures.end(),
                       [&](const std::string& culture) { return containsIgnoreCase(cultureName, culture); });
}

const std::string& DefaultLanguage::GetDefaultCulture() const {
    return ContainerExtention::GetFirstSafe(defaultCultures);
}

} // namespace game
