#pragma once

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(LanguageType, None, Korean, English, Chinese, French, German, Indian, Japanese, Russian, Portuguese,
          Spanish, Thai, Indonesia, Chinese_Simple, LANGUAGETYPE_MAX)

} // namespace game
