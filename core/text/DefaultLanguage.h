#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/text/LanguageType.h"

namespace game {

// The cultures of devices, such as "pt-br", for which a language is the default.
class DefaultLanguage {
public:
    DefaultLanguage(LanguageType language, const std::vector<std::string>& defaultCultureNames);

    LanguageType language;
    std::vector<std::string> defaultCultures; // in lower case

    // True when one of the cultures stands anywhere in the name, in any case: "zh" in "zh-TW".
    bool ContainsCulture(std::string_view cultureName) const;

    // The first culture, empty when there is none.
    const std::string& GetDefaultCulture() const;
};

} // namespace game
