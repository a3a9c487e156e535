#include "engine/assets/Assets.h"

#include <filesystem>
#include <memory>

#include "engine/assets/FolderFiles.h"
#include "engine/device/Folders.h"

namespace game {

constinit Event<> Assets::unloadUnused;

AssetStore& Assets::store() {
    static std::filesystem::path folder;
    static std::unique_ptr<AssetStore> store;
    if (!store || folder != Folders::program) {
        folder = Folders::program;
        store = std::make_unique<AssetStore>(std::make_shared<FolderFiles>(folder / "assets"));
    }
    return *store;
}

} // namespace game
