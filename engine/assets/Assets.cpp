/*
 * Sets up the program's own store at first use and logs a missing path once.
 */
#include "engine/assets/Assets.h"

#include <filesystem>
#include <memory>
#include <set>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/assets/FolderFiles.h"
#include "engine/device/Folders.h"

namespace game {

constinit Event<> Assets::unloadUnused;

AssetStore& Assets::store() {
    static std::filesystem::path folder;
    static std::unique_ptr<AssetStore> store;
    // When the program's folder changes, a new store replaces the old one, whose assets go with
    // it.
    if (!store || folder != Folders::program) {
        folder = Folders::program;
        store = std::make_unique<AssetStore>(std::make_shared<FolderFiles>(folder / "assets"));
    }
    return *store;
}

void Assets::logMissing(std::string_view kind, std::string_view path) {
    static std::set<std::string> known;
    // Only the path counts: missing as two kinds, it still gives one line.
    if (known.emplace(path).second) Logger::Warning(format("No {0}: {1}", kind, path));
}

} // namespace game
