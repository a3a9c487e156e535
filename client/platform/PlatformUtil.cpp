/*
 * Tells servers and stores who this client is, and opens the pages of its store. The device's name
 * and the guest's key both come from "deviceid.txt" if it exists, and otherwise from a value kept
 * in Preferences once it was made. What concerns stores is read from the current BuildSetting.
 */
#include "client/platform/PlatformUtil.h"

#include <filesystem>

#include "core/generic/EnumUtil.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "core/text/TextBytes.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "sync/codec/DebugTools.h"
#include "sync/codec/Hash.h"

namespace game {

static constexpr const char* deviceFile = "deviceid.txt";
static constexpr const char *guestKey = "PlatformGuestKey", *deviceKey = "DeviceId";

const std::string& PlatformUtil::deviceId() {
    // Worked out once in each run, so a file that is added later counts from the next start.
    // getGuestKey, in contrast, looks for the file at each call.
    static const std::string id = []() -> std::string {
        if (std::filesystem::exists(deviceFile)) return FileUtil::readText(deviceFile);
        // The machine's own id is not for others: they get one that is made from it.
        const char* machine = "/etc/machine-id";
        if (!std::filesystem::exists(machine)) return Device::id();
        // The words in front are part of what is hashed: another text would give another name to
        // each device that has none saved yet.
        const std::string text = "game client " + FileUtil::readText(machine);
        Hash::MD5 md5;
        md5.Add(textBytes(text));
        // It stays with the guest's key, as both open his account: the machine may get a new system.
        return Preferences::keepFirst(deviceKey, DebugTools::ToCHexString(md5.Finish()));
    }();
    return id;
}

std::string PlatformUtil::getGuestKey() {
    if (std::filesystem::exists(deviceFile)) return FileUtil::readText(deviceFile);
    std::string key = Preferences::text(guestKey);
    if (!key.empty()) return key;
    key = Device::newSecret();
    // From the back to the front, so that one dash does not shift the places of the next. A key of
    // 32 characters becomes groups of 8, 4, 4, 4 and 12; one shorter than 20 would make insert
    // throw.
    for (const std::size_t at : {20, 16, 12, 8}) key.insert(at, "-");
    return Preferences::keepFirst(guestKey, key);
}

bool PlatformUtil::keepsGuestKey() {
    return std::filesystem::exists(deviceFile) || Preferences::isSaved(guestKey);
}

void PlatformUtil::clearGuestKey() {
    // An empty text counts as no key in getGuestKey. A "deviceid.txt" is not touched and still
    // answers first.
    restoreGuestKey("");
}
void PlatformUtil::restoreGuestKey(const std::string& key) {
    Preferences::set(guestKey, key);
    Preferences::save();
}

std::string PlatformUtil::getWithdrawalGuestKey(AccountType accountType) {
    return accountType == AccountType::Guest ? getGuestKey() : "0";
}

void PlatformUtil::OpenUpdatePage() {
    const RegionSetting& edition = BuildSetting::currentSetting();
    const bool isCedar = edition.buildStage == BuildStage::CEDAR || edition.buildStage == BuildStage::CEDARPC;
    if (isCedar && edition.HideUIsByPC) {
        // There is no return here: the edition's own page opens as well.
        Browser::get().open(BuildSetting::getSetting(BuildStage::CEDARPC).GetUpdatePage());
    }
    Browser::get().open(edition.GetUpdatePage());
}

void PlatformUtil::OpenReviewPage() {
    Browser::get().open(BuildSetting::currentSetting().GetReviewPage());
}

const BuildPlatform& PlatformUtil::buildPlatform() {
    return *BuildPlatform::GetPlatform(toText(platform));
}

Platform PlatformUtil::marketType() {
    const RegionSetting& edition = BuildSetting::currentSetting();
    // The first settings found decide, in this order. An edition with none of them is sold as
    // `platform`, which is Standalone.
    if (edition.oneStoreSettings) return Platform::OneStore;
    if (edition.galaxyStoreSettings) return Platform::GalaxyStore;
    if (edition.huaweiStoreSettings) return Platform::Huawei;
    return platform;
}

} // namespace game
