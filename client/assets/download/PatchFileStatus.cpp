/*
 * Turns a patch status into the text that players read.
 */
#include "client/assets/download/PatchFileStatus.h"

#include "client/assets/text/LocalStringMgr.h"

namespace game {

std::string patchStatusText(const std::string& status) {
    constexpr const char* category = "patchstatus";
    // "Downloading(Web)" is looked up as "Downloading"; without a bracket the whole text is the
    // key.
    const std::string plain = status.substr(0, status.find('('));
    return LocalStringMgr::hasString(category, plain) ? LocalStringMgr::getString(category, plain) : status;
}

} // namespace game
