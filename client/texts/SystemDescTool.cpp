/*
 * Looks up the names of servers, their status and the regions of countries in the string tables,
 * choosing the category from the build's stage or the nation.
 */
#include "client/texts/SystemDescTool.h"

#include "client/ui/windows/Window.h"
#include "core/settings/BuildSetting.h"
#include "core/text/Nationality.h"
#include "core/text/TextUtil.h"

namespace game {

std::string SystemDescTool::BuildServerName(int32_t serverIdx) {
    const std::string own = "servernames_" + toLower(toText(BuildSetting::runtimeStage()));
    // Key "1" stands for the whole category: a stage without a server 1 uses the common names.
    const std::string category = LocalStringMgr::hasString(own, "1") ? own : "servernames";
    const Text name = LocalStringMgr::getString(category, toText(serverIdx), true);
    // A server without a name shows the "selectserver" text of the same category.
    return name.empty() ? textOf(category, "selectserver") : name.get();
}
std::string SystemDescTool::BuildServerStatus(std::string_view key) {
    return textOf("serverstatus", key);
}

static std::string addressesOf(std::string_view nation) {
    return format("addresses_{0}", nation);
}
std::vector<std::pair<std::string, std::string>> SystemDescTool::GetAddressList(Nationality nationality) {
    // The category is in lower case, and GetAddress expects its nation that way already.
    return LocalStringMgr::getStrings(addressesOf(toLower(toText(nationality))));
}
std::string SystemDescTool::GetAddress(std::string_view nation, std::string_view addrKey) {
    return textOf(addressesOf(nation), addrKey);
}

} // namespace game
