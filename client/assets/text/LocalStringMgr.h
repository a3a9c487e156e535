#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "core/text/Format.h"
#include "core/text/LanguageType.h"

namespace game {

// The game's texts in the player's language, by category and key.
class LocalStringMgr {
public:
    // Gives an empty text for one that is not there.
    using Source = std::function<std::string(std::string_view category, std::string_view key)>;
    // Where they come from. What it does not have shows its built-in text, or else its key.
    inline static Source source;
    inline static LanguageType CurLang = LanguageType::English;

    static std::string getString(std::string_view category, std::string_view key);
    static bool hasString(std::string_view category, std::string_view key) {
        return source && !source(category, key).empty();
    }
    // With its places filled, in Korean also with the particles that follow them. Without values the text
    // stays as it is. A text that cannot be filled shows its key and what is wrong.
    static std::string getFormat(std::string_view category, std::string_view key,
                                 std::span<const FormatArg> values);
    static std::string getFormat(std::string_view category, std::string_view key,
                                 std::initializer_list<FormatArg> values) {
        return getFormat(category, key, std::span(values.begin(), values.size()));
    }

    // Texts that are there before any data. The key when it is none of them, or lacks the language.
    static std::string GetBuiltInMsg(std::string_view key);
};

} // namespace game
