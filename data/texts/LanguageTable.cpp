/*
 * Cuts the part for one language out of a text composed of several, and names the languages' tags.
 * ParseLocalizedString turns the language into its tag by way of the loaded table;
 * DoParseLocalizedString decodes the entities, looks for the tag and takes what follows up to the
 * next one. Where a part cannot be found the decoded text comes back whole, so a caller still has
 * something to show.
 */
#include "data/texts/LanguageTable.h"

#include "core/log/Logger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Absent for a language without a row.
Text tagOf(LanguageType language) {
    const LanguageTable* const languages = Data::GetTable<LanguageTable>();
    // The table itself may be missing too, which also gives an absent tag.
    const LanguageData* const row = languages ? languages->Get(language) : nullptr;
    return row ? Text(row->LanguageTag()) : Text();
}

} // namespace

void LanguageData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("languageBtn", languageBtn);
    s.sync("twoLetterName", twoLetterName);
    s.sync("defaultFont", defaultFont);
    s.sync("isoCode", isoCode);
}

LanguageType LanguageTable::defaultLanguage() {
    return BuildSetting::currentSetting().GetDefaultLanguage("");
}

Text LanguageTable::defaultLanguageTag() {
    return tagOf(defaultLanguage());
}

std::string LanguageTable::ParseLocalizedString(std::string_view composed, LanguageType language) {
    return DoParseLocalizedString(composed, tagOf(language));
}

std::string LanguageTable::DoParseLocalizedString(std::string_view composed, std::string_view languageTag) {
    // Decoded first, as the tags themselves may be written with entities, like "&lt;en&gt;".
    const std::string text = ParseHtmlTag(composed);
    // Plain text leaves here, before a missing tag would cause a warning.
    if (text.find('<') == std::string::npos) return text;
    if (languageTag.empty()) {
        Logger::Warning("languageTag is Empty!");
        return text;
    }
    // Case is ignored by searching lowered copies. The position is then used in the original text,
    // so lowering must not change its length.
    const std::size_t tag = toLower(text).find(toLower(languageTag));
    if (tag == std::string::npos) return text;
    const std::size_t begin = tag + languageTag.size();
    // In "<en>Hello<fr>Bonjour" the tag "<en>" gives begin 4 and the next '<' at 9, so 5
    // characters: "Hello". For "<fr>" begin is 13 and no '<' follows; the huge count is cut at the
    // end of the text.
    return text.substr(begin, text.find('<', begin) - begin);
}

Text LanguageTable::lackingTag(std::string_view composed) {
    for (const LanguageData* const row : Data::LoadedTable<LanguageTable>().GetAll()) {
        if (composed.find(row->LanguageTag()) == composed.npos) return row->LanguageTag();
    }
    return {};
}

std::string LanguageTable::ParseHtmlTag(std::string_view text) {
    std::string decoded(text);
    // In this order: "&amp;lt;" becomes "<" too.
    for (const auto& [entity, character] : {std::pair("&amp", "&"), {"&lt", "<"}, {"&gt", ">"}}) {
        // The form with the semicolon goes first, or "&lt;" would become "<;".
        decoded = replaceAll(decoded, std::string(entity) + ';', character);
        decoded = replaceAll(decoded, entity, character);
    }
    return decoded;
}

} // namespace game
