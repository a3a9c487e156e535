#pragma once

#include <atomic>
#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/text/LanguageType.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

class LanguageData : public SyncObjectData<LanguageType> {
public:
    LanguageType id = LanguageType::None;
    TexturePath languageBtn;
    Text twoLetterName;
    Text defaultFont;
    Text isoCode;

    LanguageType GetId() const override { return id; }
    void SetId(LanguageType value) override { id = value; }
    bool isValid() const override { return id != LanguageType::None; }
    void sync(ISynchronizer& s) override;

    // "<ko>": what stands before the language's part of a composed text.
    std::string LanguageTag() const { return '<' + twoLetterName.get() + '>'; }
};

// The languages of the game, and texts composed of parts in several of them: "<en>Hello<fr>Bonjour".
class LanguageTable : public DataTable<LanguageData, LanguageType> {
public:
    // The player's.
    static inline std::atomic<LanguageType> languageType = LanguageType::English;
    // Whose texts take the place of missing ones where a game's files of talks are made. None for nobody's.
    static inline LanguageType usual = LanguageType::None;

    // That of the running edition, and its tag; absent for a language without a row.
    static LanguageType defaultLanguage();
    static Text defaultLanguageTag();

    std::vector<LanguageType> GetLanguages() const { return getIds(); }

    // The part behind a language's tag, or all of the text when it has none.
    static std::string ParseLocalizedString(std::string_view composed, LanguageType language);
    static std::string DoParseLocalizedString(std::string_view composed, std::string_view languageTag);
    // The first tag of the table's languages of which the text has no part: who reads that one sees all
    // others. Absent when it has them all.
    static Text lackingTag(std::string_view composed);
    // Puts the characters for "&amp;", "&lt;" and "&gt;", which may lack the semicolon.
    static std::string ParseHtmlTag(std::string_view text);
};

} // namespace game
