#pragma once

#include "core/generic/Enum.h"

namespace game {

// What happens to a file. The names are shown as they are, some with a detail in brackets.
GAME_ENUM(PatchFileStatus, Waiting, Downloading, Downloaded, Extracting, Done, DownloadFailed)

} // namespace game
