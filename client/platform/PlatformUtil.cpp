#include "client/platform/PlatformUtil.h"

#include <filesystem>

#include "core/tools/FileUtil.h"
#include "sync/codec/DebugTools.h"
#include "sync/codec/Hash.h"

namespace game {

const std::string& PlatformUtil::deviceId() {
    static const std::string id = []() -> std::string {
        if (std::filesystem::exists("deviceid.txt")) return FileUtil::readText("deviceid.txt");
        // The machine's own id is not for others: they get one that is made from it.
        const char* machine = "/etc/machine-id";
        if (!std::filesystem::exists(machine)) return std::string();
        const std::string text = "game client " + FileUtil::readText(machine);
        Hash::MD5 md5;
        md5.Add({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
        return DebugTools::ToCHexString(md5.Finish());
    }();
    return id;
}

} // namespace game
