/*
 * Names servers and their states. A build stage can have a category of server names of its own,
 * which goes before the common one.
 */
#include "client/widgets/texts/SystemDescTool.h"

#include "client/assets/text/LocalStringMgr.h"
#include "core/generic/EnumUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/BuildStage.h"
#include "core/text/TextUtil.h"

namespace game {

std::string SystemDescTool::BuildServerName(int32_t serverIdx) {
    const std::string own = "servernames_" + toLower(toText(BuildSetting::runtimeStage()));
    // Key "1" decides for the whole category: a stage's list without it is passed over, even for
    // servers that it does name.
    const std::string category = LocalStringMgr::hasString(own, "1") ? own : "servernames";
    const std::string key = toText(serverIdx);
    return LocalStringMgr::getString(category,
                                     LocalStringMgr::hasString(category, key) ? key : "selectserver");
}

std::string SystemDescTool::BuildServerStatus(std::string_view key) {
    return LocalStringMgr::getString("serverstatus", key);
}

} // namespace game
