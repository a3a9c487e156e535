#pragma once

#include <string>
#include <vector>

#include "client/app/helpers/DataAssetBase.h"
#include "core/containers/Maybe.h"
#include "core/text/LanguageType.h"

namespace game {

// How composed texts mark their languages, "<en>", for as long as there is no LanguageTable.
class LanguageSettings : public DataAssetBase<LanguageSettings> {
public:
    std::vector<std::string> languageTags; // by the languages' numbers

    void AddTag(LanguageType languageType, const std::string& data);
    Text GetTag(LanguageType languageType) const; // absent for a language beyond them

    void authored(Authored& fields);
};

} // namespace game
