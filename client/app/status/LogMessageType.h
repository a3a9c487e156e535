#pragma once

#include "core/generic/Enum.h"

namespace game {

// The kinds of log lines. As the level of crash reports, each one lets itself and all after it through.
GAME_ENUM(LogMessageType, Error, Assert, Warning, Log, Exception)

} // namespace game
