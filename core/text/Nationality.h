/*
 * Names nationalities as an enumeration; its order differs from that of LanguageType, so values
 * cannot be cast between them.
 */
#pragma once

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(Nationality, None, Korean, Philippine, Taiwanese, French, German, Indian, Japanese, Russian,
          Portuguese, Spanish, Thai, Singapore, English, Malaysia, Indonesia, Chinese, USA, Canada, Nepal,
          Myanmar, Bangladesh, SriLanka, Australia, Pakistan)

} // namespace game
