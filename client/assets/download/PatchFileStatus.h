#pragma once

#include <string>

#include "core/generic/Enum.h"

namespace game {

// What happens to a file. Its name is told, sometimes with a detail in brackets behind it.
GAME_ENUM(PatchFileStatus, Waiting, Downloading, Downloaded, Extracting, Done, DownloadFailed)

// What players read for a status, or for another step of the patch: a text of "patchstatus", else itself.
std::string patchStatusText(const std::string& status);

} // namespace game
