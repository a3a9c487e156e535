#pragma once

#include <array>

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(LanguageType, None, Korean, English, Chinese, French, German, Indian, Japanese, Russian, Portuguese,
          Spanish, Thai, Indonesia, Chinese_Simple, LANGUAGETYPE_MAX)

namespace NationUtil {

// The languages that the game's texts are translated into, in the order of their columns.
inline constexpr std::array SupportedNations = {
    LanguageType::Korean,     LanguageType::English,   LanguageType::Spanish,
    LanguageType::Portuguese, LanguageType::Chinese,   LanguageType::Chinese_Simple,
    LanguageType::Thai,       LanguageType::Indonesia, LanguageType::Japanese};

} // namespace NationUtil

} // namespace game
