/*
 * Keeps one copy of the settings in memory, read from the file when first asked for. Save changes
 * that copy through instance and writes it back, and Clear drops the copy and the file together.
 */
#include "core/settings/BuildTestSetting.h"

#include <filesystem>
#include <memory>

#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/tools/FileUtil.h"

namespace game {

namespace {
std::unique_ptr<BuildTestSetting> loaded;
}

std::string BuildTestSetting::path = "buildtestsetting.txt";

BuildTestSetting* BuildTestSetting::instance() {
    // A failed read leaves the copy null, so the next call tries the file again.
    if (!loaded && std::filesystem::exists(path)) {
        const std::string text = FileUtil::readText(path);
        loaded = JsonSerialize::deserializeFromJson<BuildTestSetting>(text, true, path);
        Logger::Log("## BuildTestSetting.txt " + text);
    }
    return loaded.get();
}

void BuildTestSetting::Save(const std::function<void(BuildTestSetting&)>& action) {
    BuildTestSetting made;
    BuildTestSetting* setting = instance();
    // Without a copy the action works on a local object that reaches only the file; the next call
    // of instance reads it from there.
    if (!setting) setting = &made;
    action(*setting);
    FileUtil::writeText(path, JsonSerialize::serializeToJson(*setting));
}

void BuildTestSetting::Clear() {
    loaded.reset();
    std::filesystem::remove(path);
}

} // namespace game
